import type { MonthParkingOrder, ParkingApproval } from '@/apis/monthlyParking'
import type { OrderStatus } from '@/constants/order'
import { getLang, t, wordFor } from '@/lang'

/*
 * Applications from the authorizer's point of view: for a first card, a renewal, a change of the car, or a refund.
 */

export const isRefund = ({ sceneType }: MonthParkingOrder) => sceneType === 'REFUND'
export const isChange = ({ version = 0 }: MonthParkingOrder) => version >= 1

/** Returns true until somebody has decided. Afterwards, the documents are hidden. */
export const isInReview = ({ orderStatusChangeRecords }: MonthParkingOrder) =>
  orderStatusChangeRecords.every(({ status }) => status === 'PENDING')

/** Returns the number that a decision refers to. */
export const numberOf = (order: MonthParkingOrder) =>
  isRefund(order) ? (order.refundOrderNo ?? '') : order.orderNo

type Types = Pick<ParkingApproval, 'monthParkingType' | 'monthParkingPaymentType'>

export function approvalOf(order: MonthParkingOrder, types: Types): ParkingApproval {
  const approve = isChange(order) && { approve: true as const }
  if (isRefund(order)) return { ...approve, sceneType: 'REFUND' }
  return approve || types
}

/** Statuses that have other names during a refund. */
const REFUND_STATES = ['PAID', 'TO_BE_PAID', 'REFUND_FAIL'] as const

export const refundState = (order: MonthParkingOrder, status: OrderStatus) =>
  isRefund(order) ? REFUND_STATES.find((state) => state === status) : undefined

export function statusText(order: MonthParkingOrder, status = order.status): string {
  const state = refundState(order, status)
  return state
    ? t(`constants.order.orderRefundStatus.${state}`)
    : wordFor('constants.order.orderStatus', status)
}

export function kindText(order: MonthParkingOrder): string {
  const texts = getLang('pages.packageParking.management.components.monthParkingCard')
  if (isRefund(order)) return t('pages.packageParking.applicationDetail.applyRefund')
  if (isChange(order)) return texts.change
  return order.isRenew ? texts.renew : texts.notRenew
}

/** Returns what happens next, or the reason for a rejection. */
export function nextStep(order: MonthParkingOrder): string {
  const texts = getLang('pages.packageOrder.parkingOrderDetail')
  const refundTexts = getLang('pages.packageOrder.parkingRefundOrderDetail')
  const [latest] = order.orderStatusChangeRecords
  switch (latest?.status) {
    case 'PENDING':
      return texts.pending
    case 'TO_BE_CONFIRMED':
      if (isRefund(order)) return refundTexts.toBeConfirmed
      if (order.monthParkingPaymentType === 'ONLINE') {
        return order.isRenew ? texts.toBeConfirmedOnlineRenew : texts.toBeConfirmedOnline
      }
      if (isChange(order)) return ''
      return order.isRenew ? texts.toBeConfirmedOfflineRenew : texts.toBeConfirmedOffline
    case 'TO_BE_PAID':
      return isRefund(order) ? refundTexts.toBePaid : texts.toBePaid
    case 'CANCELLED':
      if (latest.changeType === 'USER_CANCELLED') return texts.userCancelled
      if (latest.changeType === 'OA_CANCELLED') return texts.oaReject
      return latest.changeType === 'AUTHORIZER_CANCELLED' ? texts.authorizerReject : texts.timeoutCancelled
    default:
      return ''
  }
}

/** The name "A-B-C" is company C in building B of project A. The building is left out. */
export function shortTenantName(name: string): string {
  const [project, , ...company] = name.split('-')
  return company.length > 0 ? [project, ...company].join('-').replaceAll(',', '-') : name
}
