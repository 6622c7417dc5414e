import { Hono, type Context } from 'hono'
import type {
  AdditionalService,
  AnsweredQuestion,
  FlexibleSpace,
  FlexibleSpaceOrder,
  MeetingInvitation,
  SpaceBooking,
  SpaceRating,
  TakenTimes,
} from '../../src/apis/flexibleSpace'
import type { CustomerUser } from '../../src/store/records'
import { Choice } from '../operator/choices'
import { found, ok, refuse, refuseUnknown, say } from '../reply'
import { resultPage } from '../resultPage'
import { signedIn, type SignedIn } from '../session'
import { identities, isInForce, people, userWith } from '../world/people'
import { buildings, siteOf, tenants } from '../world/sites'
import {
  asSent,
  CANCELLING_RULES,
  hourOf,
  priceOf,
  USAGE_RULES,
  spaces,
  spaceTime,
  takenTimes,
  workdays,
  type Period,
} from '../world/spaces'
import { daysAgo, newId, now } from '../world/stamps'
import { issueCode } from './gate'
import { takeApplication } from './invoice'
import { closePaymentSession, openPaymentSession } from './payment'

const TOWER = buildings[0]!.building

interface Order extends FlexibleSpaceOrder {
  totalFee: number
  paidFee: number
  userId: string
  /** An order that isn't paid by then is cancelled. A timestamp in milliseconds. */
  heldUntil: number
  paymentSession?: string
  answers?: AnsweredQuestion[]
}

const QUARTER_OF_AN_HOUR = 900_000

new Choice('Unpaid bookings', ['are held for 15 minutes', 'have run out'], (option) => {
  if (option === 'have run out') orders.forEach((order) => (order.heldUntil = 0))
})

const resident = people[0]!.user
/** A user with homes in other projects than the one with the spaces. */
const commuter = userWith('13800000011')
const day = (ahead: number) => daysAgo(-ahead).slice(0, 10)

/** Newest first. Two of them were booked by the company for its employee. */
const orders: Order[] = [
  sample('space-order-3', 'space-3', workdays()[1]!, 14, 16),
  paid(sample('space-order-2', 'space-2', day(0), 9, 18), daysAgo(4)),
  ofCompany(sample('space-order-1', 'space-10', day(0), 9, 18)),
  ofCompany(sample('space-order-4', 'space-10', workdays()[1]!, 9, 18)),
  paid(sample('space-order-0', 'space-1', day(-3), 14, 18), daysAgo(4)),
  sample('space-order-12', 'space-1', workdays()[2]!, 9, 11, commuter),
  paid(sample('space-order-11', 'space-1', day(-2), 9, 11, commuter), daysAgo(4)),
]

function sample(
  orderNo: string,
  spaceId: string,
  date: string,
  start: number,
  end: number,
  user = resident,
): Order {
  const booked = spaces.find(({ flexibleSpaceId }) => flexibleSpaceId === spaceId)!
  const order = newOrder(user, booked, `${date} ${clockTime(start)}`, `${date} ${clockTime(end)}`)
  return { ...order, orderNo, orderTime: daysAgo(4), heldUntil: Infinity }
}

function ofCompany(order: Order): Order {
  return Object.assign(paid(order, daysAgo(4)), { userType: 'B', hasInvitation: true })
}

function clockTime(hour: number): string {
  return `${String(Math.floor(hour)).padStart(2, '0')}:${hour % 1 ? '30' : '00'}`
}

