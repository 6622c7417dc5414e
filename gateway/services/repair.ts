import { Hono } from 'hono'
import type { ReferencePrices, RepairEnums, RepairOrder, RepairStatus } from '../../src/apis/repair'
import { emptyRepairDraft, type RepairDraft } from '../../src/store/ofUser'
import type { CustomerUser } from '../../src/store/records'
import { Choice } from '../operator/choices'
import { found, ok, refuse, refuseUnknown, say } from '../reply'
import { resultPage } from '../resultPage'
import { signedIn, type SignedIn } from '../session'
import { identities } from '../world/people'
import { placeOf } from '../world/place'
import { daysAgo, newId, now } from '../world/stamps'
import { takeApplication } from './invoice'
import { closePaymentSessionsOf, openPaymentSession } from './payment'

const property = new Choice('New repairs', ['wait', 'are dispatched', 'are done and to be paid'])

const REPAIR_TYPES = [
  { code: 'COMMON', zh: '综合维修', en: 'General' },
  { code: 'PLUMBING', zh: '水路维修', en: 'Plumbing' },
  { code: 'ELECTRICITY', zh: '电路维修', en: 'Electrical' },
]
const STATUSES = [
  { code: 'ACCEPTING', zh: '待处理', en: 'Pending' },
  { code: 'DISPATCHED', zh: '处理中', en: 'In progress' },
  { code: 'TO_BE_PAID', zh: '待支付', en: 'To be paid' },
  { code: 'COMPLETED', zh: '已完成', en: 'Completed' },
  { code: 'CANCELLED', zh: '已失效', en: 'Cancelled' },
]

const SMALL_REPAIRS = ['更换灯泡', '柜门铰链松动', '花洒堵塞', '门禁对讲无声', '地漏返味', '窗帘轨道脱落']

const atHome: RepairDraft = {
  ...emptyRepairDraft(),
  roomId: 'b-104-0801',
  format: 'APARTMENT',
  userName: '林予安',
  phoneNumber: '13800000001',
  imageUrls: [],
}

const SAMPLES = '/bucket/samples'
const withMedia = {
  imageUrls: [`${SAMPLES}/tap.svg`, `${SAMPLES}/ceiling.svg`],
  videoUrl: `${SAMPLES}/tap.mp4`,
}
const atSecondHome = { roomId: 'b-108-0502' }
const review = { comment: '师傅准时上门，修得很仔细。', rating: 5, isReviewed: true }

/** A user with homes in several projects. */
const ofCommuter = { userName: '宋时雨', phoneNumber: '13800000011' }

/** Newest first: one of each kind, then two years of small repairs. */
const orders: RepairOrder[] = [
  sample('R20250601021', '厨房插座跳闸', 2, ['DISPATCHED', 'TO_BE_PAID'], {
    draft: { ...ofCommuter, roomId: 'b-1501-0702' },
  }),
  sample('R20250601022', '花园灯不亮', 8, ['DISPATCHED', 'TO_BE_PAID', 'COMPLETED'], {
    draft: { ...ofCommuter, roomId: 'b-1301-0201', format: 'RESIDENCE' },
  }),
  sample('R20250601004', '阳台门锁松动', 0, []),
  sample('R20250601001', '厨房水龙头滴水', 0, ['DISPATCHED'], { draft: withMedia }),
  sample('R20250601005', '卧室窗户关不严', 1, ['DISPATCHED', 'REPAIRED'], { draft: atSecondHome }),
  sample('R20250601002', '客厅空调不制冷', 3, ['DISPATCHED', 'TO_BE_PAID']),
  sample('R20250601006', '洗手间吊顶渗水', 5, ['DISPATCHED', 'TO_BE_PAID'], {
    draft: { imageUrls: [`${SAMPLES}/ceiling.svg`] },
    order: { paymentType: 'OFFLINE_PAY' },
  }),
  sample('R20250601007', '入户门铃不响', 6, ['DISPATCHED', 'TO_BE_PAID', 'PAID']),
  sample('R20250601008', '书房插座没电', 9, ['CANCELLED']),
  sample('R20250601003', '浴室灯不亮', 20, ['DISPATCHED', 'TO_BE_PAID', 'COMPLETED']),
  sample('R20250601009', '厨房下水道堵塞', 24, ['DISPATCHED', 'TO_BE_PAID', 'COMPLETED'], {
    order: { ...review, isAppliedInvoice: true },
  }),
  sample('R20250601010', '更换阳台纱窗', 31, ['DISPATCHED', 'TO_BE_PAID', 'COMPLETED'], {
    draft: atSecondHome,
    order: { ...review, rating: 4, paymentType: 'BILL' },
  }),
  sample('R20250601011', '热水器漏水', 38, ['DISPATCHED', 'TO_BE_PAID', 'COMPLETED'], {
    order: { paymentType: 'OFFLINE_PAY' },
  }),
  ...Array.from({ length: 48 }, (_, index) =>
    sample(
      `R2024${100_001 + index}`,
      SMALL_REPAIRS[index % SMALL_REPAIRS.length]!,
      45 + 14 * index,
      ['DISPATCHED', 'COMPLETED'],
      { order: { rating: 5, isReviewed: true } },
    ),
  ),
]

