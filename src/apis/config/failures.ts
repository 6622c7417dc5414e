import { t } from '@/lang'
import type { HttpReply } from '@/platform/http'
import { showModal, showToast } from '@/platform/messages'
import { isPlainRecord } from '@/utils/records'
import type { RequestConfig } from './call'

/** What a request rejects with: the gateway's refusal with its status, or a network failure. */
export interface CallFailure {
  statusCode?: number
  code?: string
  message?: string
  langMessage?: string
  /** The platform's message if there was no response. */
  errMsg?: string
  errno?: number
  errType?: 'NETWORK'
  /** The request may have changed something: it was sent, but there was no response. */
  isUndecided?: boolean
}

/**
 * Thrown when the result of a request no longer matters: the user didn't sign in, or the response belongs to an earlier
 * session. Nothing was changed, and the user gets no message.
 */
export class Abandoned extends Error {}

export function refusal(reply: HttpReply): CallFailure {
  const { statusCode, data } = reply
  return isPlainRecord(data) ? { ...data, statusCode } : reply
}

const NETWORK_NUMBERS = [600001, 600003, 5]
const NETWORK_WORDS =
  /请求超时|timeout|网络连接已中断|似乎已断开与互联网的连接|net::ERR|abort statusCode:-1|interrupted/

/** Marks network failures, which have their own message. */
export function errorFormatter({ errMsg = '', errno }: CallFailure): CallFailure {
  const isNetwork =
    NETWORK_NUMBERS.includes(errno ?? 0) || (errMsg.includes('request:fail') && NETWORK_WORDS.test(errMsg))
  return isNetwork
    ? { errMsg, errno, message: t('apis.request.networkError'), errType: 'NETWORK' }
    : { errMsg, errno, message: errMsg }
}

/** Returns true if the gateway or the network was down, so that the request wasn't answered at all. */
export function isOutage(failure: unknown): boolean {
  const { errMsg, statusCode = 0 } = (failure ?? {}) as CallFailure
  return errMsg !== undefined || (statusCode >= 500 && statusCode <= 599)
}

/** Returns true if the request may have been carried out although there was no response. */
export const isUndecided = (failure: unknown): boolean =>
  (failure as CallFailure | undefined)?.isUndecided === true

/** Returns true if the session had expired and the user didn't sign in again. */
export function isSessionOver(failure: unknown): boolean {
  if (failure instanceof Abandoned) return true
  const { code, statusCode } = (failure ?? {}) as CallFailure
  return code === '300000' || statusCode === 401
}

/** Returns true for failures that are not an answer to the request itself. */
export function isAbandonedOrOffline(failure: unknown): boolean {
  return failure instanceof Abandoned || (failure as CallFailure | undefined)?.errType === 'NETWORK'
}

/** Returns the text that a page shows for a failure. Technical messages of the browser are replaced. */
export function failureText(failure: unknown): string {
  const isTechnical = [TypeError, URIError, DOMException].some((kind) => failure instanceof kind)
  const { langMessage, message } = (isTechnical ? {} : (failure ?? {})) as CallFailure
  return langMessage || message || t('apis.request.error')
}

/** Failures that the user has been told about, or that a page will show. */
const told = new WeakSet<object>()

const SHORTEST_PAUSE = 1500
let lastTold = 0

/** An error in the app itself. Trying again doesn't help, so it is reported. */
const isOwnFault = (failure: unknown) =>
  [TypeError, RangeError, ReferenceError].some((kind) => failure instanceof kind)

/** For a failure that no longer concerns the user. The request itself then shows no message. */
export function ignoreFailure(failure: unknown): void {
  if (isOwnFault(failure)) reportError(failure)
  if (typeof failure === 'object' && failure) told.add(failure)
}

/** Returns the text of a failure for a page that shows it in place. The request itself then shows no message. */
export function takeFailureText(failure: unknown): string {
  ignoreFailure(failure)
  if (failure instanceof Abandoned) return ''
  lastTold = Date.now()
  return failureText(failure)
}

/**
 * For data that a page can do without: `.catch(keeping(known))` returns the known value, and the request itself shows
 * the failure. Still rejects if the user has left the sign-in page.
 */
export const keeping =
  <Known>(known: Known) =>
  (failure: unknown): Known => {
    if (failure instanceof Abandoned) throw failure
    return known
  }

/** Shows a failure that the page handles itself. */
export function showFailure(failure: unknown): void {
  const text = takeFailureText(failure)
  if (text) tell(text)
}

const LONGEST_TOAST = 22

function tell(text: string): void {
  if (text.length <= LONGEST_TOAST) showToast({ title: text })
  else void showModal({ content: text, showCancel: false, confirmText: t('components.halfDialog.confirm') })
}

let isOn = true

/** The page about a lost connection switches off the messages of single requests. */
export function setErrorHandler(enabled: boolean): void {
  isOn = enabled
}

/**
 * Shows the failure of a request, unless its page does. Of several failures within a short time, only the first is
 * shown.
 */
export function errorHandler(config: RequestConfig, failure: object, message: string): void {
  if (config.isHandleError === false) return
  setTimeout(() => {
    if (!isOn || told.has(failure) || Date.now() - lastTold < SHORTEST_PAUSE) return
    lastTold = Date.now()
    tell(message)
  })
}
