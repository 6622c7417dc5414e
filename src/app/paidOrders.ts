import { getOrderDetail as getBillOrder } from '@/apis/billing'
import { takeFailureText } from '@/apis/config/failures'
import { queryRequestDetailAPI } from '@/apis/customizedProcess'
import { getSpaceOrder } from '@/apis/flexibleSpace'
import { getOrderDetailAPI as getLeaseOrder } from '@/apis/itemLease'
import { getParkingOrderDetail } from '@/apis/monthlyParking'
import { getOrderByIdAPI as getSpecialOffer } from '@/apis/payOrder'
import { getOrderDetail as getRepair } from '@/apis/repair'
import { t } from '@/lang'
import type { Fields, Navigation } from './navigation'
import { lastEvent, settlePayment } from './paymentMarks'
import { paymentState, type OrderWord, type PaymentState } from './paymentState'

/** All that is paid in the app, under the names by which the result pages know it. */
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
  /** A card that is changed or given back was paid before. */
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
  /** A special offer, paid at the till of a shop. Its service may call a failure what it likes. */
  sop: order(
    async (id, correlationId) => (await getSpecialOffer(id, correlationId)).paymentStatus,
    { PAID: 'paid', COMPLETED: 'paid', UNPAID: 'unpaid' },
    'failed',
  ),
  /** The deposit for something that is lent. */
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
  words: Partial<Record<Status, OrderWord>>,
  otherwise?: OrderWord,
) {
  const wordFor = (status: string) => words[status as Status] ?? otherwise
  return { wordFor, ask: async (id: string, correlationId?: string) => wordFor(await ask(id, correlationId)) }
}

export type PaidOrderType = keyof typeof ORDERS

export const isPaidOrderType = (type = ''): type is PaidOrderType => Object.hasOwn(ORDERS, type)

/**
 * Asks the order's own service whether it is paid. What it has decided ends a payment in progress; what was paid stays so
 * while it can't answer.
 */
export async function askOrder(
  type: PaidOrderType,
  id: string,
  correlationId?: string,
): Promise<OrderWord | undefined> {
  const wasPaid = lastEvent(type, id) === 'paid'
  try {
    const word = await ORDERS[type].ask(id, correlationId)
    if (word && (word !== 'unpaid' || wasPaid)) settlePayment(type, id, word)
    return word
  } catch (failure) {
    if (!wasPaid) throw failure
    takeFailureText(failure)
    return 'paid'
  }
}

/** What the status in an order's record says of its payment. */
export const orderWord = (type: PaidOrderType, status: string): OrderWord | undefined =>
  ORDERS[type].wordFor(status)

/** As lists, records and details have it: what may have been paid already isn't unpaid. */
export const orderState = (type: PaidOrderType, id: string, status: string): PaymentState =>
  paymentState(orderWord(type, status), lastEvent(type, id))

/** How lists show an order: by its status, unless its payment is under way. Then nothing waits for the user. */
export const orderLook = <Look extends { text: string; tone?: string }>(
  type: PaidOrderType,
  id: string,
  status: string,
  look: Look,
) =>
  orderState(type, id, status) === 'in-progress'
    ? { text: t('pages.common.successpage.payInProgress.title'), tone: 'open' as const }
    : look

/** The word alone. */
export const orderStatusText = (type: PaidOrderType, id: string, status: string, text: string): string =>
  orderLook(type, id, status, { text }).text

type PaidOrder = Fields<'result/payment-success'> & { type: PaidOrderType; id: string }

/** Shows that an order is paid: `open` puts the page on top, or in the place of another. */
export function openPaidOrder(open: Navigation['navigateTo'], order: PaidOrder): Promise<boolean> {
  const { type, id } = order
  if (type === 'bill') return open('property-fee/payment-result', { orderNo: id })
  if (type === 'leaseH5') {
    return open('partner/lease', { page: 'newOrderResult', query: JSON.stringify({ orderId: id }) })
  }
  return open('result/payment-success', order)
}

/** What the result pages show of a booked space. They get it as JSON text. */
export interface SpaceOrderBrief {
  orderNo: string
  reserveDate: string
  period: string
  name: string
  status: string
}
