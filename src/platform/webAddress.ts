/**
 * The address of a site or a file, as browsers write it; nothing where there can't be one. In a release neither browsers
 * nor phones load anything without TLS, so it is asked for with it.
 */
export function webAddress(address: string): URL | undefined {
  try {
    const site = new URL(address)
    if (!/^https?:$/.test(site.protocol)) return undefined
    if (location.protocol !== 'http:') site.protocol = 'https:'
    return site
  } catch {
    return undefined
  }
}
