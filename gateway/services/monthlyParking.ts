import { randomInt, randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import type { BillPosition } from '../../src/apis/billing'
import type { BriefOrder } from '../../src/apis/flexibleSpace'
import type {
  MonthParkingCard,
  MonthParkingOrder,
  MonthParkingOrderRequest,
  ParkingApproval,
  ParkingRecord,
  ParkingScene,
  ParkingSpotQuota,
  UploadedPhoto,
} from '../../src/apis/monthlyParking'
import type { Format } from '../../src/environment/formats'
import { FLAGSHIP_SITES } from '../../src/environment/settings'
import type { CustomerUser } from '../../src/store/records'
import { Choice } from '../operator/choices'
import { refuse, refuseUnknown } from '../reply'
import { resultPage } from '../resultPage'
import { signedIn, userOfPartner, type SignedIn } from '../session'
import { identities, isInForce, people, personOf, userWith } from '../world/people'
import { placeOf } from '../world/place'
import { buildings, siteOf, tenants } from '../world/sites'
import { daysAgo, newId, now } from '../world/stamps'
import { refusesFiles } from './bucket'
import { takeApplication } from './invoice'
import { openPaymentSession } from './payment'

const MONTHLY_FEE = 800

interface Order extends MonthParkingOrder {
  orderTime: string
  totalFee: number
  userId: string
  lbsId: string
  cardNo: string
  preOrderNo?: string
  oldOrderNo?: string
}

type Status = Order['status']

const UNDER_WAY: Status[] = ['PENDING', 'TO_BE_CONFIRMED', 'TO_BE_PAID']
const IN_FORCE: Status[] = ['PAID', 'COMPLETED']

/** The statuses that each tab of a list shows. */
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
const holder = userWith('13800000008')
/** A user with homes and an office in several projects. */
const commuter = userWith('13800000011')

/** From the start of one day to the end of another, counted from today. */
function period(first: number, last: number) {
  return {
    startTime: `${daysAgo(-first).slice(0, 10)} 00:00:00`,
    endTime: `${daysAgo(-last).slice(0, 10)} 23:59:59`,
  }
}

const PAPERS = '/api/cms/pictures/parking/'

const application: MonthParkingOrderRequest = {
  plateNo: '沪A12345',
  brandModel: '大众 朗逸',
  color: '白色',
  cardOwnerName: resident.realName,
  cardOwnerPhoneNumber: resident.phoneNumber,
  cardOwnerPhoneAreaCode: '+86',
  ...period(-20, 10),
  applyType: 'OFFICE',
  projectId: siteOf(FLAGSHIP_SITES.dev.office).project.id,
  tenantId: 't-501',
  invoiceBuildingId: 'b-107',
  lbsId: FLAGSHIP_SITES.dev.office,
  lbsName: siteOf(FLAGSHIP_SITES.dev.office).lbs.name,
  version: 0,
  isRenew: false,
  vehicleUserLicense: [{ fileID: 'userLicensePhoto1.svg', fileName: '行驶证照片.JPG' }],
  vehicleUserOtherInfo: [{ fileID: 'userLicensePhoto2.svg', fileName: '证件0.jpg' }],
}

/** Newest first: applications of colleagues, then the cards of the sample users. */
const orders: Order[] = [
  sample('parking-3', colleague('陈一鸣', '13900000021'), { plateNo: '沪B66Z88' }),
  sample('parking-2', colleague('苏晚', '13900000022'), {
    plateNo: '沪C20N17',
    brandModel: '特斯拉 Model 3',
  }),
  {
    ...sample('parking-7', colleague('罗一舟', '13900000023'), {
      plateNo: '沪D81M35',
      brandModel: '丰田 凯美瑞',
    }),
    sceneType: 'REFUND',
    refundOrderNo: 'parking-refund-7',
    refunStartTime: period(0, 10).startTime,
    refunEndTime: period(0, 10).endTime,
    monthParkingType: 'FIXED',
    monthParkingPaymentType: 'ONLINE',
  },
  sample('parking-8', holder, { plateNo: '沪G11K88', brandModel: '比亚迪 汉' }, 'TO_BE_PAID'),
  sample('parking-9', resident, { plateNo: '沪AD67890', brandModel: '蔚来 ET5' }, 'TO_BE_PAID'),
  sample('parking-1', resident, {}, 'COMPLETED'),
  sample('parking-4', holder, { plateNo: '沪F30A61', tenantId: 't-506' }, 'COMPLETED'),
  sample('parking-5', holder, { ...at('1881', 't-561', 'b-1883'), plateNo: '粤B8K216' }, 'COMPLETED'),
  sample('parking-6', holder, { ...at('1921', 't-571', 'b-1923'), plateNo: '粤B5L907' }, 'COMPLETED'),
  sample('parking-11', commuter, { ...at('1001', 't-507', 'b-107'), plateNo: '粤A6T518' }, 'COMPLETED'),
  sample('parking-12', commuter, { ...at('1501', '0', 'b-1502'), plateNo: '粤A2M640' }, 'COMPLETED'),
  sample('parking-13', commuter, { ...at('1301', '', 'b-1303'), plateNo: '京N73P05' }, 'COMPLETED'),
  sample('parking-14', commuter, { ...at('1882', 't-561', 'b-1883'), plateNo: '粤B9C271' }, 'TO_BE_PAID'),
]

/** Cards that the parking site has offered. After the payment they move to the user's orders. */
const offered: Order[] = []

/** The service's list also has repairs. */
const repairAtHome: BriefOrder = {
  type: 'REPAIR_ORDER',
  orderNo: 'R20250601003',
  orderTime: daysAgo(20),
  itemTitle: '浴室灯不亮',
  totalFee: 120,
  status: 'COMPLETED',
  reviewed: false,
}

function colleague(realName: string, phoneNumber: string): CustomerUser {
  return { ...resident, id: '', realName, phoneNumber }
}

function at(lbsId: string, tenantId: string, invoiceBuildingId: string) {
  const { project, lbs } = siteOf(lbsId)
  const applyType = lbs.format as Format
  return { lbsId, lbsName: lbs.name, projectId: project.id, applyType, tenantId, invoiceBuildingId }
}

/** Returns the tenant's first room at the site. For a home without a tenant, returns the user's first home there. */
function unitAt(lbsId: string, tenantId: string, user: CustomerUser): Partial<BillPosition> {
  const rented = tenants.find(({ tenant }) => tenant.id === tenantId)?.tenant.roomIdSet ?? []
  const homes = identities.filter(({ userId }) => userId === user.id).map(({ roomNumber }) => roomNumber)
  const places = [...rented, ...homes].map(placeOf)
  return places.find((place) => place?.lbsId === lbsId)?.positionItem ?? {}
}

function sample(
  orderNo: string,
  applicant: CustomerUser,
  rest: Partial<MonthParkingOrderRequest>,
  status?: Status,
): Order {
  const { realName: cardOwnerName, phoneNumber: cardOwnerPhoneNumber } = applicant
  const request = { ...application, cardOwnerName, cardOwnerPhoneNumber, ...rest }
  const order = { ...newOrder(request, applicant, PAPERS), orderNo }
  if (status) {
    Object.assign(order, { monthParkingType: 'FIXED', monthParkingPaymentType: 'ONLINE' })
    advance(order, status)
  }
  return order
}

function newOrder(request: MonthParkingOrderRequest, user: CustomerUser, photosAt = ''): Order {
  const { lbsId, tenantId, version, isRenew, cardNo = newId(), preOrderNo, oldOrderNo } = request
  const { buildingName, floorName, roomName } = unitAt(lbsId, tenantId, user)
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
    tenantName: tenants.find(({ tenant }) => tenant.id === tenantId)?.tenant.brandName ?? '',
    buildingName,
    floorName,
    roomName,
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
  // The service deletes the photos after the decision.
  for (const paper of [...order.vehicleUserLicense, ...order.vehicleUserOtherInfo]) delete paper.fileUrl
}

/** Returns the user's cards. The latest valid order of a card has its data. */
function cardsOf(user: CustomerUser, lbsId?: string): MonthParkingCard[] {
  const own = orders.filter(
    (order) => order.userId === user.id && order.lbsId === lbsId && order.sceneType !== 'REFUND',
  )
  const valid = own.filter(({ status }) => IN_FORCE.includes(status))
  const latest = valid.filter((order) => valid.find(({ cardNo }) => cardNo === order.cardNo) === order)
  return latest.map((order) => {
    const next = own.find(({ cardNo, status }) => cardNo === order.cardNo && UNDER_WAY.includes(status))
    return {
      ...order,
      status: stateOf(order),
      // A change has the same period as the order before it.
      monthParkingTimes: valid
        .filter(({ cardNo, preOrderNo }) => cardNo === order.cardNo && !preOrderNo)
        .map((period) => ({
          startTime: period.startTime,
          endTime: period.endTime,
          isRecent: period.startTime === order.startTime,
        })),
      isRenew: next?.sceneType === 'RENEWAL',
      isChanging: next?.sceneType === 'CHANGE',
    }
  })
}

function stateOf({ startTime, endTime }: Order): MonthParkingCard['status'] {
  if (startTime > now()) return 'VALID_SOON'
  if (endTime < daysAgo(30)) return 'EXPIRED_MORE_THAN_ONE_MONTH'
  if (endTime < now()) return 'EXPIRED'
  return endTime < daysAgo(-7) ? 'EXPIRED_SOON' : 'VALID'
}

const isOwn = ({ userId }: Order, user?: CustomerUser) => userId === user?.id

/** Authorizers decide on the applications of their home's project. */
const mayDecide = (user: CustomerUser, projectId?: string) =>
  identities.some(
    (identity) =>
      identity.userId === user.id &&
      identity.projectId === projectId &&
      identity.authorizer > 0 &&
      isInForce(identity),
  )

/** A refund can also be found by its own number. */
function orderOf({ req }: SignedIn, isMeant: (order: Order) => boolean): Order | undefined {
  const number = req.param('orderNo')
  return [...orders, ...offered].find(
    (order) => (order.orderNo === number || order.refundOrderNo === number) && isMeant(order),
  )
}

const ownOrder = (context: SignedIn) => orderOf(context, (order) => isOwn(order, context.var.user))

const orderToDecide = (context: SignedIn) =>
  orderOf(context, ({ projectId }) => mayDecide(context.var.user, projectId))

/** A refund is only decided by its own number. */
const isPending = (order: Order | undefined, { req }: SignedIn): order is Order =>
  order?.status === 'PENDING' && (order.refundOrderNo ?? order.orderNo) === req.param('orderNo')

/** Returns true if the site, the car park and the user's home or company all belong to the application's project. */
function isConsistent(request: MonthParkingOrderRequest, user: CustomerUser): boolean {
  const { projectId, lbsId, invoiceBuildingId, tenantId, isRenew, version } = request
  const carPark = buildings.find(({ building }) => building.id === invoiceBuildingId)?.building
  const isRented = tenants.some(({ tenant }) => tenant.id === tenantId)
  const hasUnit = identities.some(
    (identity) =>
      identity.userId === user.id &&
      identity.projectId === projectId &&
      isInForce(identity) &&
      (isRented ? identity.companyNumber === tenantId : identity.auditType !== 'OFFICE'),
  )
  const isFirst = !isRenew && version === 0
  const earlier = isRenew ? request.oldOrderNo : request.preOrderNo
  const isOwnCard = orders.some(
    (order) => order.orderNo === earlier && isOwn(order, user) && order.projectId === projectId,
  )
  return (
    siteOf(lbsId).project.id === projectId &&
    carPark?.projectId === projectId &&
    carPark.formats === 'PARKING' &&
    hasUnit &&
    (isFirst || isOwnCard)
  )
}

/** Applications for the control page: the authorizer has approved them, and the property has to confirm. */
export const openCardApplications = () =>
  orders
    .filter(({ status }) => status === 'TO_BE_CONFIRMED')
    .map(({ orderNo, plateNo, userName, sceneType }) => ({
      id: orderNo,
      title: `${userName} ${plateNo}: ${sceneType}`,
      answers: ['confirm', 'cancel'],
    }))

/** Returns false if there is no such open application. */
export function decideCardApplication(id: string, answer: string): boolean {
  const order = orders.find(({ orderNo, status }) => orderNo === id && status === 'TO_BE_CONFIRMED')
  if (!order) return false
  if (answer === 'cancel') advance(order, 'CANCELLED', { changeType: 'OA_CANCELLED' })
  else if (order.sceneType === 'REFUND') advance(order, 'PAID')
  // A change is free, and companies pay at the counter.
  else
    advance(order, order.version || order.monthParkingPaymentType === 'OFFLINE' ? 'COMPLETED' : 'TO_BE_PAID')
  return true
}

const photos = new Map<string, ArrayBuffer>()
const rememberedPlates = new Map<CustomerUser, string[]>()

export const monthlyParking = new Hono()
  .post('/v1/month-parking-orders', signedIn, async (context) => {
    const request = await context.req.json<MonthParkingOrderRequest>()
    if (!isConsistent(request, context.var.user)) {
      return refuse(context, 'NO_PERMISSION', {
        zh: '您在该项目没有可申请月泊卡的身份',
        en: 'Nothing binds you to this project',
      })
    }
    const sameCar = orders.filter(({ plateNo }) => plateNo === request.plateNo)
    if (sameCar.some(({ status }) => UNDER_WAY.includes(status))) {
      return refuse(context, 'EXIST_PROGRESSING_MONTH_CARD', {
        zh: '该车辆的申请仍在审批中',
        en: 'An application for this car is still under review',
      })
    }
    if (
      sameCar.some(
        ({ status, cardNo, endTime }) =>
          IN_FORCE.includes(status) && endTime > now() && cardNo !== request.cardNo,
      )
    ) {
      return refuse(context, 'EXIST_EFFECTIVE_MONTH_CARD', {
        zh: '该车辆已绑定有效月泊卡',
        en: 'This car already has a valid card',
      })
    }
    const order = newOrder(request, context.var.user, new URL('oss/photos/', context.req.url).href)
    const renewed = orders.find(({ orderNo }) => orderNo === request.oldOrderNo)
    order.oldMonthParkingType = renewed?.monthParkingType
    order.oldMonthParkingPaymentType = renewed?.monthParkingPaymentType
    orders.unshift(order)
    return context.json<MonthParkingOrder>(order)
  })
  .get('/v1/month-parking-orders/audit-list', signedIn, (context) => {
    const { status = '', projectId } = context.req.query()
    const listed = mayDecide(context.var.user, projectId) ? orders : []
    const chosen = listed.filter(
      (order) => order.projectId === projectId && LISTED[status]?.includes(order.status),
    )
    return context.json(resultPage<MonthParkingOrder>(context, chosen))
  })
  .get('/v1/month-parking-orders/:orderNo', signedIn, (context) => {
    const order = ownOrder(context) ?? orderToDecide(context)
    return order ? context.json<MonthParkingOrder>(order) : refuseUnknown(context)
  })
  .put('/v1/month-parking-orders/:orderNo/user-cancel', signedIn, (context) => {
    const order = ownOrder(context)
    if (!order || !UNDER_WAY.includes(order.status)) return refuseUnknown(context)
    advance(order, 'CANCELLED', { changeType: 'USER_CANCELLED' })
    return context.body(null, 204)
  })
  .put('/v1/month-parking-orders/:orderNo/approve', signedIn, async (context) => {
    const order = orderToDecide(context)
    if (!isPending(order, context)) return refuseUnknown(context)
    const { monthParkingType, monthParkingPaymentType } = await context.req.json<ParkingApproval>()
    if (monthParkingType) Object.assign(order, { monthParkingType, monthParkingPaymentType })
    advance(order, 'TO_BE_CONFIRMED')
    return context.json({ orderNo: order.orderNo })
  })
  .put('/v1/month-parking-orders/:orderNo/cancel', signedIn, async (context) => {
    const order = orderToDecide(context)
    if (!isPending(order, context)) return refuseUnknown(context)
    const { cancelledReason } = await context.req.json<{
      cancelledReason: string
      sceneType?: ParkingScene
    }>()
    advance(order, 'CANCELLED', { changeType: 'AUTHORIZER_CANCELLED', changeComment: cancelledReason })
    return context.json({ orderNo: order.orderNo })
  })
  .post('/v1/month-parking-orders/:orderNo/payment-session', signedIn, (context) => {
    const order = ownOrder(context)
    if (order?.status !== 'TO_BE_PAID') return refuseUnknown(context)
    return context.json({ paymentSessionId: openPaymentSession(order.orderNo, () => advance(order, 'PAID')) })
  })
  .post('/v1/tev-order/invoice/upload', signedIn, (context) =>
    takeApplication(
      context,
      (orderNo) =>
        orders.find((order) => order.orderNo === orderNo && isOwn(order, context.var.user))?.totalFee,
    ),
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
    const isAtHome = context.var.user === resident && lbsId === FLAGSHIP_SITES.dev.apartment
    const repairs = isAtHome && status === 'COMPLETED' ? [repairAtHome] : []
    return context.json(
      resultPage<BriefOrder>(context, [
        ...repairs,
        ...own.map((order): BriefOrder => ({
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
      ]),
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
    const month = Number(context.req.query('yearMonth')?.slice(5)) - new Date().getMonth() - 1
    return context.json<{ parkingSpots: ParkingSpotQuota[] }>({
      parkingSpots: companies.map(({ tenant, rooms, project, buildings }) => ({
        tenantName: `${project.name}-${buildings[0]!.name}-${tenant.brandName}`,
        // Later months have more free places.
        remainParkingSpotCount: Math.min(rooms.length * 3, rooms.length + month),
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
    if (refusesFiles()) return context.text('The operator refuses files', 403)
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

function offerCard(visitor: CustomerUser): Order {
  const order = newOrder({ ...application, plateNo: `沪E${randomInt(10_000, 100_000)}` }, visitor)
  advance(order, 'TO_BE_PAID')
  offered.push(order)
  return order
}

/** Returns what the parking site asks the app to pay: the order that it shows, if it is due, or a new card. */
export function openCardOrder({ orderNo: shown, sessionId = '' }: Record<string, string>) {
  const visitor = userOfPartner(sessionId)
  const own = orders.find((known) => known.orderNo === shown && isOwn(known, visitor))
  const order = shown ? own : visitor && offerCard(visitor)
  if (order?.status !== 'TO_BE_PAID') return undefined
  const settle = () => {
    advance(order, 'PAID')
    if (!orders.includes(order)) orders.unshift(order)
  }
  const { orderNo, invoiceBuildingId: buildingId } = order
  return { orderNo, buildingId, sessionId: openPaymentSession(orderNo, settle) }
}

/** Returns a paid card as the site sends it for the invoice: JSON, with null for missing values. */
export function paidCardRecord({
  orderNo: shown,
  sessionId = '',
}: Record<string, string>): string | undefined {
  const order = orders.find(
    (known) =>
      known.orderNo === shown && isOwn(known, userOfPartner(sessionId)) && IN_FORCE.includes(known.status),
  )
  return order && JSON.stringify(order, (_, value: unknown) => value ?? null)
}

const changes = new Choice('Changes of parking cards in the app', ['are open', 'are closed'])

/** The CRM, which in production is outside the gateway. Tells whether cards can be changed in the app. */
export const crm = new Hono().get('/xcrm-api/api/1.0/park/accessH5/monthly-parking-modify', (context) =>
  context.json({ code: 0, data: changes.value === 'are open' ? 1 : 0 }),
)
