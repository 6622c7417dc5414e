import type {
  CancelledType,
  OrderStatus,
  OrderType,
  QueryOrderStatus,
  SpaceOrderRealtimeStatus,
} from '@/constants/order'
import { amountOf } from '@/utils/money'
import { path } from './config/path'
import { get, post, put } from './config/request'
import { mapPage } from './config/resultPage'
import type { Sent } from './config/sent'

const SPACES = '/smart-flexible-space/v1'

/** Guests can also see spaces and their free times. */
const PUBLIC = { requireLogin: false }

export type SpaceType =
  | 'BUSINESS_MEETING_ROOM'
  | 'ADMINISTRATIVE_MEETING_ROOM'
  | 'VIP_ROOM'
  | 'PUBLISHING_HALL'
  | 'SKY_GARDEN'
  | 'TWENTY_EIGHT_FLOOR_VENUE'
  | 'HOT_DESK'

/** In yuan; 0 is free. A missing price means that the space can't be booked in that way. */
export interface SpacePrices {
  pricePerHour?: number
  pricePerHalfDay?: number
  pricePerDay?: number
  /** The price together with the VIP room of the space. */
  pricePerHalfDayVip?: number
  pricePerDayVip?: number
}

/** A space that can be booked. */
export interface FlexibleSpace extends SpacePrices {
  flexibleSpaceId: string
  type: SpaceType
  /** In Chinese. */
  name: string
  nameEn: string
  isOpen: boolean
  buildingId: string
  buildingName: string
  floorName: string
  standardCapacity?: number
  maxCapacity?: number
  /** Several addresses, joined by ",". */
  bannerUrls?: string
  equipmentNames?: string
  equipmentNamesEn?: string
  /** HTML */
  spaceUsageRules?: string
  canceledRules?: string
}

export type SpaceQuery = {
  projectId: string
  type?: SpaceType
  standardCapacity?: number
  maxCapacity?: number
}

/** The half hours of a day in which the space is taken: 9.5 starts at 9:30. */
export interface TakenTimes {
  flexibleSpaceId: string
  nodes: number[]
}

/** A space in an order. */
export interface BookedSpace extends SpacePrices {
  id: string
  type?: SpaceType
  nameZh: string
  /** In English. */
  name: string
  building: string
  floor: string
  standardCapacity?: number
  maxCapacity?: number
  bannerUrl?: string
}

/** Times are "YYYY-MM-DD HH:mm:ss" and empty while they are unknown. Amounts are in yuan. */
export interface FlexibleSpaceOrder {
  orderNo: string
  status: OrderStatus
  /** What is happening in the space now. */
  realtimeStatus?: SpaceOrderRealtimeStatus
  orderTime: string
  paymentTime?: string
  cancelledTime?: string
  cancelledType?: CancelledType
  reserveStartTime: string
  reserveEndTime: string
  totalFee?: number
  paidFee?: number
  /** Present if the order was paid with space coupons. */
  couponPaymentInfo?: { couponAmount?: number }
  wxPaymentInfo?: { fee?: number; payStatus?: string; refundFee?: number }
  /** "B": a company has booked the space for its employees. */
  userType?: 'B' | 'C'
  userName?: string
  phoneNumber?: string
  occupierMobile?: string
  isEvaluated: boolean
  hasInvitation?: boolean
  isAppliedInvoice?: boolean
  /** The building whose company issues the invoice. */
  invoiceBuildingId?: string
  projectId?: string
  projectName?: string
  flexibleSpaceType?: SpaceType
  flexibleSpaceName: string
  isContainsVipRoom?: boolean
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
  /** The project of the user's verified office identity in the flagship project. */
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

/** An extra service for a space. */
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
  flexibleSpaceType?: SpaceType
  lbsName: string
  buildingName: string
  floorName: string
  meetingTheme?: string
  meetingDescription?: string
  reserveDescription?: string
  ownerName?: string
  ownerPhoneNumber?: string
  /** The contact person for guests. */
  occupierName?: string
  occupierMobile?: string
  tenantName?: string
  reserveStartTime: string
  reserveEndTime: string
}

