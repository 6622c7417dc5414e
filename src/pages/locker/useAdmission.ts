import { getAuthList } from '@/apis/profile'
import { showModal } from '@/app/modal'
import { useNavigation } from '@/app/routing/navigation'
import { activateSite } from '@/app/site/currentSite'
import { userAt } from '@/app/site/pageSites'
import { isVerified } from '@/app/user/identities'
import { getLang } from '@/lang'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages'
import { useAppStore } from '@/store/app'
import { useTimers } from '@/utils/useTimers'

/**
 * Returns a function that checks whether the user may have a locker at a site. The home checks that before it opens this
 * page. A locker's QR code skips the home, so its site is opened here, and users without the right are sent to another page.
 */
export function useAdmission() {
  const page = usePage()
  const store = useAppStore()
  const after = useTimers()
  const { redirectTo, switchTab, isHere } = useNavigation()
  const texts = () => getLang('pages.packageProfile.locker.locker')

  let isOffering = false

  async function offerIdentities(): Promise<void> {
    if (isOffering || !isHere()) return
    isOffering = true
    const { identityAuthentication: title, authenticationPrompt: content, cancel, toAuthentication } = texts()
    const answer = await showModal({ title, content, cancelText: cancel, confirmText: toAuthentication })
    isOffering = false
    await (answer === 'confirm' ? redirectTo('addIdentityEntry') : switchTab('home'))
  }

  return async function isAdmitted(lbsId: string): Promise<boolean> {
    const hasLockers = () =>
      store.lbsDefault.id === lbsId && Boolean(store.applicationConfiguration.lockerSwitch)
    // The stored answer may be outdated, so the site is loaded before the user is refused.
    if (!hasLockers() && !(await activateSite(lbsId, 'kept', page))[1]) {
      throw new Error(texts().initLBSFail)
    }
    await userAt(page)

    if (!hasLockers()) {
      if (isHere()) showToast({ title: texts().lbsNotOpenLocker })
      after(500, () => switchTab('home'))
      return false
    }
    const identities = await getAuthList()
    if (identities.some((identity) => isVerified(identity) && identity.lbsId === lbsId)) return true
    void offerIdentities()
    return false
  }
}
