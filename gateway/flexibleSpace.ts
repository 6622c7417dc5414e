import { Hono, type Context } from 'hono'
import type {
  AdditionalService,
  BookedSpace,
  FlexibleSpaceOrder,
  MeetingInvitation,
  SpaceBooking,
} from '../src/apis/flexibleSpace'
import type { CustomerUser } from '../src/store/records'
import { codePicture } from './codePicture'
import { takeApplication } from './invoice'
import { openPaymentSession } from './payment'
import { daysAgo, newId, now, people } from './people'
import { refuseUnknown, say } from './reply'
import { resultPage } from './resultPage'
import { signedIn } from './session'
import { buildings, siteOf } from './world'

const BUILDING = buildings[0]!.building

/** What can be booked, all of it in the flagship tower. */
export const spaces: BookedSpace[] = [
  space('space-1', 'HOT_DESK', '灵活工位', 'Hot desk', 1, 1, 25),
  space('space-2', 'BUSINESS_MEETING_ROOM', '听潮会议室', 'Tide Room', 8, 12, 280),
  space('space-3', 'VIP_ROOM', '望江贵宾室', 'Riverview Lounge', 6, 8, 360),
  space('space-4', 'PUBLISHING_HALL', '澜湾发布厅', 'Lanwan Hall', 60, 120, 1500),
]

function space(
  id: string,
  type: BookedSpace['type'],
  nameZh: string,
  name: string,
  standardCapacity: number,
  maxCapacity: number,
  pricePerHour: number,
): BookedSpace {
  return {
    id,
    type,
    nameZh,
    name,
    building: BUILDING.name,
    floor: '18F',
    standardCapacity,
    maxCapacity,
    bannerUrl: '',
    pricePerHour,
    pricePerHalfDay: pricePerHour * 3,
    pricePerDay: pricePerHour * 5,
    pricePerHalfDayVip: pricePerHour * 4,
    pricePerDayVip: pricePerHour * 7,
  }
}

interface Order extends FlexibleSpaceOrder {
  userId: string
}

const resident = people[0]!.user
const today = daysAgo(0).slice(0, 10)

/** Newest first. The company has booked the last one for its employee. */
const orders: Order[] = [
  sample('space-order-3', spaces[2]!, 720),
  paid(sample('space-order-2', spaces[1]!, 1400)),
  { ...paid(sample('space-order-1', spaces[0]!, 0)), userType: 'B', hasInvitation: true },
]

function sample(orderNo: string, booked: BookedSpace, fee: number): Order {
  return { ...newOrder(resident, booked, `${today} 09:00`, `${today} 18:00`, fee), orderNo }
}

function newOrder(
  user: CustomerUser,
  itemInfo: BookedSpace,
  start: string,
  end: string,
  totalFee: number,
): Order {
  return {
    orderNo: newId(),
    userId: user.id,
    status: 'TO_BE_PAID',
    orderTime: now(),
    reserveStartTime: `${start}:00`,
    reserveEndTime: `${end}:00`,
    totalFee,
    paidFee: 0,
    userType: 'C',
    userName: user.realName,
    phoneNumber: user.phoneNumber,
    occupierMobile: user.phoneNumber,
    isEvaluated: false,
    hasInvitation: false,
    isAppliedInvoice: false,
    invoiceBuildingId: BUILDING.id,
    projectId: BUILDING.projectId,
    projectName: siteOf(BUILDING.lbsId).project.name,
    flexibleSpaceType: itemInfo.type,
    flexibleSpaceName: itemInfo.nameZh,
    isContainsVipRoom: false,
    itemInfo,
  }
}

function paid(order: Order): Order {
  const { totalFee } = order
  const wxPaymentInfo = totalFee ? { fee: totalFee, payStatus: 'PAID', refundFee: 0 } : undefined
  return Object.assign(order, { status: 'PAID', paymentTime: now(), paidFee: totalFee, wxPaymentInfo })
}

/** Time passes: what was paid is used, and then it is over. */
function asOfNow(order: Order): Order {
  if (order.status === 'PAID' && order.reserveStartTime <= now()) order.status = 'IN_USE'
  if (order.status === 'IN_USE' && order.reserveEndTime <= now()) order.status = 'COMPLETED'
  order.realtimeStatus = order.status === 'IN_USE' ? 'IN_USE' : undefined
  return order
}

/** What was paid for stays listed as paid while it is in use. */
function listedAs({ status }: Order): Order['status'] {
  return status === 'IN_USE' ? 'PAID' : status
}

export function findSpaceOrder(orderNo: string | undefined): FlexibleSpaceOrder | undefined {
  const order = orders.find((known) => known.orderNo === orderNo)
  return order && asOfNow(order)
}

