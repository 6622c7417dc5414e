import type { CancelledType, OrderStatus } from '@/constants/order'
import type { MonthParkingCardStatus, MonthParkingPaymentType, MonthParkingType } from '@/constants/parking'
import type { Format } from '@/environment/formats'
import { amountOf } from '@/utils/money'
import { path } from './config/path'
import { get, post, put } from './config/request'
import { mapPage } from './config/resultPage'
import type { Sent } from './config/sent'

const PARKING = '/monthly-parking/v1'

/** The purpose of an application. */
export type ParkingScene = 'NEW' | 'RENEWAL' | 'CHANGE' | 'REFUND'

/** A photo that was sent to the address of `getUploadUrl`. */
export type UploadedPhoto = { fileID: string; fileName: string }

/** An application for a card: a first card, a renewal or a change. Times are "YYYY-MM-DD HH:mm:ss". */
export type MonthParkingOrderRequest = {
  plateNo: string
  brandModel: string
  color: string
  cardOwnerName: string
  cardOwnerPhoneNumber: string
  cardOwnerPhoneAreaCode: string
  startTime: string
  endTime: string
  applyType: Format
  projectId: string
  tenantId: string
  /** The building whose company issues the invoice. */
  invoiceBuildingId: string
  lbsId: string
  lbsName: string
  /** How often the card has been changed. */
  version: number
  isRenew: boolean
  cardNo?: string
  /** The order that a change replaces. */
  preOrderNo?: string
  /** The order that a renewal extends. */
  oldOrderNo?: string
  vehicleUserLicense?: UploadedPhoto[]
  vehicleUserIDCard?: UploadedPhoto[]
  vehicleUserOtherInfo?: UploadedPhoto[]
}

export interface MonthParkingOrder {
  orderNo: string
  status: OrderStatus
  sceneType?: ParkingScene
  orderTime?: string
  /** How often the card has been changed; missing for a first card. */
  version?: number
  isRenew: boolean
  applyType: Format
  applicantName: string
  /** The driver's name. */
  userName: string
  phoneNumber: string
  cardOwnerPhoneAreaCode: string
  plateNo: string
  brandModel: string
  color: string
  projectId: string
  projectName?: string
  tenantId: string
  tenantName?: string
  buildingName?: string
  floorName?: string
  roomName?: string
  area?: string
  monthParkingType?: MonthParkingType
  monthParkingPaymentType?: MonthParkingPaymentType
  oldMonthParkingType?: MonthParkingType
  oldMonthParkingPaymentType?: MonthParkingPaymentType
  /** In yuan. */
  totalFee?: number
  startTime: string
  endTime: string
  refundOrderNo?: string
  /** The start of the refunded period. The service's name has this typing error. */
  refunStartTime?: string
  refunEndTime?: string
  /** The building whose company issues the invoice. */
  invoiceBuildingId: string
  vehicleUserLicense: { fileName?: string; fileUrl?: string }[]
  vehicleUserOtherInfo: { fileUrl?: string }[]
  /** The current status comes first. */
  orderStatusChangeRecords: {
    status: OrderStatus
    updateTime?: string
    changeComment?: string
    changeType?: CancelledType
  }[]
}

type SentOrder = Sent<MonthParkingOrder, 'orderNo' | 'status' | 'applyType'>

const completeOrder = (order: SentOrder): MonthParkingOrder => ({
  isRenew: false,
  applicantName: '',
  userName: '',
  phoneNumber: '',
  cardOwnerPhoneAreaCode: '',
  plateNo: '',
  brandModel: '',
  color: '',
  projectId: '',
  tenantId: '',
  startTime: '',
  endTime: '',
  invoiceBuildingId: '',
  vehicleUserLicense: [],
  vehicleUserOtherInfo: [],
  orderStatusChangeRecords: [],
  ...order,
  totalFee: amountOf(order.totalFee),
})

export interface MonthParkingCard {
  status: MonthParkingCardStatus
  /** The periods of the card, including the current one. */
  monthParkingTimes?: { startTime?: string; endTime?: string; isRecent?: boolean }[]
  applyType?: Format
  tenantId: string
  tenantName?: string
  buildingName?: string
  roomName?: string
  area?: string
  plateNo: string
  orderNo: string
  cardNo: string
  /** How often the card has been changed; missing for a first card. */
  version?: number
  /** A renewal or a change is being processed. */
  isRenew?: boolean
  isChanging?: boolean
}

