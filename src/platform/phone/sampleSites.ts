/**
 * While the app is tried out, the computer that serves it has the sample world's sites, too. They come by another port,
 * so that they share nothing with the app.
 */
export function reachable(address: string): string {
  if (!import.meta.env.DEV) return address
  const site = new URL(address)
  const isSample = site.hostname.endsWith('.localhost') || site.host === location.host
  if (isSample) site.host = `${location.hostname}:${Number(location.port) + 1}`
  return site.href
}
