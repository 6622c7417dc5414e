import { useAppStore } from '@/store/app'
import { useNavigation } from './navigation'
import { initLbs } from './site'
import { useWhenHere } from './useWhenHere'

/**
 * For pages that show what the current site offers. The returned function resolves when there is one. For a user without
 * any site, the project chooser replaces the page.
 */
export function useNeededSite(): () => Promise<void> {
  const { redirectTo } = useNavigation()
  const whenHere = useWhenHere()

  return async function needSite() {
    if (useAppStore().lbsId) return
    const [failure, isThere] = await initLbs()
    if (failure) throw failure
    if (isThere) return
    whenHere(() => redirectTo('chooseProject'))
    // There is nothing to show until the page is gone.
    await new Promise(() => {})
  }
}
