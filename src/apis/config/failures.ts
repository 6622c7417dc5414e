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
}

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

/** The user had to sign in again and didn't. */
export function isSessionOver(failure: unknown): boolean {
  const { code, statusCode } = (failure ?? {}) as CallFailure
  return code === '300000' || statusCode === 401
}

/** The words that a page shows for a call that failed. What the browser says of a broken reply isn't for the user. */
export function failureText(failure: unknown): string {
  const isTechnical = failure instanceof TypeError || failure instanceof DOMException
  const { langMessage, message } = (isTechnical ? {} : (failure ?? {})) as CallFailure
  return langMessage || message || t('apis.request.error')
}

const SHORTEST_PAUSE = 1500
const LONGEST_TOAST = 22

let isOn = true
let lastShown = 0

/** The page that tells of a lost network switches the messages of single calls off while it shows. */
export function setErrorHanlder(enabled: boolean): void {
  isOn = enabled
}

/** Of several failures that come together only the first is shown. */
export function errorHandler(config: RequestConfig, message: string): void {
  if (!isOn || config.isHandleError === false || Date.now() - lastShown < SHORTEST_PAUSE) return
  lastShown = Date.now()
  if (message.length <= LONGEST_TOAST) showToast({ title: message })
  else {
    void showModal({
      content: message,
      showCancel: false,
      confirmText: t('components.halfDialog.confirm'),
    })
  }
}
