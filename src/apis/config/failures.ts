import { t } from '@/lang'
import type { HttpReply } from '@/platform/http'
import { showModal, showToast } from '@/platform/messages'
import { isPlainRecord } from '@/utils/records'
import type { RequestConfig } from './call'

/** What a call rejects with: the gateway's refusal with the status it came with, or a failure of the network. */
export interface CallFailure {
  statusCode?: number
  code?: string
  message?: string
  langMessage?: string
  /** The platform's words when no answer came. */
  errMsg?: string
  errno?: number
  errType?: 'NETWORK'
  /** The call went out to change something, and nobody knows whether it has. */
  isUndecided?: boolean
}

/**
 * What a call rejects with that nobody waits for any more: sign-in was abandoned, or the reply belongs to a session that
 * is over. There is nothing to tell the user, and nothing was done.
 */
export class Abandoned extends Error {}

export function refusal(reply: HttpReply): CallFailure {
  const { statusCode, data } = reply
  return isPlainRecord(data) ? { ...data, statusCode } : reply
}

const NETWORK_NUMBERS = [600001, 600003, 5]
const NETWORK_WORDS =
  /请求超时|timeout|网络连接已中断|似乎已断开与互联网的连接|net::ERR|abort statusCode:-1|interrupted/

/** Marks failures of the network, which get words of their own. */
export function errorFormatter({ errMsg = '', errno }: CallFailure): CallFailure {
  const isNetwork =
    NETWORK_NUMBERS.includes(errno ?? 0) || (errMsg.includes('request:fail') && NETWORK_WORDS.test(errMsg))
  return isNetwork
    ? { errMsg, errno, message: t('apis.request.networkError'), errType: 'NETWORK' }
    : { errMsg, errno, message: errMsg }
}

/** Neither the gateway nor the network could answer, which says nothing of the question. */
export function isOutage(failure: unknown): boolean {
  const { errMsg, statusCode = 0 } = (failure ?? {}) as CallFailure
  return errMsg !== undefined || (statusCode >= 500 && statusCode <= 599)
}

/** No answer is not a no: what was to be done may have been done. */
export const isUndecided = (failure: unknown): boolean =>
  (failure as CallFailure | undefined)?.isUndecided === true

/** The user had to sign in again and didn't. */
export function isSessionOver(failure: unknown): boolean {
  if (failure instanceof Abandoned) return true
  const { code, statusCode } = (failure ?? {}) as CallFailure
  return code === '300000' || statusCode === 401
}

/** Neither says anything of the question itself. */
export function isAbandonedOrOffline(failure: unknown): boolean {
  return failure instanceof Abandoned || (failure as CallFailure | undefined)?.errType === 'NETWORK'
}

/** The words that a page shows for a call that failed. What the browser says of a broken reply isn't for the user. */
export function failureText(failure: unknown): string {
  const isTechnical = [TypeError, URIError, DOMException].some((kind) => failure instanceof kind)
  const { langMessage, message } = (isTechnical ? {} : (failure ?? {})) as CallFailure
  return langMessage || message || t('apis.request.error')
}

/** Failures that the user has read of, or will where they happened. */
const told = new WeakSet<object>()

const SHORTEST_PAUSE = 1500
let lastTold = 0

/** A fault of the app itself, which another try won't mend. */
const isOwnFault = (failure: unknown) =>
  [TypeError, RangeError, ReferenceError].some((kind) => failure instanceof kind)

/** The words for a page that shows them in the place of what failed. The call then says nothing of its own. */
export function takeFailureText(failure: unknown): string {
  if (isOwnFault(failure)) reportError(failure)
  if (typeof failure === 'object' && failure) told.add(failure)
  if (failure instanceof Abandoned) return ''
  lastTold = Date.now()
  return failureText(failure)
}

/**
 * For what a page can do without: it keeps what it knows, and the call itself says that it failed. Who has left the
 * sign-in page has abandoned the question all the same.
 */
export const keeping =
  <Known>(known: Known) =>
  (failure: unknown): Known => {
    if (failure instanceof Abandoned) throw failure
    return known
  }

/** For pages that tell of a failure themselves. */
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

/** The page that tells of a lost network switches the messages of single calls off while it shows. */
export function setErrorHandler(enabled: boolean): void {
  isOn = enabled
}

/** Tells of a failed call, unless its page does. Of several failures that come together only the first is told. */
export function errorHandler(config: RequestConfig, failure: object, message: string): void {
  if (config.isHandleError === false) return
  setTimeout(() => {
    if (!isOn || told.has(failure) || Date.now() - lastTold < SHORTEST_PAUSE) return
    lastTold = Date.now()
    tell(message)
  })
}
