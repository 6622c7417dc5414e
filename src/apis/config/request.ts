import { http, HttpFailure } from '@/platform/http'
import { followClock } from '@/utils/clock'
import type { Form } from './answer'
import { getCache, setCache } from './cache'
import { addressOf, DEFAULT_CONFIG, type Call, type RequestConfig } from './call'
import {
  Abandoned,
  errorFormatter,
  errorHandler,
  failureText,
  isOutage,
  isSessionOver,
  type CallFailure,
} from './failures'
import { configReqHeader } from './headers'
import { judge, type Verdict } from './judge'
import { armsHandler } from './monitoringReport'
import type { ResultPage } from './resultPage'
import { useAppStore } from '@/store/app'
import { getAccessToken, isLogin, sessionNumber, sessionUser } from './tokens'

export type { RequestConfig, ResponseEnvelope } from './call'

/*
 * How a request runs:
 *
 * 1. If it needs a signed-in user and nobody is signed in, it waits for the sign-in. All waiting requests share one.
 * 2. It is sent with the user's token. If the token has expired, it is renewed once for all requests, and the request is
 *    sent again.
 * 3. `judge` decides what the response means. Refusals are shown to the user here, unless the page does that.
 * 4. If the services are down, the last successful response is used where there is one (`cache`).
 *
 * A response only counts for the session that its request was sent in. If the user has signed out, or another one has
 * signed in, the request rejects with `Abandoned`: nothing is shown, and nothing is sent in another user's name.
 */

type Input = [url: string, data?: Call['data'] | null, config?: RequestConfig]

/**
 * Requests to the gateway. The name of the function says what it returns. The request rejects if the response has
 * another form.
 */
export interface Verb {
  /** An empty response is an empty list. */
  list<Item>(...input: Input): Promise<Item[]>
  page<Item>(...input: Input): Promise<ResultPage<Item>>
  record<Fields extends object>(...input: Input): Promise<Fields>
  /** Returns null if there is no record. */
  optional<Fields extends object>(...input: Input): Promise<Fields | null>
  value<Value extends string | number | boolean>(...input: Input): Promise<Value>
  /** Returns true if the response means "yes". */
  yes(...input: Input): Promise<boolean>
  /** For requests that make something. All fields of the response may be missing. */
  made<Fields extends object = { id: string }>(...input: Input): Promise<Partial<Fields>>
  /** For requests whose response contains nothing of interest. */
  done(...input: Input): Promise<void>
  /** Returns the whole body, for callers that also read its code or message. */
  reply<Body>(...input: Input): Promise<Body>
}

export const get = verb('GET')
export const post = verb('POST')
export const put = verb('PUT')
export const del = verb('DELETE')

const callOf = (method: Call['method'], form: Form, [url, data, config]: Input): Call => ({
  url,
  method,
  form,
  data: data ?? undefined,
  config: { ...DEFAULT_CONFIG, ...config },
})

/** Returns the cached response for a list, to show it until the new one is there. */
export function lastList<Item>(...input: Input): Item[] | undefined {
  return getCache(callOf('GET', 'list', input)) as Item[] | undefined
}

function verb(method: Call['method']): Verb {
  const ask =
    (form: Form) =>
    (...input: Input) =>
      request(callOf(method, form, input)) as Promise<never>
  return {
    list: ask('list'),
    page: ask('page'),
    record: ask('record'),
    optional: ask('optional'),
    value: ask('value'),
    yes: ask('yes'),
    made: ask('made'),
    done: ask('done'),
    reply: ask('reply'),
  }
}

/**
 * The functions of the session that requests need. The session belongs to a higher layer and registers itself at
 * start-up (`setSessionKeeper`).
 */
export interface SessionKeeper {
  /** Asks the user to sign in. Returns false if they didn't. */
  loginForToken(isGetUserInfo: boolean): Promise<boolean>
  /**
   * Renews the tokens. If the service refuses, asks the user to sign in, unless `maySignIn` is false. Rejects if the
   * service didn't respond.
   */
  refreshTokenAfterInvalid(maySignIn: boolean): Promise<boolean>
  /** Returns the id of the signed-in user once it is loaded. */
  loadedUserId(): Promise<string | undefined>
  /** With `isFinal`, the user has signed out; otherwise the same user may sign in again. */
  endSession(isFinal: boolean): void
}

let session: SessionKeeper

export function setSessionKeeper(keeper: SessionKeeper): void {
  session = keeper
}

const MOST_RENEWALS = 3

/**
 * Requests that are changing something now. The same request again, for example from a form that was left and opened
 * again, gets the same response and isn't sent twice.
 */
const underWay = new Map<string, Promise<unknown>>()

