import type { payStatus, payType } from '@/constants/bill'
import type { CancelledType } from '@/constants/order'
import { amountOf } from '@/utils/money'
import { UNKNOWN } from '@/utils/unknown'
import { path } from './config/path'
import { get, post } from './config/request'
import type { Sent } from './config/sent'

const BILLING = '/billing/v1/c'

/** The names of the room or parking space that is billed. */
export interface BillPosition {
  projectName: string
  buildingName: string
  floorName: string
  roomName: string
}

/** A bill of the property company for a room or a parking space. */
export interface PropertyBill {
  id: string
  billNo: string
  /** The name of the fee, and the code of its ledger account. */
  category: string
  rdGlc?: string
  /** In yuan. */
  amt?: number
  beginDate?: string
  endDate?: string
  /** "PART_PAID" can only be settled at the counter. */
  paymentStatus: string
  projectId: string
  buildingId: string
  floorId: string
  roomId: string
  positionItem: BillPosition
  /** Whether automatic payment is set up, and with which provider. */
  signedDirectDebits?: boolean
  signedPsp?: '' | 'ALIPAY' | 'WECHATPAY'
  /** "0" no online invoice, "1" online invoice, "2" receipt at the counter. */
  isBilling?: '0' | '1' | '2'
}

/** Bills without an amount can't be paid. */
export type PricedBill = PropertyBill & { amt: number }

/** An order that pays several bills at once. */
export interface BillPaymentOrder {
  id: string
  /** In yuan, including the advance payment. */
  amt?: number
  paymentStatus: payStatus
  createTime: string
  updateTime: string
  paymentTime: string
  aptBillList: PropertyBill[]
  /** "CASHIER_FEE" is a single fee that the counter has raised. */
  billPayModule: string
  feeName?: string
  isAdvanceBilling?: PropertyBill['isBilling']
  /** The amount paid in advance with the bills, and its purpose. */
  advanceAmount?: number
  paymentCate?: string
  canInvoiceBillAmount?: number
  /** 1: an invoice can be requested; 2 and 3: it was requested. */
  appliedInvoice: 0 | 1 | 2 | 3
  /** The id of the payment session. */
  paySession: string
  /** Empty until the order is paid. */
  payType?: payType | ''
  failedReason?: string
  cancelType?: CancelledType
  projectId: string
  buildingId: string
  floorId: string
  roomId: string
  positionItem: BillPosition
}

/** A room or a parking space whose bills the user may see. */
export interface BillRoom {
  type: 'ROOM' | 'PARKING'
  projectId: string
  buildingId: string
  buildingName: string
  roomId: string
  roomName: string
}

// --- Records as the service sends them -----------------------------------------------------------------------------

const NOWHERE = { projectId: '', buildingId: '', floorId: '', roomId: '' }
const NAMELESS: BillPosition = { projectName: '', buildingName: '', floorName: '', roomName: '' }

type SentBill = Sent<PropertyBill, 'id'>

const completeBill = (bill: SentBill): PropertyBill => ({
  ...NOWHERE,
  billNo: '',
  category: '',
  paymentStatus: '',
  ...bill,
  amt: amountOf(bill.amt),
  positionItem: { ...NAMELESS, ...bill.positionItem },
})

type SentOrder = Sent<BillPaymentOrder, 'id' | 'paymentStatus'>

const completeOrder = (order: SentOrder): BillPaymentOrder => ({
  ...NOWHERE,
  createTime: '',
  updateTime: '',
  paymentTime: '',
  billPayModule: '',
  appliedInvoice: 0,
  paySession: '',
  ...order,
  amt: amountOf(order.amt),
  advanceAmount: amountOf(order.advanceAmount),
  positionItem: { ...NAMELESS, ...order.positionItem },
  aptBillList: (order.aptBillList ?? []).map(completeBill),
})

// --- Requests ------------------------------------------------------------------------------------------------------

interface BillQuery {
  buildingId: string
  roomId: string
  page: number
  size: number
}

export async function getBillList({ buildingId, roomId, page, size }: BillQuery) {
  const bills = await get.list<SentBill>(
    BILLING + path`/bill/payable/${buildingId}/${roomId}`,
    { pageNumber: page, pageSize: size },
    { skipCodeCheck: true },
  )
  return bills.map(completeBill)
}

export async function getPaidBillList({ buildingId, roomId, page, size }: BillQuery) {
  const bills = await get.list<SentBill>(
    BILLING + path`/bill/history/${buildingId}/${roomId}`,
    { pageNumber: page, pageSize: size },
    { skipCodeCheck: true },
  )
  return bills.map(completeBill)
}

export async function getPaymentRecordList({ buildingId, roomId }: Pick<BillQuery, 'buildingId' | 'roomId'>) {
  const orders = await get.list<SentOrder>(
    BILLING + path`/bill/queryPaymentPage/${buildingId}/${roomId}`,
    undefined,
    { skipCodeCheck: true },
  )
  return orders.map(completeOrder)
}

/** The user's rooms, at one site or at all. */
export async function getRoomList(lbsId?: string): Promise<BillRoom[]> {
  const url = '/profile/v1/customer/identities/user/roomInfo'
  const rooms = await get.list<Sent<BillRoom, 'buildingId' | 'roomId'>>(url, lbsId ? { lbsId } : undefined)
  return (
    rooms
      // Bills can't be requested without these ids.
      .filter(({ buildingId, roomId }) => buildingId && roomId)
      .map((room) => ({ type: 'ROOM', projectId: '', buildingName: UNKNOWN, roomName: UNKNOWN, ...room }))
  )
}

export async function getPayableBillByLbs(lbsId: string) {
  return (await get.list<SentBill>(BILLING + path`/bill/payable/lbs?lbsId=${lbsId}`)).map(completeBill)
}

/** Creates one payment order for several bills. Refused with "700009" if an amount has changed. */
export async function createMergeOrderV2(bills: { billNo: string; amount: number }[]) {
  return post.record<{ billNo: string; paymentSessionId: string }>(`${BILLING}/apt/pay/v2/session`, bills)
}

export async function getOrderDetail(id: string) {
  return completeOrder(await get.record<SentOrder>(BILLING + path`/bill/queryPaymentInfo/${id}`))
}

export async function cancelOrder(id: string) {
  return post.done(BILLING + path`/apt/pay/cancelPayment/${id}`)
}

/** The service may return nothing for a room that never had automatic payment. */
export async function getRoomDirectDebitsInfo(roomId: string) {
  const contract = await get.optional<{ signedDirectDebits?: boolean }>(
    BILLING + path`/room/${roomId}/sign_info`,
    undefined,
    { skipCodeCheck: true, requireLogin: false },
  )
  return { signedDirectDebits: contract?.signedDirectDebits ?? false }
}
