import { watch } from 'vue'
import { Abandoned, takeFailureText, type CallFailure } from '@/apis/config/failures'
import { getAccessToken } from '@/apis/config/tokens'
import { decodeQuery, useNavigation, type Fields } from '@/app/navigation'
import { useLoad, type Load } from '@/app/useLoad'
import { t } from '@/lang'
import { onEvent } from '@/platform/events'
import { onPageShow, usePage } from '@/platform/pages'
import { useAppStore } from '@/store/app'
import { useTimers } from '@/utils/useTimers'

/** Ends the opening of a site whose page gives way to another. Where that one can't be had, this one says what is wrong. */
export async function giveWay(
  to: Promise<boolean>,
  failure: unknown = new Error(t('apis.session.signInToSee')),
): Promise<never> {
  throw (await to) ? new Abandoned() : failure
}

/** Of a lost network a whole page tells, and the call needn't. */
function isOffline(failure: unknown): boolean {
  const isLost = (failure as CallFailure | undefined)?.errType === 'NETWORK'
  if (isLost) takeFailureText(failure)
  return isLost
}

/**
 * Puts together the address of a partner's site. Without a network the page gives way to the one that says so, which
 * knows it by `name`; other failures show where the site would be. With `followsToken` the partner is told of every new
 * token of the user.
 */
export function usePartnerSite(
  address: () => Promise<string>,
  name?: string,
  followsToken = false,
): Load<string> {
  const { query } = usePage()
  const { redirectTo } = useNavigation()
  /** Of the user that the site was opened for; empty for a guest, and as long as it couldn't be opened. */
  let token = ''
  const site = useLoad(async () => {
    try {
      const opened = await address()
      token = getAccessToken()
      return opened
    } catch (failure) {
      if (!name || !isOffline(failure)) throw failure
      const params = JSON.stringify(decodeQuery(query))
      return giveWay(redirectTo('network/network-error', { fromPage: name, params }), failure)
    }
  }, 'nothing else')
  void site.load()
  // A session may turn out to have expired while the site opens. It then opens for a guest, below the sign-in page.
  onPageShow(() => {
    const isOutdated = site.status !== 'loading' && token !== getAccessToken()
    if (isOutdated && (followsToken || !token)) void site.retry()
  })
  // What the user does there would be lost. Only another site of ours is a reason, unless the link itself belongs to one.
  const isOfOneSite = query.lbsId || query.mallId || query.scene
  watch(
    () => useAppStore().lbsId,
    () => site.status === 'ready' && !isOfOneSite && site.retry(),
  )
  return site
}

/**
 * The same for the parking sites, which stay below the page that tells of a lost network and are opened anew when it
 * closes. Who then has no network still reads so here, and can leave.
 */
export function useParkingSite(address: () => Promise<string>, name: string): Load<string> {
  const { navigateTo, isHere } = useNavigation()
  let hasBeenTold = false
  const open = async () => {
    try {
      return await address()
    } catch (failure) {
      if (isOffline(failure) && !hasBeenTold && isHere()) {
        hasBeenTold = true
        void navigateTo('network/network-error', { fromPage: name })
      }
      throw failure
    }
  }
  const site = usePartnerSite(open, undefined, true)
  onEvent('networkErrorPageLeave', () => {
    if (hasBeenTold) void site.retry()
  })
  return site
}

/**
 * Has the user sign in on a page above the site's own. Back from there `goOn` opens the site; whom it still doesn't know
 * is led back to where he came from.
 */
export function useSignInAbove(isKnown: () => boolean, goOn: () => unknown) {
  const { navigateTo, navigateBack } = useNavigation()
  let isAway = false

  onPageShow(() => {
    if (!isAway) return
    isAway = false
    return isKnown() ? goOn() : navigateBack()
  })

  return async function signIn(fields?: Fields<'login/choose-login'>): Promise<never> {
    isAway = await navigateTo('login/choose-login', fields)
    // Another request may have opened the sign-in already. The site loads when the user comes back.
    if (!isAway) throw new Error(t('apis.session.signInToSee'))
    // Until he is back there is neither a site nor a failure to show.
    return new Promise(() => {})
  }
}

/** Shared cards and QR codes open while their project is still being set up elsewhere, too. */
export function usePause(): () => Promise<void> {
  const after = useTimers()
  return () => new Promise((resolve) => after(1000, resolve))
}