function invitationTo(order: FlexibleSpaceOrder): MeetingInvitation {
  return {
    id: order.orderNo,
    status: order.status === 'CANCELLED' ? 'CANCELLED' : 'EFFECTIVE',
    flexibleSpaceName: order.flexibleSpaceName,
    flexibleSpaceType: order.flexibleSpaceType,
    lbsName: siteOf(BUILDING.lbsId).lbs.name,
    buildingName: BUILDING.name,
    floorName: order.itemInfo.floor,
    meetingTheme: '季度产品交流会',
    meetingDescription: '请提前十分钟到场。',
    reserveDescription: '',
    ownerName: order.userName,
    ownerPhoneNumber: order.phoneNumber,
    occupierName: order.userName,
    occupierMobile: order.phoneNumber,
    tenantName: '远帆科技',
    reserveStartTime: order.reserveStartTime,
    reserveEndTime: order.reserveEndTime,
  }
}

function invitation(context: Context, orderNo: string) {
  const order = findSpaceOrder(orderNo)
  return order ? context.json<MeetingInvitation>(invitationTo(order)) : refuseUnknown(context)
}

export const flexibleSpace = new Hono()
  .get('/v1/flexible-space-orders', signedIn, (context) => {
    const { isToday, orderStatus } = context.req.query()
    const date = now().slice(0, 10)
    const chosen = orders
      .map(asOfNow)
      .filter(
        (order) =>
          order.userId === context.var.user.id &&
          (isToday !== 'true' || order.reserveStartTime.startsWith(date)) &&
          (!orderStatus || listedAs(order) === orderStatus),
      )
    return context.json(resultPage<FlexibleSpaceOrder>(context, chosen))
  })
  .post('/v1/flexible-space-orders', signedIn, async (context) => {
    const booking = await context.req.json<SpaceBooking>()
    const booked = spaces.find(({ id }) => id === booking.flexibleSpaceId)
    if (!booked) return refuseUnknown(context)
    const { reserveStartDateTime, reserveEndDateTime, price, isContainsVipRoom } = booking
    const order = newOrder(context.var.user, booked, reserveStartDateTime, reserveEndDateTime, price)
    order.isContainsVipRoom = isContainsVipRoom
    orders.unshift(price === 0 ? paid(order) : order)
    return context.json<FlexibleSpaceOrder>(order)
  })
  .get('/v1/flexible-space-orders/additional-services/:spaceType', signedIn, (context) =>
    context.json<AdditionalService[]>([
      { type: 'TEA', name: say(context, { zh: '茶水', en: 'Tea' }) },
      { type: 'LOCKER', name: say(context, { zh: '储物柜', en: 'Locker' }) },
    ]),
  )
  .get('/v1/flexible-space-orders/passcode/navigation', signedIn, (context) =>
    context.json({
      spacesNavigation: [
        say(context, { zh: '乘高区电梯至 18F，出梯右转', en: 'High-zone lift to 18F, then right' }),
      ],
    }),
  )
  .get('/v1/flexible-space-orders/:orderNo', signedIn, (context) => {
    const order = findSpaceOrder(context.req.param('orderNo'))
    return order ? context.json<FlexibleSpaceOrder>(order) : refuseUnknown(context)
  })
  .post('/v1/flexible-space-orders/:orderNo/payment-session', signedIn, (context) => {
    const order = orders.find(({ orderNo }) => orderNo === context.req.param('orderNo'))
    if (order?.status !== 'TO_BE_PAID') return refuseUnknown(context)
    return context.json({ paymentSessionId: openPaymentSession(() => void paid(order)) })
  })
  .put('/v1/flexible-space-orders/:orderNo/cancel', signedIn, (context) => {
    const order = findSpaceOrder(context.req.param('orderNo'))
    // The app looks at nothing but the status here.
    if (order?.status !== 'PAID' && order?.status !== 'TO_BE_PAID') return context.text('', 409)
    Object.assign(order, {
      status: 'CANCELLED',
      cancelledTime: now(),
      cancelledType: 'USER_CANCELLED',
    })
    if (order.wxPaymentInfo) {
      Object.assign(order.wxPaymentInfo, { payStatus: 'REFUND_PENDING', refundFee: order.paidFee })
    }
    return context.body(null, 204)
  })
  .post('/v1/flexible-space-orders/:orderNo/call-concierge', signedIn, (context) => context.body(null, 204))
  .post('/v1/tev-order/invoice/upload', signedIn, (context) =>
    takeApplication(context, (orderNo) => {
      const order = findSpaceOrder(orderNo)
      if (order) order.isAppliedInvoice = true
      return order?.paidFee
    }),
  )

  .get('/v1/meeting-invitations/qr-code/:orderNo/invitation', signedIn, (context) =>
    context.json({ securedQrCode: codePicture(`${context.req.param('orderNo')}/${now()}`) }),
  )
  .get('/v1/meeting-invitations/:orderNo', signedIn, (context) =>
    invitation(context, context.req.param('orderNo')),
  )
  .get('/v1/mobile/meeting-invitations/:id', signedIn, (context) =>
    invitation(context, context.req.param('id')),
  )
