import { watch } from 'vue'
import { Abandoned, takeFailureText, type CallFailure } from '@/apis/config/failures'
import { getAccessToken } from '@/apis/config/tokens'
import { useLoad, type Load } from '@/app/page/useLoad'
import { decodeQuery, useNavigation, type Fields } from '@/app/routing/navigation'
import { isElsewhere } from '@/app/site/pageSites'
import { t } from '@/lang'
import { onEvent } from '@/platform/events'
import { onPageShow, usePage } from '@/platform/pages'
import { useAppStore } from '@/store/app'
import { useTimers } from '@/utils/useTimers'

/**
 * Stops loading a site because another page opens in its place. `to` resolves with false if that page can't be opened:
 * then this page stays and shows `failure`.
 */
export async function leaveFor(
  to: Promise<boolean>,
  failure: unknown = new Error(t('apis.session.signInToSee')),
): Promise<never> {
  throw (await to) ? new Abandoned() : failure
}

/** A separate page reports a lost connection, so the request doesn't. */
function isOffline(failure: unknown): boolean {
  const isLost = (failure as CallFailure | undefined)?.errType === 'NETWORK'
  if (isLost) takeFailureText(failure)
  return isLost
}

/**
 * Builds the address of a partner's site. Without a network, the page is replaced by the one that reports it, which
 * returns here by `name`. Other failures are shown in place of the site. With `followsToken`, the site is reloaded with
 * each new token of the user.
 */
export function usePartnerSite(
  address: () => Promise<string>,
  name?: string,
  followsToken = false,
): Load<string> {
  const page = usePage()
  const { query } = page
  const { redirectTo } = useNavigation()
  /** The token of the user for whom the site was opened; empty for a guest, and until the site has opened. */
  let token = ''
  /** The current site when it was opened. */
  let openedAt = ''
  const site = useLoad(async () => {
    try {
      const opened = await address()
      token = getAccessToken()
      openedAt = useAppStore().lbsId
      return opened
    } catch (failure) {
      if (!name || !isOffline(failure)) throw failure
      const params = JSON.stringify(decodeQuery(query))
      return leaveFor(redirectTo('network/network-error', { fromPage: name, params }), failure)
    }
  }, 'nothing else')
  void site.load()
  // The session may expire while the site opens. The site then opens for a guest, below the sign-in page.
  onPageShow(() => {
    const isOutdated = site.status !== 'loading' && token !== getAccessToken()
    if (isOutdated && (followsToken || !token)) void site.retry()
  })
  // A reload loses the user's input on the partner's site. It is only needed if the link names no site, and a sign-in has
  // changed the current one.
  if (query.lbsId || query.mallId || query.scene) return site
  watch(
    () => useAppStore().lbsId,
    (current) => site.status === 'ready' && current !== openedAt && !isElsewhere(page) && site.retry(),
  )
  return site
}

/**
 * Like `usePartnerSite`, for the parking sites. They stay below the page that reports a lost connection, and load again
 * when it closes. If there still is no network, the user reads that here and can leave.
 */
export function useParkingSite(address: () => Promise<string>, name: string): Load<string> {
  const { navigateTo, isHere } = useNavigation()
  let hasReported = false
  const open = async () => {
    try {
      return await address()
    } catch (failure) {
      if (isOffline(failure) && !hasReported && isHere()) {
        hasReported = true
        void navigateTo('network/network-error', { fromPage: name })
      }
      throw failure
    }
  }
  const site = usePartnerSite(open, undefined, true)
  onEvent('networkErrorPageLeave', () => {
    if (hasReported) void site.retry()
  })
  return site
}

/**
 * Opens the sign-in above the site's page. When the user returns, `goOn` opens the site. If they haven't signed in, the
 * page closes.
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
    // Until the user returns, there is neither a site nor a failure to show.
    return new Promise(() => {})
  }
}

/** Waits a moment: pages from shared cards and QR codes may open before their project is loaded. */
export function usePause(): () => Promise<void> {
  const after = useTimers()
  return () => new Promise((resolve) => after(1000, resolve))
}
