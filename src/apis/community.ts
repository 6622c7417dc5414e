import { amountOf } from '@/utils/money'
import { isPlainRecord } from '@/utils/records'
import { path } from './config/path'
import { get, post, type ResponseEnvelope } from './config/request'

const ACTIVITY = '/activity-management/v1/activity'
const COUPON = '/coupon-management-service/v1'

const SCENE = { requireLogin: false, skipCodeCheck: true }

/** The content of a QR code's scene: the query of the partner's web page. */
export type SceneQuery = Partial<
  Record<'url' | 'format' | 'fromPage' | 'mallId' | 'groupId' | 'lbsId' | 'id' | 'pageType' | 'fun', string>
>

/** Without `data` the code is unknown, and one of the texts gives the reason. */
export interface SceneReply extends Partial<ResponseEnvelope<SceneQuery | null>> {
  errorMessage?: string
  msg?: string
}

export interface ActivityOrderState {
  /** "PAID" or "PAY_FAILED"; other values until the payment is settled. */
  paymentState: string
}

/** The coupon was issued, or refused with a code and a message. */
export interface CouponOrderState {
  /** 2 issued, 3 failed; other values are not final. */
  issueState?: number
  /** Ids joined by "#". */
  exRecordIds?: string
  couponCodes?: string
  code?: string
  errcode?: string
  errorMessage?: string
  errlangMessage?: string
  message?: string
}

/** Returns the session id for partner pages as a text. A record with a `code` is a refusal. */
export async function getSessionIdByToken() {
  const url = '/oauth/v1/oauth/credit/staging'
  const answer = await post.reply<string | number | ResponseEnvelope<null>>(url, undefined, {
    skipCodeCheck: true,
  })
  // A session id that consists of digits.
  return typeof answer === 'number' ? String(answer) : answer
}

export async function getMiniCodeParamByScene(scene: string): Promise<SceneReply> {
  const reply = await get.reply<SceneReply>(ACTIVITY + path`/customer/qr-code-info/${scene}`, {}, SCENE)
  // A refusal may contain data, which must be ignored.
  return Number(reply.code) === 0 ? reply : { ...reply, data: null }
}

export async function getCouponMiniCodeParamByScene(scene: string) {
  return get.reply<SceneReply>(COUPON + path`/coupon/qr-code-info/${scene}`, {}, SCENE)
}

export async function getOrderStatus(orderNo: string) {
  return get.record<ActivityOrderState>(ACTIVITY + path`/order/status/${orderNo}`)
}

export async function getCouponOrderStatus(orderNo: string) {
  return get.reply<CouponOrderState>(COUPON + path`/order/${orderNo}`, {}, { skipCodeCheck: true })
}

/** The response is the number itself, or a record with the number in `data`. */
export async function getCouponAvailableCount(vipcode: string, lbsId: string) {
  const url = COUPON + path`/${vipcode}/coupons/available-count`
  const answer = await get.reply<unknown>(url, { lbsId }, { skipCodeCheck: true })
  const count = amountOf(isPlainRecord(answer) ? answer.data : answer)
  if (count === undefined) throw new Error()
  return count
}
