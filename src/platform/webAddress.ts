/**
 * Parses the address of a site or file; returns undefined if it is invalid. In a release, http becomes https: neither
 * browsers nor phones load anything without TLS there.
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
