import { randomUUID } from 'node:crypto'
import { Hono, type Context } from 'hono'
import type { BriefOrder } from '../src/apis/flexibleSpace'
import type {
  MonthParkingCard,
  MonthParkingOrder,
  MonthParkingOrderRequest,
  ParkingApproval,
  ParkingRecord,
  ParkingScene,
  ParkingSpotQuota,
  UploadedPhoto,
} from '../src/apis/monthlyParking'
import { FLAGSHIP_SITES } from '../src/environment/settings'
import type { CustomerUser } from '../src/store/records'
import { takeApplication } from './invoice'
import { openPaymentSession } from './payment'
import { daysAgo, newId, now, people, personOf } from './people'
import { refuse, refuseUnknown } from './reply'
import { resultPage } from './resultPage'
import { signedIn } from './session'
import { siteOf, tenants } from './world'

const MONTHLY_FEE = 800

interface Order extends MonthParkingOrder {
  userId: string
  lbsId: string
  cardNo: string
  preOrderNo?: string
  oldOrderNo?: string
}

type Status = Order['status']

const UNDER_WAY: Status[] = ['PENDING', 'TO_BE_CONFIRMED', 'TO_BE_PAID']
const IN_FORCE: Status[] = ['PAID', 'COMPLETED']

/** The statuses behind the tabs of the lists. */
const LISTED: Record<string, Status[]> = {
  PENDING: ['PENDING'],
  TO_BE_CONFIRMED: ['TO_BE_CONFIRMED', 'TO_BE_PAID'],
  PAID: IN_FORCE,
  INVALID: ['CANCELLED'],
}
const LISTED_OWN: Record<string, Status[]> = {
  PENDING: UNDER_WAY,
  COMPLETED: IN_FORCE,
  CANCELLED: ['CANCELLED'],
}

const resident = people[0]!.user

const application: MonthParkingOrderRequest = {
  plateNo: '沪A12345',
  brandModel: '大众 朗逸',
  color: '白色',
  cardOwnerName: resident.realName,
  cardOwnerPhoneNumber: resident.phoneNumber,
  cardOwnerPhoneAreaCode: '+86',
  startTime: `${daysAgo(20).slice(0, 10)} 00:00:00`,
  endTime: `${daysAgo(-10).slice(0, 10)} 23:59:59`,
  applyType: 'OFFICE',
  projectId: siteOf(FLAGSHIP_SITES.dev.office).project.id,
  tenantId: 't-501',
  invoiceBuildingId: 'b-107',
  lbsId: FLAGSHIP_SITES.dev.office,
  lbsName: siteOf(FLAGSHIP_SITES.dev.office).lbs.name,
  version: 0,
  isRenew: false,
}

/** Newest first: what colleagues have applied for, and the resident's own card. */
const orders: Order[] = [
  sample('parking-3', '陈一鸣', '沪B66Z88'),
  sample('parking-2', '苏晚', '沪C20N17'),
  sample('parking-1', resident.realName, application.plateNo, resident.id),
]
Object.assign(orders[2]!, { monthParkingType: 'FIXED', monthParkingPaymentType: 'ONLINE' })
advance(orders[2]!, 'COMPLETED')

function sample(orderNo: string, cardOwnerName: string, plateNo: string, id = ''): Order {
  const applicant = { ...resident, id, realName: cardOwnerName }
  return { ...newOrder({ ...application, cardOwnerName, plateNo }, applicant), orderNo }
}

function newOrder(request: MonthParkingOrderRequest, user: CustomerUser, photosAt = ''): Order {
  const { lbsId, tenantId, version, isRenew, cardNo = newId(), preOrderNo, oldOrderNo } = request
  const { tenant, buildings, floors, rooms } = tenants.find((known) => known.tenant.id === tenantId) ?? {}
  const { vehicleUserLicense = [], vehicleUserOtherInfo = [] } = request
  const filed = ({ fileID, fileName }: UploadedPhoto) => ({ fileName, fileUrl: photosAt + fileID })
  const orderTime = now()
  return {
    orderNo: newId(),
    userId: user.id,
    lbsId,
    cardNo,
    preOrderNo,
    oldOrderNo,
    status: 'PENDING',
    sceneType: version > 0 ? 'CHANGE' : isRenew ? 'RENEWAL' : 'NEW',
    orderTime,
    version: version || undefined,
    isRenew,
    applyType: request.applyType,
    applicantName: user.realName,
    userName: request.cardOwnerName,
    phoneNumber: request.cardOwnerPhoneNumber,
    cardOwnerPhoneAreaCode: request.cardOwnerPhoneAreaCode,
    plateNo: request.plateNo,
    brandModel: request.brandModel,
    color: request.color,
    projectId: request.projectId,
    projectName: siteOf(lbsId).project.name,
    tenantId,
    tenantName: tenant?.brandName ?? '',
    buildingName: buildings?.[0]?.name ?? '',
    floorName: floors?.[0]?.name ?? '',
    roomName: rooms?.[0]?.roomNo ?? '',
    area: '',
    totalFee: MONTHLY_FEE,
    startTime: request.startTime,
    endTime: request.endTime,
    invoiceBuildingId: request.invoiceBuildingId,
    vehicleUserLicense: vehicleUserLicense.map(filed),
    vehicleUserOtherInfo: vehicleUserOtherInfo.map(filed),
    orderStatusChangeRecords: [{ status: 'PENDING', updateTime: orderTime, changeComment: '' }],
  }
}

