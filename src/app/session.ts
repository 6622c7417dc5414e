import { updateToken } from '@/apis/login'
import { getUser } from '@/apis/profile'
import { clearPersonalCacheItems } from '@/apis/config/cache'
import { isOutage } from '@/apis/config/failures'
import type { SessionKeeper } from '@/apis/config/request'
import {
  dropTokens,
  getRefreshToken,
  isLogin,
  keepTokens,
  sessionNumber,
  startSession,
  type LoginType,
  type Tokens,
} from '@/apis/config/tokens'
import { EventBus } from '@/platform/events'
import { hideLoading } from '@/platform/messages'
import { navigateTo, topPage } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import { usePaymentStore } from '@/store/payment'
import type { CustomerUser } from '@/store/records'
import { NAMED_ROUTES } from './namedRoutes'
import { trackLogin } from './tracking'

/** What a sign-in answers with; `lbsId` is the site that the service knows the user by. */
export interface SignedIn extends Tokens {
  lbsId?: string
}

let onSignedIn: (lbsId: string) => void = () => {}

/** The current site lies above the session and follows a sign-in. */
export function followSignIns(follow: (lbsId: string) => void): void {
  onSignedIn = follow
}

export function setToken(tokens: SignedIn, type: LoginType = 'USER'): void {
  startSession(tokens, type)
  if (tokens.lbsId) onSignedIn(tokens.lbsId)
  useAppStore().setLoginStatus(true)
}

/** The session is over. The same user may come back, so his records stay until another one signs in. */
export function removeToken(): void {
  dropTokens()
  clearPersonalCacheItems()
  const store = useAppStore()
  store.setLoginStatus(false)
  store.setUserInfo({ loading: false })
}

/** After sign-out and account cancellation: nothing of the user is left on the phone. */
export function clearTokenAfterLogout(): void {
  removeToken()
  forgetUser()
}

const KEYS_OF_USER = ['VIPIntegral', 'MEMBER', 'LBS_SEARCH_RECORDS']

function forgetUser(): void {
  for (const key of KEYS_OF_USER) storage.remove(key)
  useAppStore().forgetUser()
  usePaymentStore().$reset()
}

// --- Signing in for calls that wait ------------------------------------------------------------------------

let isSigningIn = false

/** Has the user sign in, once for all calls that wait. Answers false when he left without. */
export async function loginForToken(isGetUserInfo = false): Promise<boolean> {
  const isOpener = !isSigningIn
  const answer = new Promise<boolean>((resolve) => EventBus.once('LOGIN_COMPLETE', resolve))
  if (isOpener) {
    isSigningIn = true
    hideLoading()
    removeToken()
    const isThere = topPage.value?.address.startsWith(NAMED_ROUTES.smsLogin.url)
    if (!isThere && !(await navigateTo(NAMED_ROUTES.smsLogin.url))) EventBus.emit('LOGIN_COMPLETE', false)
  }
  const hasSignedIn = await answer
  if (isOpener) {
    isSigningIn = false
    // The sign-in page may be loading the user already.
    if (hasSignedIn && !isGetUserInfo && !useAppStore().userInfo.loading) void getUserInfo()
  }
  return hasSignedIn
}

// --- Renewing the tokens -----------------------------------------------------------------------------------

let renewal: Promise<boolean | undefined> | undefined

/**
 * Renews the tokens, once for all calls that wait. Only a refusal leads to the sign-in page: while nobody can
 * answer, the tokens are kept and the calls fail with that outage.
 */
export async function refreshTokenAfterInvalid(maySignIn = true): Promise<boolean> {
  renewal ??= renew().finally(() => (renewal = undefined))
  return (await renewal) ?? (maySignIn && loginForToken())
}

/** Answers whether the calls go on, or nothing when the service refuses. */
async function renew(): Promise<boolean | undefined> {
  const number = sessionNumber()
  const tokens = await renewedTokens(getRefreshToken())
  // Who has signed out meanwhile isn't asked to sign in for calls of before.
  if (number !== sessionNumber()) return isLogin()
  if (tokens) keepTokens(tokens)
  return tokens && true
}

async function renewedTokens(refresh_token: string): Promise<Tokens | undefined> {
  if (!refresh_token) return undefined
  try {
    const { data } = await updateToken(refresh_token)
    // The service's new refresh token is not used; the old one stays good.
    return data && { ...data, refresh_token }
  } catch (failure) {
    if (isOutage(failure)) throw failure
    return undefined
  }
}

// --- The current user --------------------------------------------------------------------------------------

let latestLoad: Promise<void> | undefined
/** The user as he was before he was asked for again. */
let former: CustomerUser | undefined

/** Loads the user into the store. Never fails: callers look at what the store holds then. */
export function getUserInfo(showLoading = true, shouldRefreshToken = true): Promise<void> {
  const store = useAppStore()
  const number = sessionNumber()
  if (!store.userInfo.loading) former = store.userInfo.data
  if (showLoading) store.setUserInfo({ loading: true })
  const load: Promise<void> = getUser({ shouldRefreshToken })
    .then(
      (reply) => reply?.data,
      // While nobody can answer, the user is who he was.
      (failure) => (isOutage(failure) && number === sessionNumber() ? former : undefined),
    )
    // A load that was overtaken ends with the one that overtook it.
    .then((user) => (load === latestLoad ? keepUser(user) : latestLoad))
  latestLoad = load
  return load
}

function keepUser(user: CustomerUser | undefined): void {
  const store = useAppStore()
  if (!user && !store.userInfo.loading) return
  const lastUser = storage.read('PROFILE_ID')
  if (user && lastUser && lastUser !== user.id) forgetUser()
  store.setUserInfo({ loading: false, data: user })
}

async function loadedUserId(): Promise<string | undefined> {
  await (latestLoad ?? getUserInfo())
  return useAppStore().userInfo.data?.id
}

export const sessionKeeper: SessionKeeper = {
  loginForToken,
  refreshTokenAfterInvalid,
  loadedUserId,
  endSession: (isFinal) => (isFinal ? clearTokenAfterLogout() : removeToken()),
}

/** Tells the analytics service who signed in, and where. */
export async function setLoginId(): Promise<void> {
  await getUserInfo()
  trackLogin(`${storage.read('PROFILE_ID') ?? ''}_${storage.read('DEFAULT_LBS_ID') ?? ''}`)
}
