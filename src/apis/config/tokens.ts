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
   * Empty until the service has told who signed in. It outlives an expired session, but no sign-out: then there is
   * nobody.
   */
  user?: string
}

/*
 * All tabs of a browser share the stored session, but each works with its own: what one user does and sees must never
 * become another's because somebody signed in elsewhere. The refresh token stays the same as long as a session lasts.
 *
 * Other tabs may see a half-written session. So the user's id is emptied first and written last, and the access token
 * comes after the refresh token that it belongs to.
 */

let session: Session = { access_token: '', refresh_token: '', type: '' }

export const getAccessToken = () => session.access_token
export const getRefreshToken = () => session.refresh_token
export const getLoginType = () => session.type
export const isLogin = () => session.access_token !== ''

/** The id of this tab's user, or of the one whose session has just expired. Empty while it isn't known. */
export const sessionUser = () => session.user ?? ''

/** Somebody has signed in and not signed out, though his session may have expired. Pages may hold what is his. */
export const hasSessionUser = () => session.user !== undefined

let number = 0

/** Every sign-in and every end of a session begins another number; a renewal goes on with the same. */
export const sessionNumber = () => number

function storedSession(): Session {
  return {
    access_token: secureStorage.read(ACCESS_TOKEN) ?? '',
    refresh_token: secureStorage.read(REFRESH_TOKEN) ?? '',
    type: secureStorage.read(LOGIN_TYPE) ?? '',
    user: secureStorage.read(SESSION_USER),
  }
}

/** Goes on with the session of the last run. */
export function restoreSession(): void {
  session = storedSession()
}

/** Readable at once; resolves when a reload can't lose them any more. */
export async function startSession(tokens: Tokens, type: LoginType): Promise<void> {
  number += 1
  const { access_token, refresh_token } = tokens
  session = { access_token, refresh_token, type, user: '' }
  await storeSession(tokens, type)
}

/** Only the next start of the app works with it. */
export async function storeSession({ access_token, refresh_token }: Tokens, type: LoginType): Promise<void> {
  await secureStorage.write({
    [SESSION_USER]: '',
    [LOGIN_TYPE]: type,
    [REFRESH_TOKEN]: refresh_token,
    [ACCESS_TOKEN]: access_token,
  })
}

/** The stored session is this tab's own, not one that another tab has begun since. */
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

/** The session is over, but its user may come back. */
export function dropTokens(): void {
  number += 1
  if (isStored()) secureStorage.remove(ACCESS_TOKEN, REFRESH_TOKEN, LOGIN_TYPE)
  session = { access_token: '', refresh_token: '', type: '', user: session.user }
}

/** The user has left for good. */
export function dropSessionUser(): void {
  if (isStored()) secureStorage.remove(SESSION_USER)
  session.user = undefined
}

/**
 * Takes over what another tab has stored for the same user: renewed tokens, or a new session after an expired one.
 * Answers false when he signed out there, or somebody else signed in.
 */
export function followStoredSession(): boolean {
  const stored = storedSession()
  const hasLeft = !stored.refresh_token && secureStorage.read(SESSION_USER) === undefined
  if (hasLeft) return !isLogin() && !session.user
  // A session that expired there will turn out so here, too; who has just signed in will soon be known.
  if (!stored.refresh_token || (!stored.user && !isStored())) return true
  if (!isStored() && stored.user !== session.user) return false
  session = { ...stored, user: stored.user || session.user }
  return true
}
