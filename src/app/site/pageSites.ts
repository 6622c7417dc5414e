import { shallowRef, watch } from 'vue'
import { Abandoned } from '@/apis/config/failures'
import { keepNote, mountedPages, topPage, type Page } from '@/platform/pages'
import { tabStorage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import { currentSite, savedSiteId } from './savedSite'

/*
 * To which site each page belongs. `site.ts` changes the current site, also when the user returns to a page.
 *
 * The site of a page is in its note, which is also there after a reload (`keepNote`). The tab pages share one site. If the
 * user chooses a site or signs in, all pages follow. A covered page loads nothing while the app is at another site
 * (`useRequests`).
 */

/** The page on top, while a link that has opened the app is still loading its own site and page. */
export const pageBelowLink = shallowRef<Page>()

/** Returns true if the page is on top. All tab pages count as one. */
export function isOnTop(page: Page): boolean {
  const top = topPage.value
  return top !== pageBelowLink.value && (page === top || Boolean(page.options.tab && top?.options.tab))
}

/** Resolves when the user is on the page, and the app at its site. Rejects if they have closed the page. */
export async function userAt(page: Page): Promise<void> {
  const isOpen = () => mountedPages.value.includes(page)
  const hasWaited = () => isOnTop(page) || !isOpen()
  if (!hasWaited()) await new Promise((resolve) => watch(hasWaited, resolve, { once: true }))
  if (!isOpen()) throw new Abandoned()
}

/** The note that all pages received when the user last chose a site or signed in. */
const FOLLOWED = 'SITE_FOLLOWED'
let followed = tabStorage.read(FOLLOWED) ?? ''
const timeIn = (note: string) => note.split(' ')[2] ?? ''

/** A page's note: its site, the one that the next start opens while the user is there, and the time of `followed`. */
const noteFor = (siteId: string, savedId = '', time = timeIn(followed)) => [siteId, savedId, time].join(' ')

/** Older notes are still in the browser's history. Their pages follow, too. */
export function sitesIn(note: string): [siteId: string, savedId: string] {
  const isOld = note !== '' && timeIn(note) !== timeIn(followed)
  const [siteId = '', savedId = ''] = (isOld ? followed : note).split(' ')
  return [siteId, savedId]
}

/** The id of a page's site, also while the user is on another page, at another site. */
export const siteOf = (page: Page) => sitesIn(page.note.value)[0] || useAppStore().lbsId

/** Returns true while the app is at another site than a covered page. */
export const isElsewhere = (page: Page) => siteOf(page) !== useAppStore().lbsId

/** Brings a page to the current site. */
export function bringPage(page: Page): void {
  if (currentSite()) keepNote([page], noteFor(currentSite(), savedSiteId()))
}

/** Brings a covered page to another site, which opens when the user returns. */
export function bringLater(page: Page, siteId: string, isVisit: boolean): void {
  keepNote([page], noteFor(siteId, isVisit ? sitesIn(page.note.value)[1] : siteId))
}

/** Brings all pages to the current site, also those that were open before a reload. */
export function bringAllPages(): void {
  followed = noteFor(currentSite(), savedSiteId(), String(Date.now()))
  tabStorage.write(FOLLOWED, followed)
  keepNote(mountedPages.value, followed)
}

/** Brings all pages to a site when the app restarts. */
export function bringAllAtNextStart(siteId: string): void {
  tabStorage.write(FOLLOWED, noteFor(siteId, siteId, String(Date.now())))
}
