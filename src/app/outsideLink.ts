import { dial } from '@/platform/dialer'
import { navigationHere, pageAddress } from './navigation'

/** Where a link leads that somebody wrote into a text or a card: a site of the web, or a page of the app. */
export const addressOfLink = (link: string) =>
  /^https?:\/\//i.test(link) ? pageAddress('web/web-page', { url: link }) : link

/** Opens a link in a text from the services. What is neither page, site nor phone number opens nothing. */
export function openLink(link: string): void {
  if (link.startsWith('tel:')) dial(link.slice('tel:'.length)).catch(() => undefined)
  else void navigationHere().openAddress(addressOfLink(link))
}