/** Times are "YYYY-MM-DD HH:mm". */
function newOrder(user: CustomerUser, booked: FlexibleSpace, start: string, end: string): Order {
  const { flexibleSpaceId, type, name, nameEn, buildingName, floorName, bannerUrls, ...rest } = booked
  return {
    orderNo: newId(),
    userId: user.id,
    heldUntil: Date.now() + QUARTER_OF_AN_HOUR,
    status: 'TO_BE_PAID',
    orderTime: now(),
    reserveStartTime: `${start}:00`,
    reserveEndTime: `${end}:00`,
    totalFee: priceOf(booked, hourOf(start), hourOf(end)),
    paidFee: 0,
    userType: 'C',
    userName: user.realName,
    phoneNumber: user.phoneNumber,
    occupierMobile: user.phoneNumber,
    isEvaluated: false,
    hasInvitation: false,
    isAppliedInvoice: false,
    invoiceBuildingId: TOWER.id,
    projectId: TOWER.projectId,
    projectName: siteOf(TOWER.lbsId).project.name,
    flexibleSpaceType: type,
    flexibleSpaceName: name,
    isContainsVipRoom: false,
    itemInfo: {
      ...rest,
      id: flexibleSpaceId,
      type,
      nameZh: name,
      name: nameEn,
      building: buildingName,
      floor: floorName,
      standardCapacity: rest.standardCapacity ?? 1,
      bannerUrl: bannerUrls?.split(',')[0],
    },
  }
}

function paid(order: Order, paymentTime = now()): Order {
  const { totalFee } = order
  const wxPaymentInfo = totalFee ? { fee: totalFee, payStatus: 'PAID', refundFee: 0 } : undefined
  return Object.assign(order, { status: 'PAID', paymentTime, paidFee: totalFee, wxPaymentInfo })
}

const HALF_AN_HOUR = 0.5

/** Updates the status of an order to the present time. */
function asOfNow(order: Order): Order {
  const time = spaceTime()
  if (order.status === 'TO_BE_PAID' && order.heldUntil <= Date.now()) cancel(order, 'TIMEOUT_CANCELLED')
  if (order.status === 'PAID' && order.reserveStartTime <= time) order.status = 'IN_USE'
  if (order.status === 'IN_USE' && order.reserveEndTime <= time) order.status = 'COMPLETED'
  const isSoon =
    order.status === 'PAID' &&
    order.reserveStartTime.startsWith(time.slice(0, 10)) &&
    hourOf(order.reserveStartTime) - hourOf(time) <= HALF_AN_HOUR
  order.realtimeStatus = order.status === 'IN_USE' ? 'IN_USE' : isSoon ? 'IN_PREPARATION' : undefined
  return order
}

function cancel(order: Order, cancelledType: Order['cancelledType']): void {
  if (order.paymentSession) closePaymentSession(order.paymentSession)
  Object.assign(order, { status: 'CANCELLED', cancelledTime: now(), cancelledType })
}

/** Refunds the whole amount until a day before the start, and half of it afterwards. */
function refund(order: Order): void {
  const isEarly = order.reserveStartTime > `${day(1)} ${spaceTime().slice(11)}`
  const refundFee = isEarly ? order.paidFee : order.paidFee / 2
  if (order.wxPaymentInfo) Object.assign(order.wxPaymentInfo, { payStatus: 'REFUND_PENDING', refundFee })
}

/** The list shows orders in use as paid. */
function listedAs({ status }: Order): Order['status'] {
  return status === 'IN_USE' ? 'PAID' : status
}

function orderOf(orderNo: string | undefined, user?: CustomerUser): Order | undefined {
  const order = orders.find((known) => known.orderNo === orderNo && (!user || known.userId === user.id))
  return order && asOfNow(order)
}

export const findSpaceOrder = (orderNo: string, user: CustomerUser): FlexibleSpaceOrder | undefined =>
  orderOf(orderNo, user)

/** Returns the times of a day at which a space was booked in the app. */
function bookedTimes(spaceId: string, date: string): Period[] {
  return orders
    .map(asOfNow)
    .filter(
      ({ itemInfo, status, reserveStartTime }) =>
        itemInfo.id === spaceId && status !== 'CANCELLED' && reserveStartTime.startsWith(date),
    )
    .map(({ reserveStartTime, reserveEndTime }) => ({
      start: hourOf(reserveStartTime),
      end: hourOf(reserveEndTime),
    }))
}

const timesTaken = (space: FlexibleSpace, date: string) =>
  takenTimes(space, date, bookedTimes(space.flexibleSpaceId, date))

