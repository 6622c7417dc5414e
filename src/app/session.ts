import { clearPersonalCacheItems } from '@/apis/config/cache'
import { isOutage } from '@/apis/config/failures'
import type { SessionKeeper } from '@/apis/config/request'
import {
  dropSessionUser,
  dropTokens,
  followStoredSession,
  getRefreshToken,
  isLogin,
  keepSessionUser,
  renewAccessToken,
  sessionUser,
  startSession,
  type LoginType,
  type Tokens,
} from '@/apis/config/tokens'
import { updateToken } from '@/apis/login'
import { brandAndAgreementEstablish, getUser } from '@/apis/profile'
import { EventBus } from '@/platform/events'
import { hideLoading } from '@/platform/messages'
import { pushPage, topPage } from '@/platform/pages'
import { restart } from '@/platform/runtime'
import { onSecretsChanged } from '@/platform/secureStorage'
import { isText } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import type { CustomerUser } from '@/store/records'
import { pageAddress } from './navigation'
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

/** The user is signed in at once. Resolves when a reload can't lose that any more. */
export async function setToken(tokens: SignedIn, type: LoginType = 'USER'): Promise<void> {
  const formerUser = sessionUser()
  const stored = startSession(tokens, type)
  latestLoad = undefined
  useAppStore().setLoginStatus(true)
  if (tokens.lbsId) void followToSite(tokens.lbsId, formerUser)
  await stored
}

/** Who comes back after his session has expired keeps the project that he was in. */
async function followToSite(lbsId: string, formerUser: string): Promise<void> {
  if (!formerUser || (await loadedUserId()) !== formerUser) onSignedIn(lbsId)
}

/**
 * For sign-in pages on which the user has accepted the current site's agreements: the service hears of it before he is
 * led on, or the next page would ask him again.
 */
export async function setTokenAfterAgreeing(tokens: SignedIn): Promise<void> {
  const { brandDefault, lbsDefault } = useAppStore()
  await setToken(tokens)
  const place = { brandId: brandDefault.id, lbsId: lbsDefault.id }
  if (place.brandId) await brandAndAgreementEstablish(place).catch(() => undefined)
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
  dropSessionUser()
  useAppStore().forgetUser()
}

/** A tab starts anew when its user has signed out in another one, or somebody else has signed in there. */
export function followOtherTabs(): void {
  onSecretsChanged(() => {
    if (!followStoredSession()) return restart()
    const store = useAppStore()
    if (!isLogin() || store.isLogin) return
    store.setLoginStatus(true)
    void getUserInfo()
    EventBus.emit('LOGIN_COMPLETE', true)
  })
}

// --- Signing in for calls that wait ------------------------------------------------------------------------

let signIn: Promise<boolean> | undefined

/** Has the user sign in, once for all calls that wait. Answers false when he left without. */
export function loginForToken(isGetUserInfo = false): Promise<boolean> {
  signIn ??= askToSignIn(isGetUserInfo).finally(() => (signIn = undefined))
  return signIn
}

async function askToSignIn(isGetUserInfo: boolean): Promise<boolean> {
  const answer = new Promise<boolean>((resolve) => EventBus.once('LOGIN_COMPLETE', resolve))
  hideLoading()
  removeToken()
  const address = pageAddress('smsLogin')
  const isThere = topPage.value?.address.startsWith(address)
  if (!isThere && !(await pushPage(address))) EventBus.emit('LOGIN_COMPLETE', false)
  const hasSignedIn = await answer
  // The sign-in page may be loading the user already.
  if (hasSignedIn && !isGetUserInfo && !useAppStore().userInfo.loading) void getUserInfo()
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
  const refreshToken = getRefreshToken()
  const accessToken = refreshToken && (await renewedToken(refreshToken))
  // Who has signed out or in again meanwhile isn't asked to sign in for calls of before.
  if (refreshToken !== getRefreshToken()) return isLogin()
  if (!accessToken) return undefined
  // The service's new refresh token is not used; the old one stays good.
  renewAccessToken(accessToken)
  return true
}

async function renewedToken(refreshToken: string): Promise<string | undefined> {
  try {
    return (await updateToken(refreshToken)).access_token
  } catch (failure) {
    if (isOutage(failure)) throw failure
    return undefined
  }
}

// --- The current user --------------------------------------------------------------------------------------

let latestLoad: Promise<void> | undefined

/**
 * Loads the user into the store, where he stays in view meanwhile. Never fails: who couldn't be asked about is who he
 * was, and the end of a session empties the record itself.
 */
export function getUserInfo(showLoading = true, shouldRefreshToken = true): Promise<void> {
  const store = useAppStore()
  if (showLoading) store.userInfo.loading = true
  const load: Promise<void> = getUser({ shouldRefreshToken })
    .catch(() => undefined)
    // A load that was overtaken ends with the one that overtook it.
    .then((user) => (latestLoad && latestLoad !== load ? latestLoad : keepUser(user)))
  latestLoad = load
  return load
}

function keepUser(user: CustomerUser | undefined): void {
  const store = useAppStore()
  store.userInfo.loading = false
  if (!user) return
  const lastUser = storage.read('PROFILE_ID', isText)
  if (lastUser && lastUser !== user.id) store.forgetUser()
  keepSessionUser(user.id)
  store.setUserInfo({ loading: false, data: user })
}

async function loadedUserId(): Promise<string> {
  if (!sessionUser()) await latestLoad
  if (!sessionUser() && isLogin()) await getUserInfo()
  return sessionUser()
}

export const sessionKeeper: SessionKeeper = {
  loginForToken,
  refreshTokenAfterInvalid,
  loadedUserId,
  endSession: (isFinal) => (isFinal ? clearTokenAfterLogout() : removeToken()),
}

/** Tells the analytics service who signed in, and where. */
export async function setLoginId(): Promise<void> {
  const id = await loadedUserId()
  trackLogin(`${id}_${useAppStore().lbsId}`)
}