interface Special {
  draft?: Partial<RepairDraft>
  order?: Partial<RepairOrder>
}

function sample(
  orderNo: string,
  description: string,
  days: number,
  steps: RepairStatus[],
  special: Special = {},
): RepairOrder {
  const order = newOrder({ ...atHome, description, ...special.draft }, daysAgo(days))!
  steps.forEach((step, index) => advance(order, step, daysAgo(days * (0.9 - index / 10))))
  return Object.assign(order, { orderNo }, special.order)
}

function newOrder(draft: RepairDraft, orderTime: string): RepairOrder | undefined {
  const place = placeOf(draft.roomId)
  if (!place) return undefined
  const { positionItem, projectId, buildingId, roomId } = place
  return {
    orderNo: newId(),
    description: draft.description,
    positionItem: { ...positionItem, area: positionItem.roomName },
    orderTime,
    expectedArrivalStartTime: draft.expectedArrivalStartTime,
    expectedArrivalEndTime: draft.expectedArrivalEndTime,
    arriveTime: '',
    imageUrls: draft.imageUrls,
    videoUrl: draft.videoUrl,
    totalFee: 0,
    paidFee: 0,
    status: 'ACCEPTING',
    paymentType: 'ONLINE_PAY',
    isReviewed: false,
    isAppliedInvoice: false,
    isSendJde: 0,
    orderStatusChangeRecords: [{ type: 'CREATE', status: 'ACCEPTING', updateTime: orderTime }],
    buildingId,
    projectId,
    officeTenantId: '',
    repairType: 'COMMON',
    repairTypeName: '综合维修',
    userName: draft.userName,
    phoneNumber: draft.phoneNumber,
    apartmentId: roomId,
    companyName: '',
    format: draft.format,
    hasInvoiceInfo: false,
  }
}

function advance(order: RepairOrder, status: RepairStatus, updateTime = now()): void {
  order.status = status
  order.orderStatusChangeRecords.unshift({ type: 'UPDATE', status, updateTime })
  if (status === 'DISPATCHED') order.arriveTime = order.expectedArrivalStartTime || updateTime
  if (status === 'TO_BE_PAID') order.totalFee = 120
  if (status === 'PAID') order.paidFee = order.totalFee
  if (status === 'COMPLETED') Object.assign(order, { paidFee: order.totalFee, isSendJde: 1 })
}

/** Returns all orders. New ones are first advanced as the operator has chosen. */
function currentOrders(): RepairOrder[] {
  if (property.value !== 'wait') {
    for (const order of orders.filter(({ status }) => status === 'ACCEPTING')) {
      advance(order, 'DISPATCHED')
      if (property.value === 'are done and to be paid') advance(order, 'TO_BE_PAID')
    }
  }
  return orders
}

const BILL_CHANGES: Record<string, (order: RepairOrder) => void> = {
  dearer: (order) => (order.totalFee! += 50),
  cheaper: (order) => (order.totalFee! /= 2),
  free(order) {
    order.totalFee = 0
    advance(order, 'COMPLETED')
  },
  cancelled: (order) => advance(order, 'CANCELLED'),
}

const unpaidOrders = () =>
  currentOrders().filter(({ status, paymentType }) => status === 'TO_BE_PAID' && paymentType === 'ONLINE_PAY')

/** Unpaid repairs for the control page, where the property changes their price. */
export const unpaidRepairs = () =>
  unpaidOrders().map(({ orderNo, description, totalFee }) => ({
    id: orderNo,
    title: `${description}, ${totalFee} yuan`,
    answers: Object.keys(BILL_CHANGES),
  }))

/** Returns false if there is no such unpaid repair. */
export function changeRepairBill(orderNo: string, change: string): boolean {
  const order = unpaidOrders().find((unpaid) => unpaid.orderNo === orderNo)
  if (!order || !Object.hasOwn(BILL_CHANGES, change)) return false
  BILL_CHANGES[change]!(order)
  closePaymentSessionsOf(orderNo)
  return true
}

/** Returns the orders for the user's homes and shops. */
function ordersOf(user: CustomerUser): RepairOrder[] {
  const own = identities.filter(({ userId }) => userId === user.id).map(({ roomNumber }) => roomNumber)
  return currentOrders().filter(({ apartmentId }) => own.includes(apartmentId))
}