export interface SpaceQuestion {
  id: string
  questionnaireConfId: string
  /** 0: one of several answers; 2: free text. */
  fieldType: number
  question: string
  answers: { id: string; answer: string }[]
}

/**
 * A question with the user's answer. The ids and texts of the possible answers are joined by ",", and empty for free
 * text.
 */
export interface AnsweredQuestion {
  questionId: string
  questionValue: string
  fieldType: number
  answerId: string
  answerValue: string
  /** The chosen answer, or the user's text. */
  fillValue: string
}

export type SpaceRating = {
  mobile: string
  orderNo: string
  questionnaireList: (AnsweredQuestion & { questionnaireConfId: string })[]
}

/** A row in the list of all the user's orders. */
export interface BriefOrder {
  type: OrderType
  orderNo: string
  orderTime: string
  /** The number plate of a parking order. */
  itemTitle: string
  reserveStartTime?: string
  reserveEndTime?: string
  brandModel?: string
  totalFee?: number
  status: OrderStatus
  reviewed?: boolean
  /** The number of the order that this one replaces. */
  preOrderNo?: string
}

// --- Records as the service sends them -----------------------------------------------------------------------------

const pricesOf = (space: SpacePrices = {}): SpacePrices => ({
  pricePerHour: amountOf(space.pricePerHour),
  pricePerHalfDay: amountOf(space.pricePerHalfDay),
  pricePerDay: amountOf(space.pricePerDay),
  pricePerHalfDayVip: amountOf(space.pricePerHalfDayVip),
  pricePerDayVip: amountOf(space.pricePerDayVip),
})

type SentSpace = Sent<FlexibleSpace, 'flexibleSpaceId' | 'type'>

const completeSpace = (space: SentSpace): FlexibleSpace => ({
  name: '',
  nameEn: '',
  isOpen: false,
  buildingId: '',
  buildingName: '',
  floorName: '',
  ...space,
  ...pricesOf(space),
})

type SentOrder = Sent<FlexibleSpaceOrder, 'orderNo' | 'status'>

function completeOrder(order: SentOrder): FlexibleSpaceOrder {
  const { flexibleSpaceName = '', itemInfo } = order
  return {
    orderTime: '',
    reserveStartTime: '',
    reserveEndTime: '',
    isEvaluated: false,
    ...order,
    totalFee: amountOf(order.totalFee),
    paidFee: amountOf(order.paidFee),
    flexibleSpaceName,
    itemInfo: {
      id: '',
      nameZh: flexibleSpaceName,
      name: '',
      building: '',
      floor: '',
      ...itemInfo,
      ...pricesOf(itemInfo),
    },
  }
}

type SentInvitation = Sent<MeetingInvitation, 'id' | 'status'>

const completeInvitation = (invitation: SentInvitation): MeetingInvitation => ({
  flexibleSpaceName: '',
  lbsName: '',
  buildingName: '',
  floorName: '',
  reserveStartTime: '',
  reserveEndTime: '',
  ...invitation,
})

// --- Requests ------------------------------------------------------------------------------------------------------

/**
 * The days that can be booked, the earliest first. The service's `code` varies for successful responses, but refusals
 * contain no days.
 */
export async function getWorkdays(): Promise<string[]> {
  const config = { ...PUBLIC, skipCodeCheck: true }
  const url = `${SPACES}/calendar/workdays?type=1`
  const { workdays } = await get.reply<{ workdays?: string[] }>(url, undefined, config)
  if (!workdays) throw new Error()
  return workdays
}

export async function getSpaceList(query: SpaceQuery) {
  return (await get.list<SentSpace>(`${SPACES}/customer/flexible-spaces`, query, PUBLIC)).map(completeSpace)
}

export async function getSpaceDetail(id: string) {
  const url = SPACES + path`/customer/flexible-space/${id}`
  return completeSpace(await get.record<SentSpace>(url, undefined, PUBLIC))
}

