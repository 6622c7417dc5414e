import type {
  CancelledType,
  OrderStatus,
  OrderType,
  QueryOrderStatus,
  SpaceOrderRealtimeStatus,
} from '@/constants/order'
import { path } from './config/path'
import { get, post, put } from './config/request'

const SPACES = '/smart-flexible-space/v1'

export type SpaceType =
  | 'BUSINESS_MEETING_ROOM'
  | 'ADMINISTRATIVE_MEETING_ROOM'
  | 'VIP_ROOM'
  | 'PUBLISHING_HALL'
  | 'SKY_GARDEN'
  | 'TWENTY_EIGHT_FLOOR_VENUE'
  | 'HOT_DESK'

/** A space as it was booked. Prices are yuan. */
export interface BookedSpace {
  id: string
  type: SpaceType
  nameZh: string
  /** In English. */
  name: string
  building: string
  floor: string
  standardCapacity: number
  maxCapacity: number
  bannerUrl: string
  pricePerHour: number
  pricePerHalfDay: number
  pricePerDay: number
  /** With the VIP room that belongs to the space. */
  pricePerHalfDayVip: number
  pricePerDayVip: number
}

/** Times are "YYYY-MM-DD HH:mm:ss", amounts yuan. */
export interface FlexibleSpaceOrder {
  orderNo: string
  status: OrderStatus
  /** What happens in the space right now. */
  realtimeStatus?: SpaceOrderRealtimeStatus
  orderTime: string
  paymentTime?: string
  cancelledTime?: string
  cancelledType?: CancelledType
  reserveStartTime: string
  reserveEndTime: string
  totalFee: number
  paidFee: number
  /** Present when space coupons paid the order. */
  couponPaymentInfo?: { couponAmount: number }
  wxPaymentInfo?: { fee: number; payStatus: string; refundFee: number }
  /** "B": booked by a company for its people. */
  userType: 'B' | 'C'
  userName: string
  phoneNumber: string
  occupierMobile?: string
  isEvaluated: boolean
  hasInvitation: boolean
  isAppliedInvoice: boolean
  /** The building whose company sends the invoice. */
  invoiceBuildingId: string
  projectId: string
  projectName: string
  flexibleSpaceType: SpaceType
  flexibleSpaceName: string
  isContainsVipRoom: boolean
  itemInfo: BookedSpace
}

export type SpaceOrderQuery = {
  page: number
  size: number
  isToday: boolean
  orderStatus?: OrderStatus
}

export type SpaceBooking = {
  flexibleSpaceId: string
  price: number
  /** "YYYY-MM-DD" */
  reserveDate: string
  reserveHours: string
  /** The full hour in which the booking starts. */
  reserveStartTimeNode: number
  couponAmount: number
  notes: string
  /** Of the user's verified office identity in the flagship project. */
  projectId: string
  tenantId: string
  additionalServices?: { type: string; quantity: number }[]
  lbsId: string
  lbsName: string
  isContainsVipRoom: boolean
  /** "YYYY-MM-DD HH:mm" */
  reserveStartDateTime: string
  reserveEndDateTime: string
}

/** An extra that is offered with a space. */
export interface AdditionalService {
  type: string
  name: string
}

export type ConciergeDemands = {
  teaNumber: number
  stationeryNumber: number
  hasOtherDemands: boolean
}

export interface MeetingInvitation {
  id: string
  status: 'PENDING_REVIEW' | 'EFFECTIVE' | 'UN_EFFECTIVE' | 'CANCELLED' | 'REJECTED'
  flexibleSpaceName: string
  flexibleSpaceType: SpaceType
  lbsName: string
  buildingName: string
  floorName: string
  meetingTheme: string
  meetingDescription: string
  reserveDescription: string
  ownerName: string
  ownerPhoneNumber: string
  /** Whom the guests turn to. */
  occupierName: string
  occupierMobile: string
  tenantName: string
  reserveStartTime: string
  reserveEndTime: string
}

/** A row of the user's list of orders of every kind. */
export interface BriefOrder {
  type: OrderType
  orderNo: string
  orderTime: string
  /** The plate of a parking order. */
  itemTitle: string
  reserveStartTime?: string
  reserveEndTime?: string
  brandModel?: string
  totalFee: number
  status: OrderStatus
  reviewed: boolean
  /** Orders that replace another one carry its number. */
  preOrderNo?: string
}

export async function getSpaceOrder(orderNo: string) {
  return get.record<FlexibleSpaceOrder>(SPACES + path`/flexible-space-orders/${orderNo}`)
}

export async function getSpaceOrders(query: SpaceOrderQuery) {
  return get.page<FlexibleSpaceOrder>(`${SPACES}/flexible-space-orders`, query)
}

export async function createSpaceOrder(booking: SpaceBooking) {
  return post.record<{ orderNo: string; status: OrderStatus }>(`${SPACES}/flexible-space-orders`, booking)
}

export async function getPaymentSession(orderNo: string) {
  return post.record<{ paymentSessionId: string }>(
    SPACES + path`/flexible-space-orders/${orderNo}/payment-session`,
  )
}

export async function cancelSpaceOrder(orderNo: string) {
  const url = SPACES + path`/flexible-space-orders/${orderNo}/cancel`
  return put.done(url)
}

export async function callConcierge(orderNo: string, demands: ConciergeDemands) {
  const url = SPACES + path`/flexible-space-orders/${orderNo}/call-concierge`
  return post.done(url, demands)
}

export async function getAdditionalServices(spaceType: SpaceType) {
  const url = SPACES + path`/flexible-space-orders/additional-services/${spaceType}`
  return get.list<AdditionalService>(url, undefined, { isHandleError: false })
}

export async function getMeetingInvitation(orderNo: string) {
  return get.record<MeetingInvitation>(SPACES + path`/meeting-invitations/${orderNo}`)
}

/** By the id that a shared link carries. */
export async function getH5MeetingInvitation(id: string) {
  return get.record<MeetingInvitation>(SPACES + path`/mobile/meeting-invitations/${id}`)
}

export async function getOrderQrCode(orderNo: string) {
  return get.record<{ securedQrCode: string }>(
    SPACES + path`/meeting-invitations/qr-code/${orderNo}/invitation`,
  )
}

/** The ways to the spaces that the user has booked. */
export async function getSpacePasscodeNav(userId: string) {
  return get.record<{ spacesNavigation: string[] }>(
    SPACES + path`/flexible-space-orders/passcode/navigation?userId=${userId}`,
  )
}

/** Refused with "NO_PERMISSION_FOR_ACCESS" until the booking has started. */
export async function getSpacePasscode(orderNo: string) {
  return post.record<{ securedQrCode: string }>('/access-control/v1/access/flexible-space-access', {
    orderNo,
  })
}

export async function getOrdersParking(query: {
  status: QueryOrderStatus
  page: number
  size: number
  lbsId: string
}) {
  return get.page<BriefOrder>('/monthly-parking/v1/customer/brief-orders', query)
}
