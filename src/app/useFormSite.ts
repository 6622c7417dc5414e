import { onPageHide, onPageShow } from '@/platform/pages'
import { useAppStore } from '@/store/app'
import { activateLinkedSite, stayOfVisit } from './site'

/**
 * Keeps a form at the site where the user fills it in. A link that they open meanwhile can lead the app to another site,
 * where the form would offer other homes or companies. The app returns when the form shows again.
 *
 * Returns a function for the id of the form's site, which is the current one until the user leaves the form.
 */
export function useFormSite(): () => string {
  let id = ''
  onPageHide(() => {
    const { isLogin, lbsId } = useAppStore()
    // A guest may sign in next, which can change the site permanently.
    if (isLogin) id ||= lbsId
  })
  onPageShow(() => activateLinkedSite(id, stayOfVisit(id)))

  return () => id || useAppStore().lbsId
}