/** `date` is "YYYY-MM-DD". */
export async function getSpaceUnReservableNodes(date: string, ids: readonly string[]): Promise<TakenTimes[]> {
  const url = `${SPACES}/flexible-spaces/un-reservable-nodes`
  const query = { date, flexibleSpaceIds: ids.join() }
  const { nodeList } = await get.record<{ nodeList?: Partial<TakenTimes>[] }>(url, query, PUBLIC)
  // Without this list, taken times would look free.
  if (!nodeList) throw new Error()
  return nodeList.map(({ flexibleSpaceId = '', nodes = [] }) => ({
    flexibleSpaceId,
    nodes: halfHours(nodes),
  }))
}

/** Converts to half hours since midnight (18 to 35). Spaces that are booked by the hour return hours (9 to 17). */
function halfHours(nodes: readonly number[]): number[] {
  const isInHalfHours = (nodes[0] ?? 0) >= 18
  return nodes.flatMap((node) => (isInHalfHours ? node / 2 : [node, node + 0.5]))
}

export async function getSpaceOrder(orderNo: string) {
  return completeOrder(await get.record<SentOrder>(SPACES + path`/flexible-space-orders/${orderNo}`))
}

export async function getSpaceOrders(query: SpaceOrderQuery) {
  return mapPage(await get.page<SentOrder>(`${SPACES}/flexible-space-orders`, query), completeOrder)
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
  return completeInvitation(await get.record<SentInvitation>(SPACES + path`/meeting-invitations/${orderNo}`))
}

/** Loads an invitation by the id in a shared link. */
export async function getH5MeetingInvitation(id: string) {
  const url = SPACES + path`/mobile/meeting-invitations/${id}`
  return completeInvitation(await get.record<SentInvitation>(url))
}

/** The code may have no picture before the meeting starts. */
export async function getOrderQrCode(orderNo: string): Promise<{ securedQrCode: string }> {
  const url = SPACES + path`/meeting-invitations/qr-code/${orderNo}/invitation`
  return { securedQrCode: '', ...(await get.optional<{ securedQrCode?: string }>(url)) }
}

/** Directions to the spaces that the user has booked. */
export async function getSpacePasscodeNav(userId: string) {
  const url = SPACES + path`/flexible-space-orders/passcode/navigation?userId=${userId}`
  return (await get.optional<{ spacesNavigation?: string[] }>(url))?.spacesNavigation ?? []
}

/** Until the booking starts, the service refuses with "NO_PERMISSION_FOR_ACCESS" or returns no picture. */
export async function getSpacePasscode(orderNo: string): Promise<{ securedQrCode: string }> {
  const url = '/access-control/v1/access/flexible-space-access'
  return { securedQrCode: '', ...(await post.optional<{ securedQrCode?: string }>(url, { orderNo })) }
}

export async function getQuestionnaireList(projectId: string): Promise<SpaceQuestion[]> {
  const url = SPACES + path`/questionnaire/list?projectId=${projectId}`
  const questions = await get.list<Sent<SpaceQuestion, 'id' | 'fieldType'>>(url)
  return questions.map((question) => ({ questionnaireConfId: '', question: '', answers: [], ...question }))
}

export async function getQuestionnaireRecord(orderNo: string): Promise<AnsweredQuestion[]> {
  const url = SPACES + path`/questionnaire/${orderNo}/records`
  const records = await get.list<Sent<AnsweredQuestion, 'questionId' | 'fieldType'>>(url)
  const empty = { questionValue: '', answerId: '', answerValue: '', fillValue: '' }
  return records.map((record) => ({ ...empty, ...record }))
}

/** The service expects the questions to be numbered. */
export async function saveQuestionnaire({ questionnaireList, ...rating }: SpaceRating) {
  const answers = questionnaireList.map((answer) => ({ ...answer, questionId: Number(answer.questionId) }))
  return post.done(`${SPACES}/questionnaire/submit`, { ...rating, questionnaireList: answers })
}

export async function getOrdersParking(query: {
  status: QueryOrderStatus
  page: number
  size: number
  lbsId: string
}) {
  const url = '/monthly-parking/v1/customer/brief-orders'
  const orders = await get.page<Sent<BriefOrder, 'type' | 'orderNo' | 'status'>>(url, query)
  return mapPage(orders, (order): BriefOrder => ({
    orderTime: '',
    itemTitle: '',
    ...order,
    totalFee: amountOf(order.totalFee),
  }))
}
