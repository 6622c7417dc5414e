/**
 * The pictures of a folder, by their path in it ("./general/residence/bill.svg"). Throws for a picture that doesn't
 * exist.
 */
export interface PictureMap {
  (key: string): string
  keys(): string[]
}

/**
 * `found` is the result of `import.meta.glob` with the addresses of the pictures, `folder` the folder that the keys
 * start from.
 */
export function pictureMap(found: Record<string, string>, folder: string): PictureMap {
  const addresses = new Map(
    Object.entries(found).map(([path, address]) => [path.replace(`${folder}/`, './'), address]),
  )
  const lookUp = (key: string) => {
    const address = addresses.get(key)
    if (address === undefined) throw new Error(`No picture for ${key}`)
    return address
  }
  return Object.assign(lookUp, { keys: () => [...addresses.keys()] })
}

/** For views whose keys come from data: returns undefined for an unknown key. */
export const pictureOrNone = (map: PictureMap, key: string) =>
  map.keys().includes(key) ? map(key) : undefined
