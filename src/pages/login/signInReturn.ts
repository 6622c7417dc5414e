import { switchTab } from '@/app/navigation'
import { t } from '@/lang'
import { navigateBack, navigateTo, pageStack, redirectTo } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'

/*
 * Pages that need a signed-in user send him to sign in with fields that say where he came from. From these the way
 * back is built: the page that asked is opened again with the fields it gave.
 */

export type CallerFields = Readonly<Partial<Record<string, string>>>

/** Under this key the sign-in entry page keeps the whole query that it was opened with. */
export const H5_PARAMS = 'h5Params'

interface Destination {
  address: string
  /** Opened on top of the sign-in page; otherwise in its place. */
  isPushed?: true
}

const QUESTIONNAIRE: Destination = { address: '/pages/webView/questionnaire?type=my', isPushed: true }
const MONTHLY_PARKING: Destination = { address: '/pages/package-parking/webview' }
const TEMPORARY_PARKING = '/pages/package-parkingFee/parkingFeeWebView'

/** Where a user goes who has signed in. `own` are the fields of the sign-in page itself. */
export function afterSignIn(caller: CallerFields, own: CallerFields): Destination | undefined {
  const { from } = caller
  if (from === 'parkingFeeWebView' || from === 'TParking') {
    return {
      address:
        own.from === 'TParking'
          ? withFields(TEMPORARY_PARKING, own, ['format', 'fromPage'])
          : TEMPORARY_PARKING,
    }
  }
  if (own.from === 'questionnaire') return QUESTIONNAIRE
  return partnerPage(caller)
}

/** Takes a user who has signed in back to where he was asked to. */
export async function returnAfterSignIn(caller: CallerFields, own: CallerFields): Promise<void> {
  const destination = afterSignIn(caller, own)
  if (destination) return goTo(destination)
  const store = useAppStore()
  const wantsPassCode = store.passFormShortcut && storage.read('ACCESS_FORM') !== undefined
  store.passFormShortcut = false
  if (wantsPassCode) return switchTab('qrcode')
  const isParkingService = own.from === 'service' && own.format === 'login' && pageStack().length > 1
  return isParkingService ? goTo(MONTHLY_PARKING) : leaveSignIn('home')
}

/** Where a user goes who chose to go on without an account. */
export function afterGuestChoice(caller: CallerFields): Destination | undefined {
  const { from, format } = caller
  if (from === 'questionnaire') return QUESTIONNAIRE
  if (from === 'parkingFeeWebView' || from === 'TParking') {
    const address = withFields(TEMPORARY_PARKING, caller, ['format', 'fromPage'])
    return { address: `${address}&loginCount=1` }
  }
  if (from === 'service' && format === 'login') return MONTHLY_PARKING
  return partnerPage(caller)
}

/** The query of the SMS page for those callers whose way back depends on it. */
export function querySmsPageNeeds(caller: CallerFields): string {
  const { from, format } = caller
  if (from === 'TParking') return fieldsOf(caller, ['from', 'format', 'fromPage'])
  if (from === 'questionnaire') return fieldsOf(caller, ['from'])
  const isParking =
    (from === 'parkingFeeWebView' && format === 'qrcode') || (from === 'service' && format === 'login')
  return isParking ? fieldsOf(caller, ['from', 'format']) : ''
}

/** The partner web pages, each with the fields that it understands. */
function partnerPage(caller: CallerFields): Destination | undefined {
  const { from, fromPage } = caller
  switch (from) {
    case 'eventH5':
    case 'signIn': {
      const fields = ['format', 'fromPage', 'url', 'mallId', 'groupId', 'id', 'fun', 'pageType', 'channelId']
      return {
        address: withFields('/pages/webView/eventH5', { ...caller, fromPage: fromPage || 'SHARE' }, fields),
      }
    }
    case 'couponH5': {
      const fields = ['format', 'fromPage', 'url', 'lbsId', 'id', 'fun']
      return { address: withFields('/pages/webView/couponH5', caller, fields) }
    }
    case 'zephraSpaceH5':
      return { address: withFields('/pages/webView/zephraSpaceH5', caller, ['url', 'spaceType']) }
  }
  if (fromPage === 'feedbackH5' || fromPage === 'leaseH5') {
    const params = readParams(caller.params)
    return { address: withFields(`/pages/webView/${fromPage}`, params, ['page', 'query']) }
  }
  return undefined
}

function readParams(params = '{}'): CallerFields {
  try {
    return JSON.parse(params) as CallerFields
  } catch {
    throw new Error(t('apis.request.error'))
  }
}

/** Every field is named, also one that the caller left out: it is then empty. */
function withFields(path: string, values: CallerFields, names: string[]): string {
  return `${path}?${fieldsOf(values, names)}`
}

function fieldsOf(values: CallerFields, names: string[]): string {
  return names.map((name) => `${name}=${values[name] ?? ''}`).join('&')
}

export async function goTo({ address, isPushed }: Destination): Promise<void> {
  await (isPushed ? navigateTo(address) : redirectTo(address))
}

const SIGN_IN_PAGES = [
  'pages/login/login',
  'pages/package-login/select',
  'pages/package-profile/personal-info/personal-info',
]

/** Closes all sign-in pages at once. With nothing below them the user lands on a tab. */
export async function leaveSignIn(tab: 'home' | 'account'): Promise<void> {
  const stack = pageStack()
  const below = stack.findLastIndex(({ options }) => !SIGN_IN_PAGES.includes(options.path))
  if (below < 0) await switchTab(tab)
  else await navigateBack(stack.length - 1 - below)
}
