import { onPageHide, onPageShow } from '@/platform/pages'
import { useAppStore } from '@/store/app'
import { activateLinkedSite, stayOfVisit } from './site'

/**
 * Keeps a page at the site where the user has opened it. A link that they follow meanwhile can lead the app to another
 * site, where the page would show other orders, or a form would offer other homes. The app returns when the page is shown
 * again.
 *
 * Returns a function for the id of the page's site, which is the current one until the user leaves the page.
 */
export function usePageSite(): () => string {
  let id = ''
  onPageHide(() => {
    const { isLogin, lbsId } = useAppStore()
    // A guest may sign in next, which can change the site permanently.
    if (isLogin) id ||= lbsId
  })
  onPageShow(() => activateLinkedSite(id, stayOfVisit(id)))

  return () => id || useAppStore().lbsId
}
