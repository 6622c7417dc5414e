import type { BillPaymentOrder, PricedBill, PropertyBill } from '@/apis/billing'
import { getLang } from '@/lang'
import { gatewayTime, momentOf } from '@/utils/clock'
import { addUp } from '@/utils/money'

/** Returns the order that the chosen bills will make. It has no number yet. */
export function draftOrder(bills: readonly PricedBill[]): BillPaymentOrder {
  const { projectId, buildingId, floorId, roomId, positionItem } = bills[0]!
  return {
    id: '',
    amt: addUp(bills.map(({ amt }) => amt)),
    paymentStatus: 'TO_BE_PAID',
    createTime: '',
    updateTime: '',
    paymentTime: '',
    aptBillList: [...bills],
    billPayModule: '',
    appliedInvoice: 0,
    paySession: '',
    projectId,
    buildingId,
    floorId,
    roomId,
    positionItem,
  }
}

// --- The parts of an order -----------------------------------------------------------------------------------------

/** A bill, or another part that is shown like one. */
export type OrderLine = Pick<PropertyBill, 'category' | 'amt' | 'isBilling'> &
  Partial<Pick<PropertyBill, 'beginDate' | 'endDate'>>

/** The advance payment, if there is one. `canInvoice` is undefined until the service responds. */
export function advanceOf(order: BillPaymentOrder, canInvoice?: boolean): OrderLine | undefined {
  const { advanceAmount = 0, paymentCate = '' } = order
  if (advanceAmount <= 0) return undefined
  const categories: Partial<Record<string, string>> = getLang(
    'pages.packageProfile.propertyPayment.payment.advances',
  )
  return {
    category: categories[paymentCate] ?? 'UNKNOWN',
    amt: advanceAmount,
    isBilling: canInvoice === undefined ? undefined : canInvoice ? '1' : '0',
  }
}

export const isFromCounter = ({ billPayModule }: BillPaymentOrder) => billPayModule === 'CASHIER_FEE'

/** A single fee that the counter has raised. */
export function counterFeeOf(order: BillPaymentOrder): OrderLine | undefined {
  const { feeName, amt, isAdvanceBilling = '0' } = order
  return isFromCounter(order) && feeName ? { category: feeName, amt, isBilling: isAdvanceBilling } : undefined
}

export const invoiceable = (lines: readonly OrderLine[]) =>
  addUp(lines.map(({ amt = 0, isBilling }) => (isBilling === '1' ? amt : 0)))

// --- What the user can do ------------------------------------------------------------------------------------------

/**
 * An order without an amount can't be paid. A counter fee can also be paid after the automatic payment has failed.
 */
export function canPay(order: BillPaymentOrder): boolean {
  const { paymentStatus, amt } = order
  if (amt === undefined) return false
  return paymentStatus === 'TO_BE_PAID' || (paymentStatus === 'DIRECT_DEBIT_FAILED' && isFromCounter(order))
}

export const canCancel = (order: BillPaymentOrder) =>
  order.id !== '' && order.paymentStatus === 'TO_BE_PAID' && !isFromCounter(order)

// --- The remaining time --------------------------------------------------------------------------------------------

const MINUTES = 60
const HOURS = 3600

/** Returns the seconds until an unpaid order expires; 0 for all others. */
export function secondsLeft(order: BillPaymentOrder, now = gatewayTime()): number {
  if (order.paymentStatus !== 'TO_BE_PAID' || !order.createTime) return 0
  const limit = isFromCounter(order) ? 48 * HOURS : 15 * MINUTES
  // The phone's clock may be slow.
  const age = Math.max(0, Math.floor((now - momentOf(order.createTime)) / 1000))
  return Math.max(0, limit - age)
}

/** Formats seconds as "14:59" or "1:59:59". */
export function clockText(seconds: number): string {
  const hours = Math.floor(seconds / HOURS)
  const rest = [(seconds % HOURS) / MINUTES, seconds % MINUTES]
  const text = rest.map((part) => String(Math.floor(part)).padStart(2, '0')).join(':')
  return hours > 0 ? `${hours}:${text}` : text
}
