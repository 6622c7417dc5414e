import { http, type HttpReply } from '@/platform/http'
import { storage } from '@/platform/storage'
import { getCache, setCache } from './cache'
import { addressOf, DEFAULT_CONFIG, type Call, type RequestConfig } from './call'
import {
  errorFormatter,
  errorHandler,
  failureText,
  isOutage,
  isSessionOver,
  refusal,
  type CallFailure,
} from './failures'
import { configReqHeader } from './headers'
import { judge } from './judge'
import { armsHandler } from './monitoringReport'
import { getAccessToken, isLogin, sessionNumber } from './tokens'

export type { RequestConfig, ResponseEnvelope } from './call'

/** Calls that need nobody signed in always come with a reply; the others resolve empty when sign-in is abandoned. */
export interface Verb {
  <Reply>(
    url: string,
    data: Call['data'] | null,
    config: RequestConfig & { requireLogin: false },
  ): Promise<Reply>
  <Reply>(url: string, data?: Call['data'] | null, config?: RequestConfig): Promise<Reply | undefined>
}

export const get = verb('GET')
export const post = verb('POST')
export const put = verb('PUT')
export const del = verb('DELETE')

function verb(method: Call['method']): Verb {
  return (url: string, data?: Call['data'] | null, config?: RequestConfig) =>
    request({
      url,
      method,
      data: data ?? undefined,
      config: { ...DEFAULT_CONFIG, ...config },
    }) as Promise<never>
}

/** What the pipeline needs of the session, which lies above it and hands itself in at start-up. */
export interface SessionKeeper {
  /** Has the user sign in. Answers false when he didn't. */
  loginForToken(isGetUserInfo: boolean): Promise<boolean>
  /** Renews the tokens, or else has the user sign in if he may. Rejects when nobody could answer the renewal. */
  refreshTokenAfterInvalid(maySignIn: boolean): Promise<boolean>
  /** The id of the signed-in user, once it is loaded. */
  loadedUserId(): Promise<string | undefined>
  /** With `isFinal` the user left for good; otherwise he may come back. */
  endSession(isFinal: boolean): void
}

let session: SessionKeeper

export function setSessionKeeper(keeper: SessionKeeper): void {
  session = keeper
}

const MOST_RENEWALS = 3

async function request(call: Call): Promise<unknown> {
  try {
    return await ask(call)
  } catch (failure) {
    if (!call.config.isLogout || (isLogin() && !isSessionOver(failure))) throw failure
    // The gateway knows the session no more, which is what the user wants.
    session.endSession(true)
    return failure
  }
}

async function ask(call: Call): Promise<unknown> {
  const { config } = call
  const needsUser = config.requireLogin && !config.isAuthRequest
  if (needsUser && !isLogin() && !(await session.loginForToken(config.isGetUserInfo ?? false))) {
    return undefined
  }

  for (let renewals = 0; ; renewals += 1) {
    // A reply counts only for the token, the session and the user that its call was sent for.
    const token = getAccessToken()
    const number = sessionNumber()
    const user = storage.read<string>('PROFILE_ID') ?? ''
    const isSameSession = () => number === sessionNumber()

    const { reply, failure } = await send(call, token)
    if (!reply) return fallBack(call, failure)

    const verdict = judge(reply, config)
    const isLate = needsUser && !isSameSession()
    // A refused renewal leads to the sign-in page, which ends the session itself.
    if (verdict.endsSession && !config.isAuthRequest && isSameSession()) {
      session.endSession(verdict.is === 'success')
    }
    if (verdict.is === 'success') {
      // What was told to one user is nothing for the next.
      if (isLate) return undefined
      setCache(call, verdict.body)
      return verdict.body
    }
    const refused = refusal(reply)
    if (verdict.is === 'failure') {
      if (verdict.isShown && !isLate) errorHandler(config, messageFor(call, refused))
      const kept = isOutage(refused) ? getCache(call) : undefined
      if (kept === undefined) throw refused
      setCache(call, kept)
      return kept
    }

    // The token is no longer good. Who has signed out since isn't asked to sign in for a call of before.
    let goesOn = needsUser && config.shouldRefreshToken && renewals < MOST_RENEWALS && isLogin()
    if (goesOn && token === getAccessToken()) {
      try {
        goesOn = await session.refreshTokenAfterInvalid(!config.isLogout)
      } catch (outage) {
        return fallBack(call, outage as CallFailure)
      }
    }
    if (!goesOn) throw refused
    // What one user wrote is not sent in the name of another.
    if (call.method !== 'GET' && !isSameSession() && (await session.loadedUserId()) !== user) return undefined
  }
}

type Sent = { reply: HttpReply; failure?: undefined } | { reply?: undefined; failure: CallFailure }

async function send(call: Call, token: string): Promise<Sent> {
  const { url, method, data, config } = call
  const address = addressOf(url)
  const header = configReqHeader(call, token)
  try {
    const reply = await http({ url: address, header, method, data, timeout: config.timeout })
    armsHandler(address, judge(reply, config).is === 'success', header, reply)
    return { reply }
  } catch (error) {
    const failure = errorFormatter(error as CallFailure)
    armsHandler(address, false, header, undefined, failure)
    return { failure }
  }
}

/** Without an answer the last good one serves, where there is one. */
function fallBack(call: Call, failure: CallFailure): unknown {
  const kept = getCache(call)
  if (kept !== undefined) return kept
  errorHandler(call.config, failureText(failure))
  throw failure
}

/** One service puts the words for the user into the other field. */
function messageFor({ url }: Call, refused: CallFailure): string {
  const isInverted = url.includes('/monthly-parking/v1/tev-order/invoice/upload')
  return (isInverted && refused.message) || failureText(refused)
}
