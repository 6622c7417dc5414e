import { clearPersonalCacheItems } from '@/apis/config/cache'
import { Abandoned, isOutage } from '@/apis/config/failures'
import type { SessionKeeper } from '@/apis/config/request'
import {
  dropSessionUser,
  dropTokens,
  followStoredSession,
  getRefreshToken,
  hasSessionUser,
  isLogin,
  keepSessionUser,
  renewAccessToken,
  sessionUser,
  startSession,
  storeSession,
  type LoginType,
  type Tokens,
} from '@/apis/config/tokens'
import { updateToken } from '@/apis/login'
import { brandAndAgreementEstablish, getUser, getUserOf } from '@/apis/profile'
import { t } from '@/lang'
import { EventBus } from '@/platform/events'
import { hideLoading, showToast } from '@/platform/messages'
import { pagesSettled, pageStack, pushPage, raisePage, startOver, topPage, type Page } from '@/platform/pages'
import { restart } from '@/platform/runtime'
import { onSecretsChanged } from '@/platform/secureStorage'
import { isText } from '@/platform/shapes'
import { storage, tabStorage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import type { CustomerUser } from '@/store/records'
import { isSignInForFeature, pageAddress } from './navigation'
import { TrackFactory, trackLogin, trackLogout } from './tracking'

/** What a sign-in answers with; `lbsId` is the site that the service knows the user by. */
export interface SignedIn extends Tokens {
  lbsId?: string
  isNewUser?: boolean
}

/** The current site lies above the session. */
export interface SiteFollower {
  /**
   * Resolves when the user is at the site that a sign-in named, or would wait too long for it. Who signed in for what he
   * had opened stays where he was if he belongs there.
   */
  follow(lbsId: string, mayStay: boolean): Promise<void>
  /** The next start opens that site. */
  prepare(lbsId: string): void
}

let site: SiteFollower = { follow: () => Promise.resolve(), prepare: () => {} }

export function followSignIns(follower: SiteFollower): void {
  site = follower
}

/**
 * Signs the user in. Resolves when a reload can't lose that any more and he is at his site. Who comes back after his
 * session has expired goes on where he was; for anybody else the app starts anew, and nothing that waits goes on.
 */
export async function setToken(tokens: SignedIn, type: LoginType = 'USER'): Promise<void> {
  const isBack = hasSessionUser()
  if (isBack && !(await isSameUser(tokens))) await startAnew(tokens, type)
  const stored = startSession(tokens, type)
  latestLoad = undefined
  useAppStore().setLoginStatus(true)
  const isAskedFor = signIn !== undefined || isSignInForFeature()
  if (tokens.lbsId && !isBack) await site.follow(tokens.lbsId, isAskedFor)
  await stored
}

/** While the service can't say who it is, it is somebody else. */
async function isSameUser({ access_token }: Tokens): Promise<boolean> {
  const user = await getUserOf(access_token).catch(() => undefined)
  return user !== undefined && user.id === sessionUser()
}

const ANOTHER_USER = 'ANOTHER_USER'

/** What the last user saw, wrote and had under way is nothing for the next. */
async function startAnew(tokens: SignedIn, type: LoginType): Promise<never> {
  clearTokenAfterLogout()
  await storeSession(tokens, type)
  if (tokens.lbsId) site.prepare(tokens.lbsId)
  tabStorage.write(ANOTHER_USER, 'true')
  return startOver(tokens.isNewUser ? pageAddress('updateUserinfo') : undefined)
}

/**
 * For sign-in pages on which the user has accepted the current site's agreements: the service hears of it before he is
 * led on, or the next page would ask him again.
 */
export async function setTokenAfterAgreeing(tokens: SignedIn): Promise<void> {
  const { brandDefault, lbsDefault } = useAppStore()
  const place = { brandId: brandDefault.id, lbsId: lbsDefault.id }
  if (place.brandId) await brandAndAgreementEstablish(place, tokens.access_token).catch(() => undefined)
  await setToken(tokens)
}

/** Why he is where he is. */
export function tellOfAnotherUser(): void {
  if (!tabStorage.read(ANOTHER_USER)) return
  tabStorage.remove(ANOTHER_USER)
  showToast({ title: t('apis.session.anotherUser'), duration: 5000 })
}

/** The session is over. The same user may come back, so his records stay until another one signs in. */
export function removeToken(): void {
  dropTokens()
  // Whoever signs in next, and types his number for that, may be somebody else.
  trackLogout()
  clearPersonalCacheItems()
  const store = useAppStore()
  store.setLoginStatus(false)
  store.setUserInfo({ loading: false })
}

/** After sign-out and account cancellation: nothing of the user is left on the phone. */
export function clearTokenAfterLogout(): void {
  removeToken()
  dropSessionUser()
  TrackFactory.forgetUser()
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

const signInPage = () => pageStack().findLast(({ address }) => address.startsWith(pageAddress('smsLogin')))

/** Pages from which nobody is led to the sign-in page until he does something on them. */
const declined = new WeakSet<Page>()

/** What the pages that are open ask by themselves doesn't lead to the sign-in page. */
export const askNobodyToSignIn = () => pageStack().forEach((page) => declined.add(page))

// Who has left the sign-in page isn't led there again, and his next sign-in is for something else.
EventBus.on('LOGIN_COMPLETE', (hasSignedIn) => {
  if (hasSignedIn || isLogin()) return
  askNobodyToSignIn()
  useAppStore().passFromShortcut = false
})
for (const deed of ['click', 'keydown']) {
  addEventListener(deed, () => topPage.value && declined.delete(topPage.value), true)
}

/** The page whose call was the last to wait. */
let asking: Page | undefined

/** Has the user sign in, once for all calls that wait. Answers false when he left without. */
export function loginForToken(isGetUserInfo = false): Promise<boolean> {
  const page = signInPage()
  if (signIn && page) void raiseSignIn(page)
  if (!signIn && topPage.value && declined.has(topPage.value)) return Promise.resolve(false)
  asking = topPage.value
  signIn ??= askToSignIn(isGetUserInfo).finally(() => (signIn = undefined))
  return signIn
}

/**
 * A link has opened another page over it, which now asks, too. An agreement asks nothing: where the user reads one, the
 * question is that of a page further below, and can wait.
 */
async function raiseSignIn(page: Page): Promise<void> {
  if (!topPage.value?.address.startsWith(pageAddress('agreement/agreement'))) await raisePage(page)
}

async function askToSignIn(isGetUserInfo: boolean): Promise<boolean> {
  const answer = new Promise<boolean>((resolve) => EventBus.once('LOGIN_COMPLETE', resolve))
  hideLoading()
  removeToken()
  const page = signInPage()
  const open = () => pushPage(pageAddress('smsLogin'))
  if (page) await raiseSignIn(page)
  else if (!(await open())) {
    // A link that was followed in that moment comes first. For a page that was left nobody has to sign in.
    await pagesSettled()
    if (asking && !pageStack().includes(asking)) return false
    if (!(await open())) EventBus.emit('LOGIN_COMPLETE', false)
  }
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
  // Whoever is in view may have changed since his record was kept.
  const load: Promise<void> = getUser({ shouldRefreshToken, isFresh: store.userInfo.data !== undefined })
    .catch(() => undefined)
    // A load that was overtaken ends with the one that overtook it.
    .then((user) => (latestLoad && latestLoad !== load ? latestLoad : keepUser(user)))
  latestLoad = load
  return load
}

/**
 * For what can't do without the user's record. There is none for somebody who has left the sign-in page, nor while nobody
 * can say who he is.
 */
export async function requireUser(): Promise<CustomerUser> {
  const store = useAppStore()
  const { data, loading } = store.userInfo
  if (!data) await ((loading && latestLoad) || getUserInfo())
  if (!isLogin()) throw new Abandoned()
  return store.userInfo.data ?? Promise.reject(new Error(t('apis.request.error')))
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

/** Waits for the record of who has just signed in. Empty while nobody can say who it is. */
export async function loadedUserId(): Promise<string> {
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
  trackLogin(await loadedUserId(), useAppStore().lbsId)
}
