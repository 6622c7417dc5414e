import { navigationHere, type Fields } from '@/app/navigation'
import { pageAt, type FieldOf, type PageName } from '@/app/pages'
import { t } from '@/lang'
import { navigateBack, pageStack } from '@/platform/pages'
import { isTextRecord } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'

/*
 * Pages that need a signed-in user send him to sign in with fields that say where he came from. From these the way
 * back is built: the page that asked is opened again with the fields it gave.
 */

export type Caller = Readonly<Partial<Record<FieldOf<'login/choose-login'>, string>>>

/** Under this key the sign-in entry page keeps the fields that it was opened with. */
export const H5_PARAMS = 'h5Params'
export const readCaller = (): Caller => storage.read(H5_PARAMS, isTextRecord) ?? {}

interface Destination {
  page: PageName
  fields: object
  /** Opened on top of the sign-in page; otherwise in its place. */
  isPushed?: true
}

const to = <Name extends PageName>(page: Name, fields: Fields<Name> = {}): Destination => ({ page, fields })

const QUESTIONNAIRES = to('partner/questionnaire', { type: 'my' })

/** Where a user goes who has signed in. `own` are the fields of the sign-in page itself. */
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

/** Where a user goes who chose to go on without an account. */
export function afterGuestChoice(caller: Caller): Destination | undefined {
  const { from, format, fromPage, lbsId } = caller
  if (from === 'questionnaire') return { ...QUESTIONNAIRES, isPushed: true }
  if (from === 'parkingFeeWebView' || from === 'TParking') {
    return to('partner/parking-fee', { format, fromPage, lbsId, loginCount: 1 })
  }
  if (from === 'service' && format === 'login') return to('partner/monthly-parking')
  return partnerPage(caller)
}

/** The partner web pages, each with the fields that it understands. */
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

/** A site from which the user went to sign in gives way to the one that knows him. */
export async function goTo({ page, fields, isPushed }: Destination): Promise<void> {
  const { navigateTo, redirectPast } = navigationHere()
  await (isPushed ? navigateTo(page, fields) : redirectPast(page, fields, SIGN_IN_PAGES))
}

/** Closes all sign-in pages at once. With nothing below them the user lands on a tab. */
export async function leaveSignIn(tab: 'home' | 'account'): Promise<void> {
  const below = indexBelow()
  const top = pageStack().length - 1
  if (below < 0) await navigationHere().switchTab(tab)
  else if (below < top) await navigateBack(top - below)
}
