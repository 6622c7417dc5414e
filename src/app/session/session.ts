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
import { TrackFactory, trackLogin, trackLogout } from '../reports/tracking'
import { isSignInForFeature, pageAddress } from '../routing/navigation'
import { changeLbsAfterLogin, changeLbsAtNextStart } from '../site/currentSite'
import { bringPage } from '../site/pageSites'
import { soon } from '../soon'

/*
 * The session begins with `setToken`, and is stored on the phone. Requests that need a user wait for one sign-in, and
 * those with an expired token for one renewal. The sign-in also opens when the service refuses the renewal.
 *
 * A session that has expired keeps the user's data, because the same user may come back. The data is deleted when they
 * sign out. If somebody else signs in, the app restarts as well, so that nothing of the last user remains.
 */

/** The response to a sign-in. `lbsId` is the site that the service has stored for the user. */
export interface SignedIn extends Tokens {
  lbsId?: string
  isNewUser?: boolean
}

/**
 * Signs the user in. Resolves when the session is stored and the user's site is open. If the same user's session had
 * expired, they continue where they were. For another user the app restarts, and this function never resolves.
 */
export async function setToken(tokens: SignedIn, type: LoginType = 'USER'): Promise<void> {
  const hadExpired = hasSessionUser()
  if (hadExpired && !(await isSameUser(tokens))) await restartForAnotherUser(tokens, type)
  const stored = startSession(tokens, type)
  latestLoad = undefined
  useAppStore().setLoginStatus(true)
  const isAskedFor = signIn !== undefined || isSignInForFeature()
  if (tokens.lbsId && !hadExpired) await changeLbsAfterLogin(tokens.lbsId, isAskedFor)
  await stored
}

/** If the service can't identify the user, they count as another one. */
async function isSameUser({ access_token }: Tokens): Promise<boolean> {
  const user = await getUserOf(access_token).catch(() => undefined)
  return user !== undefined && user.id === sessionUser()
}

const ANOTHER_USER = 'ANOTHER_USER'

/** Restarts the app, so that nothing of the last user remains: no pages, input or running requests. */
async function restartForAnotherUser(tokens: SignedIn, type: LoginType): Promise<never> {
  clearTokenAfterLogout()
  await storeSession(tokens, type)
  if (tokens.lbsId) changeLbsAtNextStart(tokens.lbsId)
  tabStorage.write(ANOTHER_USER, 'true')
  return startOver(tokens.isNewUser ? pageAddress('updateUserinfo') : undefined)
}

/**
 * For sign-in pages on which the user has accepted the agreements of the current site. Reports that before the next page
 * opens, which would ask again.
 */
export async function setTokenAfterAgreeing(tokens: SignedIn): Promise<void> {
  const { brandDefault, lbsDefault } = useAppStore()
  const place = { brandId: brandDefault.id, lbsId: lbsDefault.id }
  if (place.brandId) await soon(brandAndAgreementEstablish(place, tokens.access_token))
  await setToken(tokens)
}

/** Tells the user why the app has restarted for another user (`restartForAnotherUser`). */
export function tellOfAnotherUser(): void {
  if (!tabStorage.read(ANOTHER_USER)) return
  tabStorage.remove(ANOTHER_USER)
  showToast({ title: t('apis.session.anotherUser'), duration: 5000 })
}

/** Ends the session. The user's data stays until another user signs in: the same user may come back. */
export function removeToken(): void {
  dropTokens()
  // Somebody else may sign in next. Their first events must not carry this user's id.
  trackLogout()
  clearPersonalCacheItems()
  const store = useAppStore()
  store.setLoginStatus(false)
  store.setUserInfo({ loading: false })
}

/** After signing out or closing the account: deletes everything that belongs to the user. */
export function clearTokenAfterLogout(): void {
  removeToken()
  dropSessionUser()
  TrackFactory.forgetUser()
  useAppStore().forgetUser()
}

/** Restarts this tab if its user signs out in another tab, or another user signs in there. */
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

// --- Signing in for waiting requests -------------------------------------------------------------------------------

let signIn: Promise<boolean> | undefined

const signInPage = () => pageStack().findLast(({ address }) => address.startsWith(pageAddress('smsLogin')))

/** Pages whose requests don't open the sign-in until the user does something there. */
const declined = new WeakSet<Page>()

/** From now on, requests that the open pages send by themselves don't open the sign-in. */
export const stopAskingToSignIn = () => pageStack().forEach((page) => declined.add(page))

