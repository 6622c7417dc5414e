import type { RepairDraft } from '@/store/records'
import { path } from './config/path'
import { get, post, put, type ResponseEnvelope } from './config/request'
import type { ResultPage } from './config/resultPage'

const REPAIR = '/repair/v1/c/repair'

export type RepairStatus =
  'ACCEPTING' | 'DISPATCHED' | 'REPAIRED' | 'TO_BE_PAID' | 'PAID' | 'COMPLETED' | 'CANCELLED'

/** Times are "YYYY-MM-DD HH:mm:ss", and empty while they are open; amounts are yuan. */
export interface RepairOrder {
  orderNo: string
  description: string
  positionItem: {
    projectName: string
    buildingName: string
    floorName: string
    roomName: string
    area: string
  }
  orderTime: string
  /** The window that the user asked for. */
  expectedArrivalStartTime: string
  expectedArrivalEndTime: string
  /** The time that the property's staff fixed. */
  arriveTime: string
  imageUrls: string[]
  videoUrl: string
  totalFee: number
  paidFee: number
  status: RepairStatus
  /** With the monthly bill, in the app, or at the counter. */
  paymentType: 'BILL' | 'ONLINE_PAY' | 'OFFLINE_PAY'
  comment?: string
  /** 0 to 5. */
  rating?: number
  isReviewed: boolean
  isAppliedInvoice: boolean
  /** 1 once the accounts know the order; no invoice before. */
  isSendJde: 0 | 1
  /** Newest first. */
  orderStatusChangeRecords: { type: string; status: RepairStatus; updateTime: string }[]
  buildingId: string
  projectId: string
  /** The tenant whose invoice titles are offered. */
  officeTenantId: string
  repairType: string
  repairTypeName: string
  userName: string
  phoneNumber: string
  apartmentId: string
  companyName: string
  format: string
  hasInvoiceInfo: boolean
}

export interface NamedCode {
  code: string
  displayName: string
}

export interface RepairEnums {
  orderCategory?: NamedCode[]
  orderPriority: NamedCode[]
  orderStatus: NamedCode[]
  repairType: NamedCode[]
  /** The statuses as the customer sees them. */
  cOrderStatus: NamedCode[]
}

export async function addRepair(draft: RepairDraft) {
  return post<ResponseEnvelope<{ orderNo: string }>>(`${REPAIR}/repair-orders`, { ...draft })
}

export async function getOrderListToday(query: {
  size: number
  page: number
  roomId: string[]
  isToday: true
  lbsId: string
}) {
  return get<ResponseEnvelope<ResultPage<RepairOrder>>>(`${REPAIR}/repair-orders`, query)
}

export async function getOrderDetail({ orderNo }: { orderNo: string }) {
  return get<ResponseEnvelope<RepairOrder>>(REPAIR + path`/repair-orders/${orderNo}`)
}

export async function delOrder({ orderNo, cancelReason }: { orderNo: string; cancelReason: string }) {
  return put<ResponseEnvelope>(
    REPAIR + path`/repair-orders/${orderNo}/cancellation?cancelReason=${cancelReason}`,
    undefined,
    { isFormData: true },
  )
}

export async function getOrderEnums({ name }: { name: string }) {
  return get<ResponseEnvelope<RepairEnums>>(REPAIR + path`/repair-orders/enums?name=${name}`)
}

export async function addReview(orderNo: string, review: { comment: string; rating: number }) {
  return post<ResponseEnvelope>(REPAIR + path`/repair-orders/${orderNo}/review`, review)
}

/** Opens the payment session of the repair fee. */
export async function getOrderSign({ orderNo }: { orderNo: string }) {
  return put<ResponseEnvelope<{ paymentSessionId: string }>>(
    REPAIR + path`/repair-orders/${orderNo}/payment`,
    undefined,
    { isFormData: true },
  )
}