function advance(
  order: Order,
  status: Status,
  change: Partial<Order['orderStatusChangeRecords'][number]> = {},
): void {
  order.status = status
  order.orderStatusChangeRecords.unshift({ status, updateTime: now(), changeComment: '', ...change })
}

/** A card is its latest order that came into force. */
function cardsOf(user: CustomerUser, lbsId?: string): MonthParkingCard[] {
  const own = orders.filter((order) => order.userId === user.id && order.lbsId === lbsId)
  const valid = own.filter(({ status }) => IN_FORCE.includes(status))
  const latest = valid.filter((order) => valid.find(({ cardNo }) => cardNo === order.cardNo) === order)
  return latest.map((order) => {
    const next = own.find(({ cardNo, status }) => cardNo === order.cardNo && UNDER_WAY.includes(status))
    return {
      ...order,
      status: order.startTime > now() ? 'VALID_SOON' : order.endTime < now() ? 'EXPIRED' : 'VALID',
      monthParkingTimes: valid
        .filter(({ cardNo }) => cardNo === order.cardNo)
        .map((period) => ({
          startTime: period.startTime,
          endTime: period.endTime,
          isRecent: period === order,
        })),
      isRenew: next?.sceneType === 'RENEWAL',
      isChanging: next?.sceneType === 'CHANGE',
    }
  })
}

function orderOf(context: Context): Order | undefined {
  return orders.find(({ orderNo }) => orderNo === context.req.param('orderNo'))
}

const photos = new Map<string, ArrayBuffer>()
const rememberedPlates = new Map<CustomerUser, string[]>()

