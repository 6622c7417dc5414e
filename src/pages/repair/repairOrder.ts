import type { RepairOrder, RepairStatus } from '@/apis/repair'
import { orderState, orderStatusText } from '@/app/payment/paidOrders'
import { getLang, t, type TextKey } from '@/lang'

const STATUS_TEXTS = new Map<string, TextKey>([
  ['ACCEPTING', 'pages.packageRepair.list.accepting'],
  ['DISPATCHED', 'pages.packageRepair.list.dispatched'],
  ['REPAIRED', 'pages.repair.detailRepair.REPAIRED'],
  ['TO_BE_PAID', 'pages.packageRepair.list.toBePaid'],
  ['PAID', 'pages.repair.detailRepair.PAID'],
  ['COMPLETED', 'pages.packageRepair.list.completed'],
  ['CANCELLED', 'pages.packageRepair.list.cancelled'],
])

export function statusText(status: string): string {
  const key = STATUS_TEXTS.get(status)
  return key ? t(key) : 'UNKNOWN'
}

export const orderText = ({ orderNo, status }: RepairOrder) =>
  orderStatusText('repair', orderNo, status, statusText(status))

/** The tabs of the order list. Cancelled and paid orders are only in the first one. */
export const TABS: readonly { status?: RepairStatus; shows(order: RepairOrder): boolean }[] = [
  { shows: () => true },
  { status: 'ACCEPTING', shows: ({ status }) => status === 'ACCEPTING' },
  { status: 'DISPATCHED', shows: ({ status }) => status === 'DISPATCHED' || status === 'REPAIRED' },
  { status: 'TO_BE_PAID', shows: ({ status }) => status === 'TO_BE_PAID' },
  { status: 'COMPLETED', shows: ({ status }) => status === 'COMPLETED' },
]

export type RepairAction = 'pay' | 'review' | 'invoice' | 'cancel'
/** A card without another action offers to open the order. */
export type CardAction = RepairAction | 'open'

export function actionText(action: CardAction, { isAppliedInvoice }: RepairOrder): string {
  const { btnPay, btnReview, btnInvoice, invoiceDetail, btnCancel, viewDetail } =
    getLang('pages.packageRepair.index')
  if (action === 'invoice') return isAppliedInvoice ? invoiceDetail : btnInvoice
  return { pay: btnPay, review: btnReview, cancel: btnCancel, open: viewDetail }[action]
}

/** Returns the only button of an order in today's list. It always opens the order's page. */
export function mainAction(order: RepairOrder): CardAction {
  return actionsInList(order, false).find((action) => action === 'pay' || action === 'review') ?? 'open'
}

/** Returns the buttons of a card in the list, in their order. `canInvoice` says whether the building issues invoices. */
export function actionsInList(order: RepairOrder, canInvoice: boolean): RepairAction[] {
  const { orderNo, isReviewed, paidFee } = order
  const isPaying = orderState('repair', orderNo, order.status) === 'in-progress'
  const actions: RepairAction[] = ['review', 'invoice', 'cancel']
  return offers(isPaying ? actions : ['pay', ...actions], order, { isReviewed, fee: paidFee, canInvoice })
}

/** For the record of a single order, which has the review. */
export const isReviewed = ({ comment, rating }: RepairOrder) => Boolean(comment || rating)

/** Returns the buttons of the page of an order. Its record has the fee of orders that weren't paid in the app. */
export function actionsInDetail(order: RepairOrder, canInvoice: boolean): RepairAction[] {
  return offers(['review', 'pay', 'invoice', 'cancel'], order, {
    isReviewed: isReviewed(order),
    fee: order.totalFee,
    canInvoice,
  })
}

function offers(
  actions: RepairAction[],
  { status, paymentType, isAppliedInvoice, isSendJde }: RepairOrder,
  { isReviewed, fee, canInvoice }: { isReviewed?: boolean; fee?: number; canInvoice: boolean },
): RepairAction[] {
  const isPaidOnline = paymentType === 'ONLINE_PAY'
  const isOffered: Record<RepairAction, boolean | undefined> = {
    pay: status === 'TO_BE_PAID' && isPaidOnline,
    review: (status === 'TO_BE_PAID' || status === 'COMPLETED') && !isReviewed,
    invoice:
      status === 'COMPLETED' &&
      isPaidOnline &&
      Boolean(fee) &&
      (isAppliedInvoice || canInvoice) &&
      isSendJde === 1,
    cancel: status === 'ACCEPTING',
  }
  return actions.filter((action) => isOffered[action])
}