/** The number of parking spaces that a tenant has in a month. */
export interface ParkingSpotQuota {
  tenantName: string
  remainParkingSpotCount?: number
  totalParkingSpotCount?: number
}

/** A car of the user that is parked now. */
export interface ParkingRecord {
  plateNo: string
  entryTime?: string
  spaceNo?: string
  /** A web page that shows where the car is. */
  findCarH5Link?: string
}

/**
 * The result of an approval. For a first card and a renewal, the authorizer also chooses the two types; a change keeps
 * them.
 */
export type ParkingApproval = {
  approve?: true
  monthParkingType?: MonthParkingType
  monthParkingPaymentType?: MonthParkingPaymentType
  sceneType?: 'REFUND'
}

/** The page for changes shows a refusal itself. */
export async function createParkingOrder(
  application: MonthParkingOrderRequest,
  source?: 'editnewApplication',
) {
  return post.made<{ orderNo: string }>(`${PARKING}/month-parking-orders`, application, {
    isHandleError: source !== 'editnewApplication',
  })
}

export async function cancelParkingOrder(cancellation: { orderNo: string; cancelledReason?: string }) {
  return put.done(PARKING + path`/month-parking-orders/${cancellation.orderNo}/user-cancel`, cancellation)
}

export async function getParkingCards(query: { lbsId: string }) {
  const url = `${PARKING}/customer/month-parking-cards`
  const answer = await get.optional<{ cards?: Sent<MonthParkingCard, 'orderNo' | 'status'>[] }>(url, query)
  return (answer?.cards ?? []).map((card): MonthParkingCard => ({
    tenantId: '',
    plateNo: '',
    cardNo: '',
    ...card,
  }))
}

export async function getParkingOrderDetail(orderNo: string) {
  return completeOrder(await get.record<SentOrder>(PARKING + path`/month-parking-orders/${orderNo}`))
}

export async function payforParkingOrder(orderNo: string) {
  return post.record<{ paymentSessionId: string }>(
    PARKING + path`/month-parking-orders/${orderNo}/payment-session`,
    { orderNo },
  )
}

/** The applications in a project that an authorizer has to decide, or has decided. */
export async function getMonthParkingOrderList(query: {
  status: 'PENDING' | 'TO_BE_CONFIRMED' | 'PAID' | 'INVALID'
  page: number
  size: number
  projectId: string
}) {
  return mapPage(
    await get.page<SentOrder>(`${PARKING}/month-parking-orders/audit-list`, query),
    completeOrder,
  )
}

export async function approveParkingOrder(orderNo: string, approval: ParkingApproval) {
  return put.done(PARKING + path`/month-parking-orders/${orderNo}/approve`, approval)
}

export async function rejectMonthParkingApplication(
  orderNo: string,
  cancelledReason: string,
  approve: false,
  sceneType?: ParkingScene,
) {
  return put.done(PARKING + path`/month-parking-orders/${orderNo}/cancel`, {
    cancelledReason,
    approve,
    sceneType,
  })
}

/** The month is "YYYY-MM". */
export async function getParkingSpots(query: { projectId: string; yearMonth: string }) {
  const url = `${PARKING}/parking-spots/current`
  const answer = await get.optional<{ parkingSpots?: Partial<ParkingSpotQuota>[] }>(url, query)
  return (answer?.parkingSpots ?? []).map((quota): ParkingSpotQuota => ({ tenantName: '', ...quota }))
}

export async function getParkingRecord() {
  const cars = await get.list<Partial<ParkingRecord>>(`${PARKING}/customer/parking-record`)
  return cars.map((car): ParkingRecord => ({ plateNo: '', ...car }))
}

/** A signed address to which one photo can be sent. */
export async function getUploadUrl(query: { lbsID: string; fileExtension: 'jpg' }) {
  return get.record<{ url: string; fileID: string }>(`${PARKING}/oss/upload-URL`, query)
}

export async function setCacheUserCar(plateNo: string) {
  return post.done(PARKING + path`/customer/month-parking/cache-user-car?plateNo=${plateNo}`)
}

/** The number plates that the user has entered before. */
export async function getCacheUserCar() {
  return get.list<string>(`${PARKING}/customer/month-parking/get-cache-user-car`)
}

/** Cancels a started payment of a parking fee. */
export async function orderCancelPayInTP(orderNo: string) {
  return post.done(
    path`/temporary-parking/v1/orders/order-cancel-pay?orderNo=${orderNo}`,
    {},
    { requireLogin: false },
  )
}
