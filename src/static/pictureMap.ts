/**
 * The pictures of one folder, by their path inside it ("./general/residence/bill.svg"). Asking for a picture that
 * isn't there is an error.
 */
export interface PictureMap {
  (key: string): string
  keys(): string[]
}

/** Takes what the bundler found (`import.meta.glob`, addresses only) and the folder that the keys start from. */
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

/** For views, whose keys come from data: an unknown key draws nothing. */
export function pictureOrNone(map: PictureMap, key: string): string | undefined {
  try {
    return map(key)
  } catch {
    return undefined
  }
}
