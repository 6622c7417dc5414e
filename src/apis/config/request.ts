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

type Input = [url: string, data?: Call['data'] | null, config?: RequestConfig]

/** Calls the gateway. The name after the dot says what the caller gets; any other answer is a failure. */
export interface Verb {
  /** Where nothing comes, the list is empty. */
  list<Item>(...input: Input): Promise<Item[]>
  page<Item>(...input: Input): Promise<ResultPage<Item>>
  record<Fields extends object>(...input: Input): Promise<Fields>
  /** A record that may be missing. */
  optional<Fields extends object>(...input: Input): Promise<Fields | null>
  value<Value extends string | number | boolean>(...input: Input): Promise<Value>
  /** Whether there is anything that counts as a yes. */
  yes(...input: Input): Promise<boolean>
  /** What was made. The service may leave out any of it, though it has made it. */
  made<Fields extends object = { id: string }>(...input: Input): Promise<Partial<Fields>>
  /** It is enough that the service has done it. */
  done(...input: Input): Promise<void>
  /** The whole body, for callers that read more than its data. */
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

/** What a list was when it was last asked for, to show until the answer is there. */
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

/** Changes that are under way. Who leaves a form while it is sent, and sends it again, means the same. */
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
    // The gateway knows the session no more, which is what the user wants.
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
    // A reply counts only for the token, the session and the user that its call was sent for.
    const token = getAccessToken()
    const number = sessionNumber()
    const user = sessionUser()
    const isSameSession = () => number === sessionNumber()

    const verdict = await send(call, token)
    const isLate = needsUser && !isSameSession()
    // A refused renewal leads to the sign-in page, which ends the session itself.
    if (verdict.endsSession && !config.isAuthRequest && isSameSession()) {
      session.endSession(verdict.is === 'success')
    }
    if (verdict.is !== 'expired') {
      // What was told to one user is nothing for the next.
      if (isLate) throw new Abandoned()
      if (verdict.is === 'failure') return fallBack(call, verdict)
      setCache(call, verdict.answer)
      return verdict.answer
    }

    if (!needsUser || !config.shouldRefreshToken || renewals === MOST_RENEWALS) throw verdict.failure
    // Who has signed out since isn't asked to sign in for a call of before.
    if (!isLogin()) throw new Abandoned()
    if (token === getAccessToken()) {
      try {
        if (!(await session.refreshTokenAfterInvalid(!config.endsAnyway))) throw new Abandoned()
      } catch (failure) {
        if (failure instanceof Abandoned) throw failure
        return fallBack(call, unanswered(call, failure as CallFailure))
      }
    }
    // What one user wrote is not sent in the name of another.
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
    // A network that wants a sign-in of its own answers everything with its page.
    if (reply.statusCode === 200 && isWebPage(reply.data)) throw new HttpFailure('request:fail interrupted')
    followClock(reply)
    const verdict = judge(reply, call)
    armsHandler(address, verdict.is === 'success', header, reply)
    // The gateway had no answer itself.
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

type Refusal = Extract<Verdict, { is: 'failure' }>

/** Where the last good answer serves, there is nothing to tell. */
function unanswered(call: Call, failure: CallFailure): Refusal {
  return { is: 'failure', failure, isShown: getCache(call) === undefined }
}

/** While nobody can answer, the last good answer serves, where there is one. */
function fallBack(call: Call, { failure, isShown }: Refusal): unknown {
  if (isShown) errorHandler(call.config, failure, messageFor(call, failure))
  const kept = isOutage(failure) ? getCache(call) : undefined
  if (kept === undefined) throw failure
  setCache(call, kept)
  return kept
}

/** One service puts the words for the user into the other field. */
function messageFor({ url }: Call, refused: CallFailure): string {
  const isInverted = url.includes('/monthly-parking/v1/tev-order/invoice/upload')
  return (isInverted && refused.message) || failureText(refused)
}