// --- For the operator ---------------------------------------------------------------------------------------

const MOVES = { begin: 'IN_USE', end: 'COMPLETED' } as const

/** Bookings that the operator can start or end early. */
export const openSpaceOrders = () =>
  orders
    .map(asOfNow)
    .filter(({ status }) => status === 'PAID' || status === 'IN_USE')
    .map(({ orderNo, flexibleSpaceName, reserveStartTime, userName, status }) => ({
      id: orderNo,
      title: `${flexibleSpaceName}, ${reserveStartTime.slice(0, 16)}, ${userName}`,
      answers: status === 'PAID' ? ['begin', 'end'] : ['end'],
    }))

export function moveSpaceOrder(orderNo: string, move: string): boolean {
  const order = orderOf(orderNo)
  if (!order || !Object.hasOwn(MOVES, move)) return false
  order.status = MOVES[move as keyof typeof MOVES]
  return true
}

// --- Booking ------------------------------------------------------------------------------------------------

const TAKEN = {
  zh: '该时段已被预约，请选择其他时段',
  en: 'This time is already taken. Please choose another',
}
const NEW_PRICE = {
  zh: '价格已更新，请重新选择时段',
  en: 'The price has changed. Please choose the time again',
}
const NO_TENANT = { zh: '仅写字楼认证用户可预约', en: 'Only verified office tower members can book' }

async function book(context: SignedIn) {
  const { user } = context.var
  const booking = await context.req.json<SpaceBooking>()
  const { reserveDate, reserveStartDateTime, reserveEndDateTime } = booking
  const booked = spaces.find(({ flexibleSpaceId }) => flexibleSpaceId === booking.flexibleSpaceId)
  const isThere = booking.projectId === TOWER.projectId && booking.lbsId === TOWER.lbsId
  if (!isThere || !booked?.isOpen || booked.type !== 'HOT_DESK') return refuseUnknown(context)
  const isTenant = identities.some(
    (identity) =>
      identity.userId === user.id && identity.companyNumber === booking.tenantId && isInForce(identity),
  )
  if (!isTenant) return refuse(context, 'NO_PERMISSION', NO_TENANT)

  const [start, end] = [hourOf(reserveStartDateTime), hourOf(reserveEndDateTime)]
  const isThatDay = [reserveStartDateTime, reserveEndDateTime].every((time) => time.startsWith(reserveDate))
  const isOpen = workdays().includes(reserveDate) && isThatDay && start >= 9 && end <= 18 && start < end
  const isTaken = timesTaken(booked, reserveDate).some((hour) => hour < end && hour + 1 > start)
  if (!isOpen || isTaken) return refuse(context, 'SPACE_NOT_AVAILABLE', TAKEN)

  const order = newOrder(user, booked, reserveStartDateTime, reserveEndDateTime)
  if (order.totalFee !== booking.price) return refuse(context, 'PRICE_CHANGED', NEW_PRICE)
  orders.unshift(order.totalFee === 0 ? paid(order) : order)
  return context.json<FlexibleSpaceOrder>(order)
}

// --- Rating -------------------------------------------------------------------------------------------------

/** Their ids are numbers. */
function questions(context: Context) {
  const choice = (id: number, zh: string, en: string, answers: [zh: string, en: string][]) => ({
    id,
    questionnaireConfId: `conf-${id}`,
    fieldType: 0,
    question: say(context, { zh, en }),
    answers: answers.map(([zhAnswer, enAnswer], index) => ({
      id: id * 10 + index,
      answer: say(context, { zh: zhAnswer, en: enAnswer }),
    })),
  })
  return [
    choice(1, '您对本次使用的空间满意吗？', 'Were you satisfied with the space?', [
      ['满意', 'Yes'],
      ['不满意', 'No'],
    ]),
    choice(2, '空间的整洁程度如何？', 'How clean was the space?', [
      ['非常整洁', 'Very clean'],
      ['比较整洁', 'Clean'],
      ['一般', 'Fair'],
      ['需要改进', 'Could be better'],
    ]),
    {
      id: 3,
      questionnaireConfId: 'conf-3',
      fieldType: 2,
      question: say(context, { zh: '您还有什么建议？', en: 'Anything else you would like to tell us?' }),
      answers: [],
    },
  ]
}

