import { secureStorage } from '@/platform/secureStorage'

const ACCESS_TOKEN = 'ACCESS_TOKEN_V2'
const REFRESH_TOKEN = 'REFRESH_TOKEN_V2'
const LOGIN_TYPE = 'LOGIN_TYPE_V2'
const SESSION_USER = 'SESSION_USER'

export type LoginType = 'USER' | 'VISITOR'

export interface Tokens {
  access_token: string
  refresh_token: string
}

interface Session extends Tokens {
  type: string
  /**
   * Empty until the service has returned the user. Kept when the session expires, and removed when the user signs out.
   */
  user?: string
}

/*
 * All tabs of a browser share the stored session, but each tab works with its own copy: a user who signs in elsewhere
 * must not take over what another user is doing here. The refresh token stays the same during a session, so it
 * identifies the session.
 *
 * Other tabs may read a half-written session. So the user's id is emptied first and written last, and the access token
 * is written after its refresh token.
 */

let session: Session = { access_token: '', refresh_token: '', type: '' }

export const getAccessToken = () => session.access_token
export const getRefreshToken = () => session.refresh_token
export const getLoginType = () => session.type
export const isLogin = () => session.access_token !== ''

/** The id of this tab's user, also after their session has expired. Empty until it is known. */
export const sessionUser = () => session.user ?? ''

/**
 * Returns true if a user has signed in and not signed out, also if their session has expired. Pages may then contain
 * their data.
 */
export const hasSessionUser = () => session.user !== undefined

let number = 0

/** Increases with each sign-in and each end of a session. Renewing the token keeps it. */
export const sessionNumber = () => number

function storedSession(): Session {
  return {
    access_token: secureStorage.read(ACCESS_TOKEN) ?? '',
    refresh_token: secureStorage.read(REFRESH_TOKEN) ?? '',
    type: secureStorage.read(LOGIN_TYPE) ?? '',
    user: secureStorage.read(SESSION_USER),
  }
}

/** Continues with the stored session. */
export function restoreSession(): void {
  session = storedSession()
}

/** The tokens can be used immediately. Resolves when they are stored, so that a reload can't lose them. */
export async function startSession(tokens: Tokens, type: LoginType): Promise<void> {
  number += 1
  const { access_token, refresh_token } = tokens
  session = { access_token, refresh_token, type, user: '' }
  await storeSession(tokens, type)
}

/** Stores a session for the next start. The running app doesn't use it. */
export async function storeSession({ access_token, refresh_token }: Tokens, type: LoginType): Promise<void> {
  await secureStorage.write({
    [SESSION_USER]: '',
    [LOGIN_TYPE]: type,
    [REFRESH_TOKEN]: refresh_token,
    [ACCESS_TOKEN]: access_token,
  })
}

/** Returns true if the stored session is this tab's own, not one that another tab has started since. */
const isStored = () => (secureStorage.read(REFRESH_TOKEN) ?? '') === session.refresh_token

export function renewAccessToken(access_token: string): void {
  session.access_token = access_token
  if (isStored()) void secureStorage.write({ [ACCESS_TOKEN]: access_token })
}

export function keepSessionUser(id: string): void {
  if (session.user === id) return
  session.user = id
  if (isStored()) void secureStorage.write({ [SESSION_USER]: id })
}

/** Ends the session. The same user may sign in again. */
export function dropTokens(): void {
  number += 1
  if (isStored()) secureStorage.remove(ACCESS_TOKEN, REFRESH_TOKEN, LOGIN_TYPE)
  session = { access_token: '', refresh_token: '', type: '', user: session.user }
}

/** The user has signed out. */
export function dropSessionUser(): void {
  if (isStored()) secureStorage.remove(SESSION_USER)
  session.user = undefined
}

/**
 * Takes over what another tab has stored for the same user: renewed tokens, or a new session. Returns false if the user
 * has signed out there, or another user has signed in.
 */
export function followStoredSession(): boolean {
  const stored = storedSession()
  const hasLeft = !stored.refresh_token && secureStorage.read(SESSION_USER) === undefined
  if (hasLeft) return !isLogin() && !session.user
  // If the session has expired in the other tab, this tab will find out with its next request. If somebody has just
  // signed in there, their id follows soon.
  if (!stored.refresh_token || (!stored.user && !isStored())) return true
  if (!isStored() && stored.user !== session.user) return false
  session = { ...stored, user: stored.user || session.user }
  return true
}
