import { getOrderDetail as getBillOrder } from '@/apis/billing'
import { takeFailureText } from '@/apis/config/failures'
import { queryRequestDetailAPI } from '@/apis/customizedProcess'
import { getSpaceOrder } from '@/apis/flexibleSpace'
import { getOrderDetailAPI as getLeaseOrder } from '@/apis/itemLease'
import { getParkingOrderDetail } from '@/apis/monthlyParking'
import { getOrderByIdAPI as getSpecialOffer } from '@/apis/payOrder'
import { getOrderDetail as getRepair } from '@/apis/repair'
import { t } from '@/lang'
import type { Fields, Navigation } from '../routing/navigation'
import { lastEvent, settlePayment } from './paymentMarks'
import { paymentState, type PaymentState, type ServiceState } from './paymentState'

/** All kinds of orders that can be paid in the app, by the names that the result pages use. */
const ORDERS = {
  repair: order(async (orderNo) => (await getRepair({ orderNo })).status, {
    TO_BE_PAID: 'unpaid',
    PAID: 'paid',
    COMPLETED: 'paid',
    CANCELLED: 'failed',
  }),
  space: order(async (orderNo) => (await getSpaceOrder(orderNo)).status, {
    TO_BE_PAID: 'unpaid',
    PAID: 'paid',
    IN_USE: 'paid',
    COMPLETED: 'paid',
    REFUND_FAIL: 'paid',
    CANCELLED: 'failed',
    CLOSED: 'failed',
  }),
  /** A card that is being changed or returned was paid before. */
  parking: order(async (orderNo) => (await getParkingOrderDetail(orderNo)).status, {
    TO_BE_PAID: 'unpaid',
    PAID: 'paid',
    COMPLETED: 'paid',
    CHANGING: 'paid',
    CHANGED: 'paid',
    REFUND_FAIL: 'paid',
    CANCELLED: 'failed',
    CLOSED: 'failed',
  }),
  bill: order(async (id) => (await getBillOrder(id)).paymentStatus, {
    TO_BE_PAID: 'unpaid',
    DIRECT_DEBIT_FAILED: 'unpaid',
    PAID: 'paid',
    DIRECT_DEBIT_PAID: 'paid',
    CANCEL: 'failed',
    TIME_OUT: 'failed',
  }),
  /**
   * A special offer, paid at the till of a shop. All unknown statuses of its service mean that the payment has failed.
   */
  sop: order(
    async (id, correlationId) => (await getSpecialOffer(id, correlationId)).paymentStatus,
    { PAID: 'paid', COMPLETED: 'paid', UNPAID: 'unpaid' },
    'failed',
  ),
  /** The deposit for a borrowed item. */
  leaseH5: order(async (id) => (await getLeaseOrder(id)).status, {
    PAYING: 'unpaid',
    WAITING: 'paid',
    UNDERWAY: 'paid',
    OVERDUE: 'paid',
    FINISH: 'paid',
    BUYOUT: 'paid',
    CANCEL_PAY: 'failed',
    CANCEL: 'failed',
    TIMEOUT: 'failed',
  }),
  'service-apply': order(
    async (requestId) => (await queryRequestDetailAPI({ requestId })).orderInfo?.orderStatus ?? 'WAIT',
    { WAIT: 'unpaid', PAID: 'paid' },
  ),
}

function order<Status extends string>(
  ask: (id: string, correlationId?: string) => Promise<Status>,
  states: Partial<Record<Status, ServiceState>>,
  otherwise?: ServiceState,
) {
  const stateOf = (status: string) => states[status as Status] ?? otherwise
  return { stateOf, ask: async (id: string, correlationId?: string) => stateOf(await ask(id, correlationId)) }
}

export type PaidOrderType = keyof typeof ORDERS

export const isPaidOrderType = (type = ''): type is PaidOrderType => Object.hasOwn(ORDERS, type)

/**
 * Asks the order's own service whether it is paid. A decision ends the mark of a running payment. If the service is
 * down, a paid order stays paid.
 */
export async function askOrder(
  type: PaidOrderType,
  id: string,
  correlationId?: string,
): Promise<ServiceState | undefined> {
  const wasPaid = lastEvent(type, id) === 'paid'
  try {
    const state = await ORDERS[type].ask(id, correlationId)
    if (state && (state !== 'unpaid' || wasPaid)) settlePayment(type, id, state)
    return state
  } catch (failure) {
    if (!wasPaid) throw failure
    takeFailureText(failure)
    return 'paid'
  }
}

/** Returns what the status of an order says about its payment. */
export const serviceState = (type: PaidOrderType, status: string): ServiceState | undefined =>
  ORDERS[type].stateOf(status)

/** For lists and details: an order that may already be paid isn't shown as unpaid. */
export const orderState = (type: PaidOrderType, id: string, status: string): PaymentState =>
  paymentState(serviceState(type, status), lastEvent(type, id))

/** Returns how lists show an order. During a payment, it doesn't look as if the user had to do something. */
export const orderLook = <Look extends { text: string; tone?: string }>(
  type: PaidOrderType,
  id: string,
  status: string,
  look: Look,
) =>
  orderState(type, id, status) === 'in-progress'
    ? { text: t('pages.common.successpage.payInProgress.title'), tone: 'open' as const }
    : look

/** Returns only the text. */
export const orderStatusText = (type: PaidOrderType, id: string, status: string, text: string): string =>
  orderLook(type, id, status, { text }).text

type PaidOrder = Fields<'result/payment-success'> & { type: PaidOrderType; id: string }

/** Opens the page of a paid order. `open` decides whether it opens on top or replaces the current page. */
export function openPaidOrder(open: Navigation['navigateTo'], order: PaidOrder): Promise<boolean> {
  const { type, id } = order
  if (type === 'bill') return open('property-fee/payment-result', { orderNo: id })
  if (type === 'leaseH5') {
    return open('partner/lease', { page: 'newOrderResult', query: JSON.stringify({ orderId: id }) })
  }
  return open('result/payment-success', order)
}

/** The data of a booked space for the result pages, passed as JSON. */
export interface SpaceOrderBrief {
  orderNo: string
  reserveDate: string
  period: string
  name: string
  status: string
}