// --- Meetings -----------------------------------------------------------------------------------------------

function invitationTo(order: FlexibleSpaceOrder): MeetingInvitation {
  return {
    id: order.orderNo,
    status: order.status === 'CANCELLED' ? 'CANCELLED' : 'EFFECTIVE',
    flexibleSpaceName: order.flexibleSpaceName,
    flexibleSpaceType: order.flexibleSpaceType,
    lbsName: siteOf(TOWER.lbsId).lbs.name,
    buildingName: TOWER.name,
    floorName: order.itemInfo.floor,
    meetingTheme: '季度产品交流会',
    meetingDescription: '请提前十分钟到场。',
    reserveDescription: '',
    ownerName: order.userName,
    ownerPhoneNumber: order.phoneNumber,
    occupierName: order.userName,
    occupierMobile: order.phoneNumber,
    tenantName: tenants[0]!.tenant.brandName,
    reserveStartTime: order.reserveStartTime,
    reserveEndTime: order.reserveEndTime,
  }
}

function invitation(context: Context, orderNo: string) {
  const order = orderOf(orderNo)
  return order ? context.json<MeetingInvitation>(invitationTo(order)) : refuseUnknown(context)
}

export const flexibleSpace = new Hono()
  .get('/v1/calendar/workdays', (context) => context.json({ workdays: workdays() }))
  .get('/v1/customer/flexible-spaces', (context) => {
    const { projectId, type, standardCapacity = '0', maxCapacity = 'Infinity' } = context.req.query()
    const isFor = ({ standardCapacity: guests }: FlexibleSpace) =>
      guests! >= Number(standardCapacity) && guests! <= Number(maxCapacity)
    const chosen = spaces.filter((space) => (!type || space.type === type) && isFor(space))
    return context.json<FlexibleSpace[]>(projectId === TOWER.projectId ? chosen : [])
  })
  .get('/v1/customer/flexible-space/:id', (context) => {
    const space = spaces.find(({ flexibleSpaceId }) => flexibleSpaceId === context.req.param('id'))
    if (!space) return refuseUnknown(context)
    return context.json<FlexibleSpace>({
      ...space,
      spaceUsageRules: say(context, USAGE_RULES),
      canceledRules: say(context, CANCELLING_RULES),
    })
  })
  .get('/v1/flexible-spaces/un-reservable-nodes', (context) => {
    const { date = '', flexibleSpaceIds = '' } = context.req.query()
    const ids = flexibleSpaceIds.split(',')
    const nodeList: TakenTimes[] = spaces
      .filter(({ flexibleSpaceId }) => ids.includes(flexibleSpaceId))
      .map((space) => ({
        flexibleSpaceId: space.flexibleSpaceId,
        nodes: asSent(space, timesTaken(space, date)),
      }))
    return context.json({ nodeList })
  })

  .get('/v1/flexible-space-orders', signedIn, (context) => {
    const { isToday, orderStatus } = context.req.query()
    const chosen = orders
      .map(asOfNow)
      .filter(
        (order) =>
          order.userId === context.var.user.id &&
          (isToday !== 'true' || order.reserveStartTime.startsWith(day(0))) &&
          (!orderStatus || listedAs(order) === orderStatus),
      )
    return context.json(resultPage<FlexibleSpaceOrder>(context, chosen))
  })
  .post('/v1/flexible-space-orders', signedIn, book)
  .get('/v1/flexible-space-orders/additional-services/:spaceType', signedIn, (context) =>
    context.json<AdditionalService[]>([
      { type: 'TEA', name: say(context, { zh: '茶水', en: 'Tea' }) },
      { type: 'LOCKER', name: say(context, { zh: '储物柜', en: 'Locker' }) },
    ]),
  )
  .get('/v1/flexible-space-orders/passcode/navigation', signedIn, (context) =>
    context.json({
      spacesNavigation: [
        say(context, { zh: '乘高区电梯至 18F，出梯右转', en: 'High-zone elevator to 18F, then turn right' }),
      ],
    }),
  )
  .get('/v1/flexible-space-orders/:orderNo', signedIn, (context) => {
    const order = orderOf(context.req.param('orderNo'), context.var.user)
    return order ? context.json<FlexibleSpaceOrder>(order) : refuseUnknown(context)
  })
  .post('/v1/flexible-space-orders/:orderNo/payment-session', signedIn, (context) => {
    const order = orderOf(context.req.param('orderNo'), context.var.user)
    if (order?.status !== 'TO_BE_PAID') return refuseUnknown(context)
    order.paymentSession = openPaymentSession(order.orderNo, () => void paid(order))
    return context.json({ paymentSessionId: order.paymentSession })
  })
  .put('/v1/flexible-space-orders/:orderNo/cancel', signedIn, (context) => {
    const order = orderOf(context.req.param('orderNo'), context.var.user)
    if (order?.status !== 'PAID' && order?.status !== 'TO_BE_PAID') {
      return refuse(context, 'CANNOT_CANCEL', {
        zh: '使用时间已开始，无法取消',
        en: 'A booking that has begun can’t be cancelled',
      })
    }
    cancel(order, 'USER_CANCELLED')
    refund(order)
    return context.body(null, 204)
  })
  .post('/v1/flexible-space-orders/:orderNo/call-concierge', signedIn, (context) => {
    const order = orderOf(context.req.param('orderNo'), context.var.user)
    return order?.realtimeStatus
      ? context.body(null, 204)
      : refuse(context, 'NOT_IN_USE', {
          zh: '请在使用空间时呼叫礼宾',
          en: 'Please call the concierge while you use the space',
        })
  })
  .post('/v1/tev-order/invoice/upload', signedIn, (context) =>
    takeApplication(context, (orderNo) => {
      const order = orderOf(orderNo, context.var.user)
      if (order) order.isAppliedInvoice = true
      return order?.paidFee
    }),
  )

  .get('/v1/questionnaire/list', signedIn, (context) =>
    context.json(context.req.query('projectId') === TOWER.projectId ? questions(context) : []),
  )
  .post('/v1/questionnaire/submit', signedIn, async (context) => {
    const { orderNo, questionnaireList } = await context.req.json<SpaceRating>()
    const order = orderOf(orderNo, context.var.user)
    if (order?.status !== 'COMPLETED' || order.isEvaluated) return refuseUnknown(context)
    Object.assign(order, { isEvaluated: true, answers: questionnaireList })
    return ok(context, null)
  })
  .get('/v1/questionnaire/:orderNo/records', signedIn, (context) =>
    found(context, orderOf(context.req.param('orderNo'), context.var.user)?.answers),
  )

  // All guests of a meeting use the same code.
  .get('/v1/meeting-invitations/qr-code/:orderNo/invitation', signedIn, (context) => {
    const order = orderOf(context.req.param('orderNo'))
    if (order?.status === 'IN_USE') return context.json(issueCode(order.flexibleSpaceName))
    // On the day of the booking there is already a code, but no picture yet.
    if (order?.status === 'PAID' && order.reserveStartTime.startsWith(now().slice(0, 10))) {
      return context.json({ codeBase64: order.orderNo })
    }
    return order?.status === 'PAID'
      ? refuse(context, 'TRAVEL_NOT_STARTED', { zh: '未到约定时间', en: 'The meeting has not begun yet' })
      : refuse(context, 'TRAVEL_PERMISSION_INVALID', { zh: '邀请已失效', en: 'This invitation has expired' })
  })
  .get('/v1/meeting-invitations/:orderNo', signedIn, (context) =>
    invitation(context, context.req.param('orderNo')),
  )
  .get('/v1/mobile/meeting-invitations/:id', signedIn, (context) =>
    invitation(context, context.req.param('id')),
  )
