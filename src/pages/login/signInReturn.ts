import { navigationHere, type Fields } from '@/app/navigation'
import { pageAt, type FieldOf, type PageName } from '@/app/pages'
import { t } from '@/lang'
import { navigateBack, pageStack } from '@/platform/pages'
import { useAppStore } from '@/store/app'

/*
 * Pages that need a signed-in user send him to sign in with fields that say where he came from. From these the way
 * back is built: the page that asked is opened again with the fields it gave.
 */

export type Caller = Readonly<Partial<Record<FieldOf<'login/choose-login'>, string>>>

/** Under this key the sign-in entry page keeps the fields that it was opened with. */
export const H5_PARAMS = 'h5Params'

interface Destination {
  page: PageName
  fields: object
  /** Opened on top of the sign-in page; otherwise in its place. */
  isPushed?: true
}

const to = <Name extends PageName>(page: Name, fields: Fields<Name> = {}): Destination => ({ page, fields })

const QUESTIONNAIRES: Destination = { ...to('partner/questionnaire', { type: 'my' }), isPushed: true }

/** Where a user goes who has signed in. `own` are the fields of the sign-in page itself. */
export function afterSignIn(caller: Caller, own: Caller): Destination | undefined {
  const { from, lbsId } = caller
  if (from === 'parkingFeeWebView' || from === 'TParking') {
    const { format, fromPage } = own.from === 'TParking' ? own : {}
    return to('partner/parking-fee', { format, fromPage, lbsId })
  }
  return own.from === 'questionnaire' ? QUESTIONNAIRES : partnerPage(caller)
}

/** Takes a user who has signed in back to where he was asked to. */
export async function returnAfterSignIn(caller: Caller, own: Caller): Promise<void> {
  const destination = afterSignIn(caller, own)
  if (destination) return goTo(destination)
  const store = useAppStore()
  const wantsPassCode = store.passFromShortcut && store.applicationConfiguration.accessPermitSwitch
  store.passFromShortcut = false
  if (wantsPassCode) return void navigationHere().switchTab('qrcode')
  const isParkingService = own.from === 'service' && own.format === 'login' && pageStack().length > 1
  return isParkingService ? goTo(to('partner/monthly-parking')) : leaveSignIn('home')
}

/** Where a user goes who chose to go on without an account. */
export function afterGuestChoice(caller: Caller): Destination | undefined {
  const { from, format, fromPage, lbsId } = caller
  if (from === 'questionnaire') return QUESTIONNAIRES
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

/** A site from which the user went to sign in gives way to the one that knows him. */
export async function goTo({ page, fields, isPushed }: Destination): Promise<void> {
  const { navigateTo, redirectPast } = navigationHere()
  await (isPushed ? navigateTo(page, fields) : redirectPast(page, fields))
}

const SIGN_IN_PAGES: unknown[] = [
  'login/login',
  'login/choose-login',
  'login/complete-profile',
] satisfies PageName[]

/** Closes all sign-in pages at once. With nothing below them the user lands on a tab. */
export async function leaveSignIn(tab: 'home' | 'account'): Promise<void> {
  const stack = pageStack()
  const below = stack.findLastIndex(({ options }) => !SIGN_IN_PAGES.includes(pageAt(options.path)))
  if (below < 0) await navigationHere().switchTab(tab)
  else if (below < stack.length - 1) await navigateBack(stack.length - 1 - below)
}