function request(call: Call): Promise<unknown> {
  if (call.method === 'GET' || call.config.isAuthRequest) return settle(call)
  const { method, url, data, form } = call
  const change = JSON.stringify([sessionNumber(), method, url, data, form])
  const known = underWay.get(change)
  if (known) return known
  const answer = settle(call).finally(() => underWay.delete(change))
  underWay.set(change, answer)
  return answer
}

async function settle(call: Call): Promise<unknown> {
  try {
    return await ask(call)
  } catch (failure) {
    if (!call.config.endsAnyway || (isLogin() && !isSessionOver(failure))) throw failure
    // This request should end the session. The gateway has already ended it, so the request has succeeded.
    session.endSession(true)
    return null
  }
}

async function ask(call: Call): Promise<unknown> {
  const { config } = call
  const needsUser = config.requireLogin && !config.isAuthRequest
  if (needsUser && !isLogin()) {
    if (config.endsAnyway || !(await session.loginForToken(config.isGetUserInfo ?? false))) {
      throw new Abandoned()
    }
  }

  for (let renewals = 0; ; renewals += 1) {
    // The response is only valid for the token, session and user that the request was sent with.
    const token = getAccessToken()
    const number = sessionNumber()
    const user = sessionUser()
    const isSameSession = () => number === sessionNumber()

    const verdict = await send(call, token)
    const isLate = needsUser && !isSameSession()
    // An expired token doesn't end the session here. The sign-in does that, if the token can't be renewed.
    if (verdict.endsSession && !config.isAuthRequest && isSameSession()) {
      session.endSession(verdict.is === 'success')
    }
    if (verdict.is !== 'expired') {
      // Another user may be signed in now.
      if (isLate) throw new Abandoned()
      if (verdict.is === 'failure') return fallBack(call, verdict)
      setCache(call, verdict.answer)
      return verdict.answer
    }

    if (!needsUser || !config.shouldRefreshToken || renewals === MOST_RENEWALS) throw verdict.failure
    // The user has signed out since, so they aren't asked to sign in for this request.
    if (!isLogin()) throw new Abandoned()
    if (token === getAccessToken()) {
      try {
        if (!(await session.refreshTokenAfterInvalid(!config.endsAnyway))) throw new Abandoned()
      } catch (failure) {
        if (failure instanceof Abandoned) throw failure
        return fallBack(call, unanswered(call, failure as CallFailure))
      }
    }
    // Input of one user must never be sent in another user's name.
    if (call.method !== 'GET' && !isSameSession() && (await session.loadedUserId()) !== user) {
      throw new Abandoned()
    }
  }
}

async function send(call: Call, token: string): Promise<Verdict> {
  const { url, method, data, config } = call
  const address = addressOf(url)
  const header = configReqHeader(call, token)
  const { isConnected } = useAppStore().networkStatus
  try {
    const reply = await http({ url: address, header, method, data, timeout: config.timeout })
    // A network that requires a sign-in answers every request with its own page.
    if (reply.statusCode === 200 && isWebPage(reply.data)) throw new HttpFailure('request:fail interrupted')
    followClock(reply)
    const verdict = judge(reply, call)
    armsHandler(address, verdict.is === 'success', header, reply)
    // The gateway couldn't reach the service, so the request may have been carried out.
    const isUnanswered = reply.statusCode === 502 || reply.statusCode === 504
    if (verdict.is === 'failure' && isUnanswered) verdict.failure.isUndecided = method !== 'GET'
    return verdict
  } catch (error) {
    const failure = errorFormatter(error as CallFailure)
    failure.isUndecided = method !== 'GET' && isConnected
    armsHandler(address, false, header, undefined, failure)
    return unanswered(call, failure)
  }
}

const isWebPage = (body: unknown) => typeof body === 'string' && /^\s*</.test(body)

type Failure = Extract<Verdict, { is: 'failure' }>

/** The failure isn't shown if a cached response can be used. */
function unanswered(call: Call, failure: CallFailure): Failure {
  return { is: 'failure', failure, isShown: getCache(call) === undefined }
}

/** Returns the cached response if the services are down and there is one. Otherwise rejects. */
function fallBack(call: Call, { failure, isShown }: Failure): unknown {
  if (isShown) errorHandler(call.config, failure, messageFor(call, failure))
  const kept = isOutage(failure) ? getCache(call) : undefined
  if (kept === undefined) throw failure
  setCache(call, kept)
  return kept
}

/** One service puts the text for the user into `message` instead of `langMessage`. */
function messageFor({ url }: Call, failure: CallFailure): string {
  const isInverted = url.includes('/monthly-parking/v1/tev-order/invoice/upload')
  return (isInverted && failure.message) || failureText(failure)
}
