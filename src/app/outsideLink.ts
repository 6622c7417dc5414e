import { dial } from '@/platform/dialer'
import { navigationHere, pageAddress } from './navigation'

/**
 * Where a link leads that somebody wrote into a text or a card: a site of the web, or a page of the app. The app's own
 * address in the web stands for its page.
 */
export function addressOfLink(link: string): string {
  if (!/^https?:\/\//i.test(link)) return link
  // Never throws, whatever was written.
  const { origin, pathname, hash } = Object.assign(document.createElement('a'), { href: link })
  if (origin !== location.origin || pathname !== location.pathname)
    return pageAddress('web/web-page', { url: link })
  return hash.startsWith('#/') ? hash.slice(1) : pageAddress('home')
}

/** Opens a link in a text from the services: a page, a site, a phone number or an e-mail address. */
export function openLink(link: string): void {
  if (link.startsWith('tel:')) dial(link.slice('tel:'.length)).catch(() => undefined)
  else if (link.startsWith('mailto:')) location.href = link
  else void navigationHere().openAddress(addressOfLink(link))
}
