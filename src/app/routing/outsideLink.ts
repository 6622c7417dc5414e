import { dial } from '@/platform/dialer'
import { navigationHere, pageAddress } from './navigation'

/**
 * Returns the app's address for a link in a text or a card. Links to the app itself open their page, and other web
 * addresses the page that shows sites.
 */
export function addressOfLink(link: string): string {
  if (!/^https?:\/\//i.test(link)) return link
  // Never throws, even if the link is invalid.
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
