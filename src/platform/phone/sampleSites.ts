/**
 * For trying the app out on a phone: the computer that serves the app also serves the sample partner sites. They use
 * another port, so that they have another origin.
 */
export function reachable(address: string): string {
  if (!import.meta.env.DEV) return address
  const site = new URL(address)
  const isSample = site.hostname.endsWith('.localhost') || site.host === location.host
  if (isSample) site.host = `${location.hostname}:${Number(location.port) + 1}`
  return site.href
}
