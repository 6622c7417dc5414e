import type { PAYMENT_TYPE } from '@/constants/repair'
import type { RepairDraft } from '@/store/ofUser'
import { amountOf } from '@/utils/money'
import { path } from './config/path'
import { get, post, put } from './config/request'
import { mapPage } from './config/resultPage'
import type { Sent } from './config/sent'

const REPAIR_ORDERS = '/repair/v1/c/repair/repair-orders'

export type RepairStatus =
  'ACCEPTING' | 'DISPATCHED' | 'REPAIRED' | 'TO_BE_PAID' | 'PAID' | 'COMPLETED' | 'CANCELLED'

/** Times are "YYYY-MM-DD HH:mm:ss", and empty or missing while they are unknown. Amounts are in yuan. */
export interface RepairOrder {
  orderNo: string
  description: string
  positionItem: Partial<Record<'projectName' | 'buildingName' | 'floorName' | 'roomName' | 'area', string>>
  orderTime: string
  /** The start of the time window that the user has chosen. */
  expectedArrivalStartTime: string
  expectedArrivalEndTime: string
  /** The time that the property's staff has set. */
  arriveTime: string
  imageUrls: string[]
  videoUrl?: string
  totalFee?: number
  paidFee?: number
  status: RepairStatus
  /** With the monthly bill, in the app, or at the counter. */
  paymentType?: PAYMENT_TYPE
  comment?: string
  /** From 0 to 5. */
  rating?: number
  isReviewed?: boolean
  isAppliedInvoice?: boolean
  /** 1 when the accounting system has the order. Before that, it can't have an invoice. */
  isSendJde?: 0 | 1
  /** The newest first. */
  orderStatusChangeRecords: { type: string; status: RepairStatus; updateTime?: string }[]
  buildingId: string
  projectId?: string
  /** The tenant whose invoice titles are offered. */
  officeTenantId?: string
  repairType?: string
  repairTypeName?: string
  userName?: string
  phoneNumber?: string
  apartmentId: string
  companyName?: string
  format?: string
  hasInvoiceInfo?: boolean
}

type SentOrder = Sent<RepairOrder, 'orderNo' | 'status'>

const complete = (order: SentOrder): RepairOrder => ({
  description: '',
  positionItem: {},
  orderTime: '',
  expectedArrivalStartTime: '',
  expectedArrivalEndTime: '',
  arriveTime: '',
  imageUrls: [],
  orderStatusChangeRecords: [],
  buildingId: '',
  apartmentId: '',
  ...order,
  totalFee: amountOf(order.totalFee),
  paidFee: amountOf(order.paidFee),
})

export interface NamedCode {
  code: string
  displayName: string
}

export interface RepairEnums {
  orderCategory?: NamedCode[]
  orderPriority: NamedCode[]
  orderStatus: NamedCode[]
  repairType: NamedCode[]
  /** The statuses with the names that customers see. */
  cOrderStatus: NamedCode[]
}

export interface PriceCategory {
  id: string
  category: string
  items?: { name: string; subItems?: { name: string; value?: string | number }[] }[]
}

/** The reference prices of a site, in each language. */
export type ReferencePrices = Partial<Record<'zh-CN' | 'en-US', PriceCategory[]>>

export async function addRepair(draft: RepairDraft) {
  return post.made<{ orderNo: string }>(REPAIR_ORDERS, { ...draft })
}

export async function getOrderListToday(query: {
  size: number
  page: number
  roomId: string[]
  isToday: true
  lbsId: string
}) {
  return mapPage(await get.page<SentOrder>(REPAIR_ORDERS, query), complete)
}

export async function getPageAPI(query: { size: number; page: number; roomId: string[]; lbsId: string }) {
  return mapPage(await get.page<SentOrder>(REPAIR_ORDERS, query), complete)
}

export async function getOrderDetail({ orderNo }: { orderNo: string }) {
  return complete(await get.record<SentOrder>(REPAIR_ORDERS + path`/${orderNo}`))
}

export async function delOrder({ orderNo, cancelReason }: { orderNo: string; cancelReason: string }) {
  return put.done(REPAIR_ORDERS + path`/${orderNo}/cancellation?cancelReason=${cancelReason}`, undefined, {
    isFormData: true,
  })
}

export async function getOrderEnums({ name }: { name: string }) {
  return get.record<RepairEnums>(REPAIR_ORDERS + path`/enums?name=${name}`)
}

export async function addReview(orderNo: string, review: { comment: string; rating: number }) {
  return post.done(REPAIR_ORDERS + path`/${orderNo}/review`, review)
}

/** Opens the payment session for the repair fee. */
export async function getOrderSign({ orderNo }: { orderNo: string }) {
  return put.record<{ paymentSessionId: string }>(REPAIR_ORDERS + path`/${orderNo}/payment`, undefined, {
    isFormData: true,
  })
}

/** The site is identified by its code. The service may return nothing if no prices are published. */
export async function getPriceAPI(code: string) {
  const url = path`/cms/v1/tev-property-repair-reference-quotations-by-locale?_locale=all&lbs.code=${code}`
  const config = { requireLogin: false, skipCodeCheck: true, isHandleError: false }
  return (await get.optional<ReferencePrices>(url, undefined, config)) ?? {}
}
