/** The address of a site, as browsers write it; nothing where there can't be one. */
export function webAddress(address: string): URL | undefined {
  try {
    const site = new URL(address)
    return /^https?:$/.test(site.protocol) ? site : undefined
  } catch {
    return undefined
  }
}