export const monthlyParking = new Hono()
  .post('/v1/month-parking-orders', signedIn, async (context) => {
    const request = await context.req.json<MonthParkingOrderRequest>()
    const sameCar = orders.filter(({ plateNo }) => plateNo === request.plateNo)
    if (sameCar.some(({ status }) => UNDER_WAY.includes(status))) {
      return refuse(context, 'EXIST_PROGRESSING_MONTH_CARD', {
        zh: '该车辆的申请仍在审批中',
        en: 'An application for this car is still under review',
      })
    }
    if (sameCar.some(({ status, cardNo }) => IN_FORCE.includes(status) && cardNo !== request.cardNo)) {
      return refuse(context, 'EXIST_EFFECTIVE_MONTH_CARD', {
        zh: '该车辆已绑定有效月泊卡',
        en: 'This car already has a valid card',
      })
    }
    const order = newOrder(request, context.var.user, new URL('oss/photos/', context.req.url).href)
    orders.unshift(order)
    return context.json<MonthParkingOrder>(order)
  })
  .get('/v1/month-parking-orders/audit-list', signedIn, (context) => {
    const { status = '', projectId } = context.req.query()
    const chosen = orders.filter(
      (order) => order.projectId === projectId && LISTED[status]?.includes(order.status),
    )
    return context.json(resultPage<MonthParkingOrder>(context, chosen))
  })
  .get('/v1/month-parking-orders/:orderNo', signedIn, (context) => {
    const order = orderOf(context)
    return order ? context.json<MonthParkingOrder>(order) : refuseUnknown(context)
  })
  .put('/v1/month-parking-orders/:orderNo/user-cancel', signedIn, (context) => {
    const order = orderOf(context)
    if (!order || !UNDER_WAY.includes(order.status)) return refuseUnknown(context)
    advance(order, 'CANCELLED', { changeType: 'USER_CANCELLED' })
    return context.body(null, 204)
  })
  .put('/v1/month-parking-orders/:orderNo/approve', signedIn, async (context) => {
    const order = orderOf(context)
    if (order?.status !== 'PENDING') return refuseUnknown(context)
    const { approve, ...types } = await context.req.json<ParkingApproval>()
    Object.assign(order, types)
    // A change costs nothing. What a company pays, it pays at the counter.
    if (approve) advance(order, 'COMPLETED')
    else advance(order, types.monthParkingPaymentType === 'ONLINE' ? 'TO_BE_PAID' : 'TO_BE_CONFIRMED')
    return context.json({ orderNo: order.orderNo })
  })
  .put('/v1/month-parking-orders/:orderNo/cancel', signedIn, async (context) => {
    const order = orderOf(context)
    if (order?.status !== 'PENDING') return refuseUnknown(context)
    const { cancelledReason } = await context.req.json<{
      cancelledReason: string
      sceneType?: ParkingScene
    }>()
    advance(order, 'CANCELLED', { changeType: 'AUTHORIZER_CANCELLED', changeComment: cancelledReason })
    return context.json({ orderNo: order.orderNo })
  })
  .post('/v1/month-parking-orders/:orderNo/payment-session', signedIn, (context) => {
    const order = orderOf(context)
    if (order?.status !== 'TO_BE_PAID') return refuseUnknown(context)
    return context.json({ paymentSessionId: openPaymentSession(() => advance(order, 'PAID')) })
  })
  .post('/v1/tev-order/invoice/upload', signedIn, (context) =>
    takeApplication(context, (orderNo) => orders.find((order) => order.orderNo === orderNo)?.totalFee),
  )

  .get('/v1/customer/month-parking-cards', signedIn, (context) =>
    context.json<{ cards: MonthParkingCard[] }>({
      cards: cardsOf(context.var.user, context.req.query('lbsId')),
    }),
  )
  .get('/v1/customer/brief-orders', signedIn, (context) => {
    const { status = '', lbsId } = context.req.query()
    const own = orders.filter(
      (order) =>
        order.userId === context.var.user.id &&
        order.lbsId === lbsId &&
        LISTED_OWN[status]?.includes(order.status),
    )
    return context.json(
      resultPage<BriefOrder>(
        context,
        own.map((order) => ({
          type: 'MONTH_PARKING_ORDER',
          orderNo: order.orderNo,
          orderTime: order.orderTime,
          itemTitle: order.plateNo,
          reserveStartTime: order.startTime,
          reserveEndTime: order.endTime,
          brandModel: order.brandModel,
          totalFee: order.totalFee,
          status: order.status,
          reviewed: false,
          preOrderNo: order.preOrderNo,
        })),
      ),
    )
  })
  .get('/v1/customer/parking-record', signedIn, (context) =>
    context.json<ParkingRecord[]>(
      personOf(context.var.user)
        .vehicles.slice(0, 1)
        .map(({ vehicleNo }) => ({
          plateNo: vehicleNo,
          entryTime: daysAgo(0.1),
          spaceNo: 'B2-118',
          findCarH5Link: new URL('/partners/find-car', context.req.url).href,
        })),
    ),
  )
  .get('/v1/parking-spots/current', signedIn, (context) => {
    const companies = tenants.filter(
      ({ project, buildings }) =>
        project.id === context.req.query('projectId') && buildings[0]?.formats === 'OFFICE',
    )
    return context.json<{ parkingSpots: ParkingSpotQuota[] }>({
      parkingSpots: companies.map(({ tenant, rooms }) => ({
        tenantName: tenant.brandName,
        remainParkingSpotCount: rooms.length,
        totalParkingSpotCount: rooms.length * 3,
      })),
    })
  })

  .post('/v1/customer/month-parking/cache-user-car', signedIn, (context) => {
    const plate = context.req.query('plateNo') ?? ''
    const others = (rememberedPlates.get(context.var.user) ?? []).filter((known) => known !== plate)
    rememberedPlates.set(context.var.user, [plate, ...others])
    return context.body(null, 204)
  })
  .get('/v1/customer/month-parking/get-cache-user-car', signedIn, (context) =>
    context.json<string[]>(rememberedPlates.get(context.var.user) ?? []),
  )

  .get('/v1/oss/upload-URL', signedIn, (context) => {
    const fileID = randomUUID()
    return context.json({ fileID, url: new URL(`photos/${fileID}`, context.req.url).href })
  })
  .put('/v1/oss/photos/:id', async (context) => {
    photos.set(context.req.param('id'), await context.req.arrayBuffer())
    return context.body(null, 200)
  })
  .get('/v1/oss/photos/:id', (context) => {
    const photo = photos.get(context.req.param('id'))
    return photo ? context.body(photo, 200, { 'content-type': 'image/jpeg' }) : context.notFound()
  })

export const temporaryParking = new Hono().post('/v1/orders/order-cancel-pay', (context) =>
  context.body(null, 204),
)
