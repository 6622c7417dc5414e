import { usePage } from '@/platform/pages'
import { useAppStore } from '@/store/app'
import { navigationHere, topPageClosed, useNavigation } from '../routing/navigation'
import { useWhenHere } from '../routing/useWhenHere'
import { initLbs } from '../site/currentSite'

/**
 * For pages that show what the current site offers. The returned function resolves when there is one. For users without any
 * site, the project chooser replaces the page, which opens again once they have chosen.
 */
export function useNeededSite(): () => Promise<void> {
  const { address } = usePage()
  const { redirectTo } = useNavigation()
  const whenHere = useWhenHere()

  async function choose(): Promise<void> {
    if (!(await redirectTo('chooseProject'))) return
    await topPageClosed()
    // After the choice, the chooser has opened the home tab.
    if (useAppStore().lbsId) await navigationHere().openAddress(address)
  }

  return async function needSite() {
    if (useAppStore().lbsId) return
    const [failure, isThere] = await initLbs()
    if (failure) throw failure
    if (isThere) return
    whenHere(choose)
    // There is nothing to show until the page is gone.
    await new Promise(() => {})
  }
}
