import { navigationHere, type Fields } from '@/app/routing/navigation'
import { pageAt, type FieldOf, type PageName } from '@/app/routing/pages'
import { t } from '@/lang'
import { navigateBack, pageStack } from '@/platform/pages'
import { isTextRecord } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'

/*
 * Pages that need a signed-in user open the sign-in with fields that say where the user came from. These fields decide
 * which page opens afterwards, and with which fields.
 */

export type Caller = Readonly<Partial<Record<FieldOf<'login/choose-login'>, string>>>

/** The storage key for the fields with which the first sign-in page was opened. */
export const H5_PARAMS = 'h5Params'
export const readCaller = (): Caller => storage.read(H5_PARAMS, isTextRecord) ?? {}

interface Destination {
  page: PageName
  fields: object
  /** Opens on top of the sign-in page instead of replacing it. */
  isPushed?: true
}

const to = <Name extends PageName>(page: Name, fields: Fields<Name> = {}): Destination => ({ page, fields })

const QUESTIONNAIRES = to('partner/questionnaire', { type: 'my' })

/** Returns the page to open after a sign-in. `own` are the fields of the current sign-in page. */
export function afterSignIn(caller: Caller, own: Caller): Destination | undefined {
  const { from, lbsId } = caller
  if (from === 'parkingFeeWebView' || from === 'TParking') {
    const { format, fromPage } = own.from === 'TParking' ? own : {}
    return to('partner/parking-fee', { format, fromPage, lbsId })
  }
  return own.from === 'questionnaire' ? QUESTIONNAIRES : partnerPage(caller)
}

/** After a sign-in, opens the page that asked for it, else the page below, else a tab. */
export async function returnAfterSignIn(
  caller: Caller,
  own: Caller,
  tab: 'home' | 'account' = 'home',
): Promise<void> {
  const destination = afterSignIn(caller, own)
  if (destination) return goTo(destination)
  const store = useAppStore()
  const wantsPassCode = store.passFromShortcut && store.applicationConfiguration.accessPermitSwitch
  store.passFromShortcut = false
  if (wantsPassCode) return void navigationHere().switchTab('qrcode')
  const isParkingService = own.from === 'service' && own.format === 'login'
  const below = pageStack()[indexBelow()]
  // The parking site's own page reloads itself with the order that its link names.
  return isParkingService && below && pageAt(below.options.path) !== 'partner/monthly-parking'
    ? goTo(to('partner/monthly-parking'))
    : leaveSignIn(tab)
}

/** Returns the page to open if the user continues without an account. */
export function afterGuestChoice(caller: Caller): Destination | undefined {
  const { from, format, fromPage, lbsId } = caller
  if (from === 'questionnaire') return { ...QUESTIONNAIRES, isPushed: true }
  if (from === 'parkingFeeWebView' || from === 'TParking') {
    return to('partner/parking-fee', { format, fromPage, lbsId, loginCount: 1 })
  }
  if (from === 'service' && format === 'login') return to('partner/monthly-parking')
  return partnerPage(caller)
}

/** The web pages of partners, each with the fields that it accepts. */
function partnerPage(caller: Caller): Destination | undefined {
  const { from, fromPage, format, url, lbsId, id, fun } = caller
  switch (from) {
    case 'eventH5':
    case 'signIn': {
      const { mallId, groupId, pageType, channelId } = caller
      const place = { mallId, groupId, id, fun, pageType, channelId }
      return to('partner/events', { format, fromPage: fromPage || 'SHARE', url, ...place })
    }
    case 'couponH5':
      return to('partner/coupons', { format, fromPage, url, lbsId, id, fun })
    case 'zephraSpaceH5':
      return to('partner/spaces', { url, spaceType: caller.spaceType, lbsId })
  }
  if (fromPage === 'feedbackH5') return to('partner/feedback', readParams(caller.params))
  if (fromPage === 'leaseH5') return to('partner/lease', readParams(caller.params))
  return undefined
}

function readParams(params = '{}'): { page?: string; query?: string; lbsId?: string } {
  try {
    const { page, query, lbsId } = JSON.parse(params)
    return { page, query, lbsId }
  } catch {
    throw new Error(t('apis.request.error'))
  }
}

const SIGN_IN_PAGES: readonly PageName[] = ['login/login', 'login/choose-login', 'login/complete-profile']

/** The index of the page below the sign-in pages; -1 if there is none. */
const indexBelow = () =>
  pageStack().findLastIndex(({ options }) => !SIGN_IN_PAGES.some((name) => name === pageAt(options.path)))

/** Replaces a partner page that was opened for a guest, so that it loads again for the signed-in user. */
export async function goTo({ page, fields, isPushed }: Destination): Promise<void> {
  const { navigateTo, redirectPast } = navigationHere()
  await (isPushed ? navigateTo(page, fields) : redirectPast(page, fields, SIGN_IN_PAGES))
}

/** Closes all sign-in pages. If there is no page below them, a tab opens. */
export async function leaveSignIn(tab: 'home' | 'account'): Promise<void> {
  const below = indexBelow()
  const top = pageStack().length - 1
  if (below < 0) await navigationHere().switchTab(tab)
  else if (below < top) await navigateBack(top - below)
}
