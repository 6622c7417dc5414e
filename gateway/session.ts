import { randomUUID } from 'node:crypto'
import type { Context, MiddlewareHandler } from 'hono'
import type { CustomerUser } from '../src/store/records'
import { Choice } from './operator/choices'
import { refuse } from './reply'

interface Token {
  user: CustomerUser
  issuedAt: number
}

const accessTokens = new Map<string, Token>()
const refreshTokens = new Map<string, CustomerUser>()

/** Expires the tokens that were issued before the choice. A renewed token is valid. */
const expiry = new Choice('Access tokens', ['valid', 'expired, code 300000', 'expired, HTTP 401'])
const renewal = new Choice('Renewal of tokens', ['allowed', 'refused', 'fails with 503'])

export function issueTokens(user: CustomerUser) {
  const access_token = randomUUID()
  const refresh_token = randomUUID()
  accessTokens.set(access_token, { user, issuedAt: Date.now() })
  refreshTokens.set(refresh_token, user)
  return { access_token, refresh_token }
}

export function renewTokens(refreshToken: string) {
  const user = refreshTokens.get(refreshToken)
  return renewal.value === 'allowed' && user ? issueTokens(user) : undefined
}

export const isRenewalDown = () => renewal.value === 'fails with 503'

const partnerSessions = new Map<string, CustomerUser>()

/** Opens a session for a partner's site, which knows the user by its id. */
export function openPartnerSession(user: CustomerUser): string {
  const id = randomUUID()
  partnerSessions.set(id, user)
  return id
}

export const userOfPartner = (sessionId: string) => partnerSessions.get(sessionId)

/** Deletes all tokens of the user. */
export function endSession(user: CustomerUser): void {
  for (const [token, { user: owner }] of accessTokens) if (owner === user) accessTokens.delete(token)
  for (const [token, owner] of refreshTokens) if (owner === user) refreshTokens.delete(token)
}

/** Returns the user of a request, if they are signed in. */
function userOf(context: Context): CustomerUser | undefined {
  const token = accessTokens.get(context.req.header('authorization')?.replace('Bearer ', '') ?? '')
  const isExpired = expiry.value !== 'valid' && token !== undefined && token.issuedAt <= expiry.chosenAt
  return isExpired ? undefined : token?.user
}

/** A request of a signed-in user. */
export type SignedIn = Context<{ Variables: { user: CustomerUser } }>

export const signedIn: MiddlewareHandler<{ Variables: { user: CustomerUser } }> = async (context, next) => {
  const user = userOf(context)
  if (user) {
    context.set('user', user)
    return next()
  }
  if (expiry.value === 'expired, HTTP 401') return context.text('', 401)
  return refuse(context, '300000', { zh: '登录已过期', en: 'Your login has expired' })
}
