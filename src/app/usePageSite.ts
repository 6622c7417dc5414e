import { onPageHide, onPageShow, topPage, usePage, type Page } from '@/platform/pages'
import { useAppStore } from '@/store/app'
import { enterLinkedSite, staysAt, stayOfVisit, type Stay } from './site'

const pageSites = new WeakMap<Page, { id: string; stay: Stay }>()

/** Returns true while the user is on another page, at another site. */
export function hasLeftSiteOf(page: Page): boolean {
  const site = pageSites.get(page)
  return site !== undefined && site.id !== useAppStore().lbsId && page !== topPage.value
}

/** Leads the app back to the site of the page on top. Rejects if that site can't be opened. */
export function returnToSiteOf(page: Page): Promise<void> | undefined {
  const site = page === topPage.value ? pageSites.get(page) : undefined
  return site && enterLinkedSite(site.id, site.stay)
}

/**
 * Keeps a page at the site where the user has opened it. A link that they follow meanwhile can lead the app to another
 * site, where the page would show other orders, or a form would offer other homes. The app returns when the page is shown
 * again.
 *
 * Returns a function for the id of the page's site, which is the current one until the user leaves the page.
 */
export function usePageSite(): () => string {
  const page = usePage()
  onPageHide(() => {
    const { isLogin, lbsId: id } = useAppStore()
    // A guest may sign in next, which can change the site permanently. If a site is still loading, the page follows it.
    if (!isLogin || !id || !staysAt(id) || pageSites.has(page)) return
    // A link can also change the site for the next start. The return then restores it.
    pageSites.set(page, { id, stay: stayOfVisit(id) })
  })
  // The user has already been told why it failed.
  onPageShow(() => returnToSiteOf(page)?.catch(() => undefined))

  return () => pageSites.get(page)?.id ?? useAppStore().lbsId
}
