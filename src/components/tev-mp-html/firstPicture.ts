/** In milliseconds: after this time the text is shown without waiting any longer. */
const LONGEST = 800

/**
 * Waits until the proportions of the first picture are known, so that its space can be reserved and the text below
 * doesn't move.
 */
export async function firstPicture(html = ''): Promise<void> {
  const address = new DOMParser().parseFromString(html, 'text/html').querySelector('img')?.src
  if (!address) return
  const picture = new Image()
  picture.src = address
  const end = new Promise((resolve) => setTimeout(resolve, LONGEST))
  await Promise.race([picture.decode().catch(() => undefined), end])
}