// The user has left the sign-in page, so it doesn't open again by itself. The next sign-in no longer belongs to the
// pass-code shortcut.
EventBus.on('LOGIN_COMPLETE', (hasSignedIn) => {
  if (hasSignedIn || isLogin()) return
  stopAskingToSignIn()
  useAppStore().passFromShortcut = false
})
for (const event of ['click', 'keydown']) {
  addEventListener(event, () => topPage.value && declined.delete(topPage.value), true)
}

/** The page with the latest waiting request. */
let asking: Page | undefined

/** Asks the user to sign in, once for all waiting requests. Returns false if they leave the sign-in page. */
export function loginForToken(isGetUserInfo = false): Promise<boolean> {
  const page = signInPage()
  if (signIn && page) void raiseSignIn(page)
  if (!signIn && topPage.value && declined.has(topPage.value)) return Promise.resolve(false)
  asking = topPage.value
  signIn ??= askToSignIn(isGetUserInfo).finally(() => (signIn = undefined))
  return signIn
}

/**
 * A link has opened another page over the sign-in, and that page needs the user, too: the sign-in moves to the top. The
 * agreements that the sign-in page links to need no user, so the request comes from a page further below and can wait.
 */
async function raiseSignIn(page: Page): Promise<void> {
  const agreements = [pageAddress('memberAgreement'), pageAddress('privateAgreement')]
  if (agreements.some((address) => topPage.value?.address.startsWith(address))) return
  // The user signs in for the page on top, at its site.
  bringPage(page)
  await raisePage(page)
}

async function askToSignIn(isGetUserInfo: boolean): Promise<boolean> {
  const answer = new Promise<boolean>((resolve) => EventBus.once('LOGIN_COMPLETE', resolve))
  hideLoading()
  removeToken()
  const page = signInPage()
  const open = () => pushPage(pageAddress('smsLogin'))
  if (page) await raiseSignIn(page)
  else if (!(await open())) {
    // The sign-in didn't open, because a link opened a page at the same moment. Waits for that page and tries again,
    // unless the page that needed the sign-in has closed.
    await pagesSettled()
    if (asking && !pageStack().includes(asking)) return false
    if (!(await open())) EventBus.emit('LOGIN_COMPLETE', false)
  }
  const hasSignedIn = await answer
  // The sign-in page may already be loading the user.
  if (hasSignedIn && !isGetUserInfo && !useAppStore().userInfo.loading) void getUserInfo()
  return hasSignedIn
}

// --- Renewing the token --------------------------------------------------------------------------------------------

let renewal: Promise<boolean | undefined> | undefined

/**
 * Renews the token, once for all waiting requests. Only a refusal opens the sign-in. If the service is down, the token
 * stays and the requests fail.
 */
export async function refreshTokenAfterInvalid(maySignIn = true): Promise<boolean> {
  renewal ??= renew().finally(() => (renewal = undefined))
  return (await renewal) ?? (maySignIn && loginForToken())
}

/** Returns true if the requests can continue, and undefined if the service has refused. */
async function renew(): Promise<boolean | undefined> {
  const refreshToken = getRefreshToken()
  const accessToken = refreshToken && (await renewedToken(refreshToken))
  // The user has signed out or in again meanwhile, so the old requests don't open the sign-in.
  if (refreshToken !== getRefreshToken()) return isLogin()
  if (!accessToken) return undefined
  // The service also returns a new refresh token. It isn't used, because the old one stays valid.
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

// --- The current user ----------------------------------------------------------------------------------------------

let latestLoad: Promise<void> | undefined

/**
 * Loads the user's record into the store. The old one stays visible meanwhile, and also after a failure. Never rejects.
 */
export function getUserInfo(showLoading = true, shouldRefreshToken = true): Promise<void> {
  const store = useAppStore()
  if (showLoading) store.userInfo.loading = true
  // Uses the cache only if no record is shown yet.
  const load: Promise<void> = getUser({ shouldRefreshToken, isFresh: store.userInfo.data !== undefined })
    .catch(() => undefined)
    // If a newer request has started, waits for that one.
    .then((user) => (latestLoad && latestLoad !== load ? latestLoad : keepUser(user)))
  latestLoad = load
  return load
}

/**
 * Returns the user's record for functions that need it. Rejects if the user has left the sign-in page, or the record
 * can't be loaded.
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

/** Returns the id of the user who has just signed in. Empty if it can't be loaded. */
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

/** Reports who has signed in, and at which site. */
export async function setLoginId(): Promise<void> {
  trackLogin(await loadedUserId(), useAppStore().lbsId)
}