function orderOf({ req, var: { user } }: SignedIn): RepairOrder | undefined {
  return ordersOf(user).find(({ orderNo }) => orderNo === req.param('orderNo'))
}

export const repair = new Hono()
  .get('/v1/c/repair/repair-orders', signedIn, (context) => {
    const { roomId = '', lbsId, isToday } = context.req.query()
    const roomIds = roomId.split(',')
    const today = now().slice(0, 10)
    const chosen = ordersOf(context.var.user).filter(
      ({ apartmentId, expectedArrivalStartTime, orderTime }) =>
        roomIds.includes(apartmentId) &&
        placeOf(apartmentId)?.lbsId === lbsId &&
        (!isToday || [orderTime, expectedArrivalStartTime].some((time) => time.startsWith(today))),
    )
    return ok(context, resultPage<RepairOrder>(context, chosen))
  })
  .post('/v1/c/repair/repair-orders', signedIn, async (context) => {
    const order = newOrder(await context.req.json<RepairDraft>(), now())
    if (!order) return refuseUnknown(context)
    orders.unshift(order)
    return ok(context, { orderNo: order.orderNo })
  })
  .get('/v1/c/repair/repair-orders/enums', signedIn, (context) => {
    const named = (list: typeof STATUSES) =>
      list.map(({ code, ...words }) => ({ code, displayName: say(context, words) }))
    return ok<RepairEnums>(context, {
      orderCategory: [],
      orderPriority: named([{ code: 'NORMAL', zh: '普通', en: 'Normal' }]),
      orderStatus: named(STATUSES),
      repairType: named(REPAIR_TYPES),
      cOrderStatus: named(STATUSES),
    })
  })
  .get('/v1/c/repair/repair-orders/:orderNo', signedIn, (context) =>
    found<RepairOrder>(context, orderOf(context)),
  )
  .put('/v1/c/repair/repair-orders/:orderNo/cancellation', signedIn, (context) => {
    const order = orderOf(context)
    if (order?.status !== 'ACCEPTING') {
      return refuse(context, '500101', { zh: '订单已在处理中', en: 'The repair is already under way' })
    }
    advance(order, 'CANCELLED')
    return ok(context, null)
  })
  .put('/v1/c/repair/repair-orders/:orderNo/payment', signedIn, (context) => {
    const order = orderOf(context)
    if (order?.status !== 'TO_BE_PAID') return refuseUnknown(context)
    return ok(context, {
      paymentSessionId: openPaymentSession(order.orderNo, () => advance(order, 'COMPLETED')),
    })
  })
  .post('/v1/c/repair/repair-orders/:orderNo/review', signedIn, async (context) => {
    const order = orderOf(context)
    if (!order) return refuseUnknown(context)
    const { comment, rating } = await context.req.json<{ comment: string; rating: number }>()
    Object.assign(order, { comment, rating, isReviewed: true })
    return ok(context, null)
  })
  .post('/v1/tev-repair/invoice/upload', signedIn, (context) =>
    takeApplication(context, (orderNo) => {
      const order = ordersOf(context.var.user).find((known) => known.orderNo === orderNo)
      if (order) order.isAppliedInvoice = true
      return order?.paidFee
    }),
  )

/** The price list comes from the content service. */
export const repairPrices = new Hono().get(
  '/v1/tev-property-repair-reference-quotations-by-locale',
  (context) =>
    context.json<ReferencePrices>({
      'zh-CN': [
        {
          id: '1',
          category: '水路',
          items: [
            {
              name: '更换水龙头',
              subItems: [
                { name: '人工', value: '60' },
                { name: '材料', value: '按实际用料' },
              ],
            },
            { name: '疏通下水道', subItems: [{ name: '人工', value: '120' }] },
            { name: '更换热水器', subItems: [{ name: '整机', value: '1,200 元' }] },
          ],
        },
        {
          id: '2',
          category: '电路',
          items: [{ name: '更换灯具', subItems: [{ name: '人工', value: '40 元/盏' }] }],
        },
      ],
      'en-US': [
        {
          id: '1',
          category: 'Plumbing',
          items: [
            {
              name: 'New tap',
              subItems: [
                { name: 'Work', value: '60' },
                { name: 'Material', value: 'as used' },
              ],
            },
            { name: 'Clear a drain', subItems: [{ name: 'Work', value: '120' }] },
            { name: 'New water heater', subItems: [{ name: 'Appliance', value: '1,200 yuan' }] },
          ],
        },
        {
          id: '2',
          category: 'Electrical',
          items: [{ name: 'New lamp', subItems: [{ name: 'Work', value: '40 per lamp' }] }],
        },
      ],
    }),
)
