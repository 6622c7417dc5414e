import dayjs from 'dayjs'
import type { FlexibleSpaceOrder } from '@/apis/flexibleSpace'
import { orderStatusText, serviceState } from '@/app/payment/paidOrders'
import { navigationHere } from '@/app/routing/navigation'
import { wordFor } from '@/lang'
import { dateAs, getTodayDate } from '@/utils/dates'
import { UNKNOWN } from '@/utils/unknown'
import { placeOf } from './spaceFacts'
import type { TimeRange } from './times'

type Order = FlexibleSpaceOrder

const hourOf = (time: string) => dayjs(time).hour() + dayjs(time).minute() / 60

export const rangeOf = ({ reserveStartTime, reserveEndTime }: Order): TimeRange => ({
  start: hourOf(reserveStartTime),
  end: hourOf(reserveEndTime),
})

type Period = Pick<Order, 'reserveStartTime' | 'reserveEndTime'>

export const dayOf = ({ reserveStartTime }: Period) => dateAs('YYYY-MM-DD', reserveStartTime)

/** "09:00 - 11:30" */
export const hoursOf = ({ reserveStartTime, reserveEndTime }: Period) =>
  reserveStartTime && reserveEndTime
    ? `${dateAs('HH:mm', reserveStartTime)} - ${dateAs('HH:mm', reserveEndTime)}`
    : UNKNOWN

export const periodOf = (order: Period) =>
  order.reserveStartTime ? `${dayOf(order)} ${hoursOf(order)}` : UNKNOWN

export const isToday = (order: Order) => dayOf(order) === getTodayDate()

/** A company has booked the desk for its employees, who enter with an invitation. */
export const isByInvitation = ({ itemInfo, userType }: Order) =>
  itemInfo.type === 'HOT_DESK' && userType === 'B'

export function statusText({ orderNo, status, realtimeStatus }: Order): string {
  const text = realtimeStatus
    ? wordFor('constants.order.spaceOrderRealtimeStatus', realtimeStatus)
    : wordFor('constants.order.orderStatus', status)
  return orderStatusText('space', orderNo, status, text)
}

/** Returns the steps of an order with their times, the latest first. */
export function stepsOf(order: Order): { status: Order['status']; time?: string }[] {
  const { status, realtimeStatus } = order
  const isLive = status === 'IN_USE' || Boolean(realtimeStatus)
  const isPaid = ['PAID', 'IN_USE', 'COMPLETED', 'CLOSED'].includes(status)
  const isKnown = isPaid || status === 'CANCELLED' || status === 'TO_BE_PAID'
  return [
    // The time of the current status is unknown.
    ...(isLive || !isKnown ? [{ status }] : []),
    ...(status === 'CLOSED' ? [{ status }] : []),
    ...(status === 'COMPLETED' || status === 'CLOSED'
      ? [{ status: 'COMPLETED' as const, time: order.reserveEndTime }]
      : []),
    ...(status === 'CANCELLED' ? [{ status, time: order.cancelledTime }] : []),
    ...(isPaid ? [{ status: 'PAID' as const, time: order.paymentTime }] : []),
    { status: 'TO_BE_PAID', time: order.orderTime },
  ]
}

export type OrderAction = 'rate' | 'seeRating' | 'pass' | 'invitation'

/** Returns the buttons of an order in the list. */
export function actionsOf(order: Order): OrderAction[] {
  const actions: OrderAction[] = []
  if (order.status === 'COMPLETED') actions.push(order.isEvaluated ? 'seeRating' : 'rate')
  if (isByInvitation(order)) actions.push('invitation')
  else if (isToday(order) && (order.status === 'PAID' || order.status === 'IN_USE')) actions.push('pass')
  return actions
}

/** Returns the paid amount, also of a cancelled order. Space coupons don't count. */
export const paidAmount = ({ status, paymentTime, couponPaymentInfo, totalFee }: Order) =>
  (paymentTime || serviceState('space', status) === 'paid') && !couponPaymentInfo ? totalFee : 0

export const canCancel = ({ userType, status }: Order) =>
  userType === 'C' && !['CANCELLED', 'COMPLETED', 'CLOSED', 'IN_USE'].includes(status)

/** `isOffered` is true if the building's company issues invoices. */
export const canInvoice = (order: Order, isOffered: boolean) =>
  order.status === 'COMPLETED' &&
  Boolean(order.totalFee) &&
  !order.couponPaymentInfo &&
  order.userType === 'C' &&
  (order.isAppliedInvoice === true || isOffered)

export function openPass({ orderNo, itemInfo, reserveStartTime }: Order): void {
  const location = placeOf(itemInfo.building, itemInfo.floor, ' - ')
  void navigationHere().navigateTo('space/meeting-pass', {
    orderNo,
    location,
    orderStartTime: reserveStartTime,
  })
}

export function openInvitation({ orderNo, itemInfo, hasInvitation }: Order): void {
  if (!hasInvitation) return
  const { id, type: pageType } = itemInfo
  void navigationHere().navigateTo('space/meeting-invitation', { orderNo, id, pageType, hasInvitation })
}
