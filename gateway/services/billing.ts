import dayjs from 'dayjs'
import { Hono } from 'hono'
import type { BillPaymentOrder, BillRoom, PricedBill, PropertyBill } from '../../src/apis/billing'
import type { PayOptionName } from '../../src/apis/payment'
import type { CustomerUser } from '../../src/store/records'
import { addUp } from '../../src/utils/money'
import { Choice } from '../operator/choices'
import { found, ok, refuse, refuseUnknown } from '../reply'
import { signedIn, type SignedIn } from '../session'
import { identities, isInForce, personOf } from '../world/people'
import { placeOf } from '../world/place'
import { isCompanyOf, siteOf } from '../world/sites'
import { daysAgo, newId, now } from '../world/stamps'
import { takeApplication } from './invoice'
import { closePaymentSession, openPaymentSession } from './payment'

/*
 * Bills of the property company. The resident 138 0000 0001 pays for three places:
 *   b-104-0801  their own flat, with a fee that can only be paid at the counter, and orders of every kind
 *   b-108-0502  a flat that a company rents, with automatic payment by Alipay
 *   B2-118      a parking space, with automatic payment by WeChat
 * 138 0000 0011 has four homes and a parking space in four projects.
 */

type Fee = Pick<PricedBill, 'category' | 'rdGlc' | 'amt' | 'isBilling'>

const MANAGEMENT: Fee = { category: '物业管理费', rdGlc: 'M011', amt: 486.5, isBilling: '1' }
const WATER: Fee = { category: '水费', rdGlc: 'U011', amt: 52.3, isBilling: '1' }
const ELECTRICITY: Fee = { category: '电费', rdGlc: 'U021', amt: 198.64, isBilling: '0' }
const REPAIR_FUND: Fee = { category: '日常专项维修资金', rdGlc: 'Z161', amt: 60, isBilling: '2' }

/** Returns the bills of a room or a parking space for one month. */
function newBills(roomId: string, monthsAgo: number, fees: readonly Fee[]): PricedBill[] {
  const place = placeOf(roomId)
  if (!place) return []
  const month = dayjs().subtract(monthsAgo, 'month')
  return fees.map((fee) => {
    const number = `${roomId}-${fee.rdGlc}-${month.format('YYYY-MM')}`
    return {
      ...place,
      ...fee,
      id: number,
      billNo: number,
      beginDate: month.startOf('month').format('YYYY-MM-DD'),
      endDate: month.endOf('month').format('YYYY-MM-DD'),
      paymentStatus: fee === REPAIR_FUND ? 'PART_PAID' : 'UNPAID',
      signedDirectDebits: false,
      signedPsp: '',
    }
  })
}

const bills = new Map<string, PricedBill[]>()

/** Returns all open bills of a room or a parking space. The same objects each time: orders refer to them. */
function billsOf(roomId: string): PricedBill[] {
  const isParking = placeOf(roomId)?.floorId === ''
  const known =
    bills.get(roomId) ??
    (isParking
      ? [...newBills(roomId, 1, [MANAGEMENT]), ...newBills(roomId, 2, [MANAGEMENT])]
      : newBills(roomId, 1, [MANAGEMENT, WATER, ELECTRICITY, REPAIR_FUND]))
  bills.set(roomId, known)
  return known
}

new Choice('Amounts of open bills', ['stay as they are', 'have just gone up'], (choice) => {
  if (choice === 'stay as they are') return
  for (const bill of [...bills.keys()].flatMap(payable)) bill.amt += 10
  for (const order of currentOrders()) {
    if (order.billPayModule !== 'CASHIER_FEE' || order.paymentStatus !== 'TO_BE_PAID') continue
    closePaymentSession(order.paySession)
    order.amt = (order.amt ?? 0) + 10
    order.paySession = openPaymentSession(order.id, (payOption) => settle(order, payOption))
  }
})

// --- Automatic payment ---------------------------------------------------------------------------------------

const directDebits = new Map<string, PricedBill['signedPsp']>([
  ['b-108-0502', 'ALIPAY'],
  ['B2-118', 'WECHATPAY'],
])

new Choice('Automatic payment for the flat 0801', ['not signed', 'signed at WeChat'], (choice) => {
  if (choice === 'not signed') directDebits.delete('b-104-0801')
  else directDebits.set('b-104-0801', 'WECHATPAY')
})

const withDirectDebit = (bill: PricedBill): PricedBill => ({
  ...bill,
  signedDirectDebits: directDebits.has(bill.roomId),
  signedPsp: directDebits.get(bill.roomId) ?? '',
})

// --- Payment orders ------------------------------------------------------------------------------------------

interface Order extends BillPaymentOrder {
  /** The user who has made the order. Missing for orders of the counter and of automatic payments. */
  userId?: string
}

type Rest = Partial<Order>

function newOrder(chosen: readonly PricedBill[], rest: Rest = {}): Order {
  const { projectId, buildingId, floorId, roomId, positionItem } = chosen[0]!
  const { createTime = now(), advanceAmount = 0 } = rest
  const id = newId()
  const order: Order = {
    id,
    amt: sumOf(chosen) + advanceAmount,
    paymentStatus: 'TO_BE_PAID',
    createTime,
    updateTime: createTime,
    paymentTime: '',
    payType: '',
    aptBillList: [...chosen],
    billPayModule: '',
    canInvoiceBillAmount: sumOf(chosen.filter(({ isBilling }) => isBilling === '1')) + advanceAmount,
    appliedInvoice: 0,
    paySession: openPaymentSession(id, (payOption) => settle(order, payOption)),
    projectId,
    buildingId,
    floorId,
    roomId,
    positionItem,
    ...rest,
  }
  return order
}

const sumOf = (chosen: readonly PricedBill[]) => addUp(chosen.map(({ amt }) => amt))

function settle(order: Order, payOption: PayOptionName): void {
  const payType = payOption === 'WECHATPAY' ? 'WECHAT' : 'ALIPAY'
  Object.assign(order, { paymentStatus: 'PAID', payType, paymentTime: now(), appliedInvoice: 1 })
  if (payOption === 'ALIPAY_WITHHOLDING') directDebits.set(order.roomId, 'ALIPAY')
}

/** The times of an order that ended some days ago. */
function past(days: number, rest: Rest): Rest {
  const time = daysAgo(days)
  const isPaid = rest.paymentStatus?.endsWith('PAID')
  return { createTime: daysAgo(days + 0.002), updateTime: time, paymentTime: isPaid ? time : '', ...rest }
}

const paid = { paymentStatus: 'PAID', appliedInvoice: 1 } as const
const ownFlat = (monthsAgo: number, ...fees: Fee[]) => newBills('b-104-0801', monthsAgo, fees)
const companyFlat = (monthsAgo: number) => newBills('b-108-0502', monthsAgo, [MANAGEMENT])

/** Newest first. */
const orders: Order[] = [
  newOrder(newBills('b-1301-0201', 2, [MANAGEMENT]), { id: 'bill-order-11' }),
  newOrder(ownFlat(1, MANAGEMENT), {
    id: 'bill-order-4',
    createTime: daysAgo(0.1),
    aptBillList: [],
    billPayModule: 'CASHIER_FEE',
    feeName: '装修垃圾清运费',
    isAdvanceBilling: '1',
    amt: 380,
    canInvoiceBillAmount: 380,
  }),
  newOrder(billsOf('B2-118').slice(1), { id: 'bill-order-2' }),
  newOrder(companyFlat(2), past(3, { paymentStatus: 'DIRECT_DEBIT_PAYING', payType: 'ALIPAY' })),
  newOrder(ownFlat(2, MANAGEMENT, WATER), past(31, { id: 'bill-order-1', payType: 'WECHAT', ...paid })),
  newOrder(ownFlat(2, MANAGEMENT), past(32, { paymentStatus: 'CANCEL', cancelType: 'TIMEOUT_CANCELLED' })),
  newOrder(companyFlat(3), past(33, { paymentStatus: 'DIRECT_DEBIT_PAID', payType: 'ALIPAY' })),
  newOrder(
    ownFlat(3, MANAGEMENT, ELECTRICITY),
    past(62, { id: 'bill-order-5', payType: 'ALIPAY', advanceAmount: 1000, paymentCate: 'A003', ...paid }),
  ),
  newOrder(
    companyFlat(4),
    past(63, { paymentStatus: 'DIRECT_DEBIT_FAILED', payType: 'ALIPAY', failedReason: '账户余额不足' }),
  ),
  newOrder(
    ownFlat(4, ELECTRICITY),
    past(92, { id: 'bill-order-6', payType: 'WECHAT', advanceAmount: 200, paymentCate: 'A011', ...paid }),
  ),
  newOrder(
    ownFlat(4, MANAGEMENT, WATER),
    past(93, { id: 'bill-order-3', payType: 'WECHAT', ...paid, appliedInvoice: 2 }),
  ),
]

const expiry = new Choice('Unpaid orders for bills', ['end after their time', 'end at once'])

/** Returns all orders, after ending those that weren't paid in time. */
function currentOrders(): Order[] {
  for (const order of orders) {
    const minutes = order.billPayModule === 'CASHIER_FEE' ? 48 * 60 : 15
    const isOver = expiry.value === 'end at once' || dayjs().diff(order.createTime, 'minute') >= minutes
    if (order.paymentStatus === 'TO_BE_PAID' && isOver) cancel(order, 'TIMEOUT_CANCELLED')
  }
  return orders
}

function cancel(order: Order, cancelType: BillPaymentOrder['cancelType']): void {
  closePaymentSession(order.paySession)
  Object.assign(order, { paymentStatus: 'CANCEL', cancelType, updateTime: now() })
}

/** Returns the orders that the user has made, and those for the user's homes and parking spaces. */
function ordersOf(user: CustomerUser): Order[] {
  const own = roomsOf(user).map(({ roomId }) => roomId)
  return currentOrders().filter(({ userId, roomId }) => userId === user.id || own.includes(roomId))
}

const orderWith = (user: CustomerUser, wanted: string) => ordersOf(user).find(({ id }) => id === wanted)

const isIn = (buildingId: string, roomId: string) => placeOf(roomId)?.buildingId === buildingId

/** Returns the bills that can be paid: those without an order, or whose order was cancelled. */
function payable(roomId: string): PricedBill[] {
  const ordered = currentOrders()
    .filter(({ paymentStatus }) => paymentStatus !== 'CANCEL')
    .flatMap(({ aptBillList }) => aptBillList)
  return billsOf(roomId).filter((bill) => !ordered.includes(bill))
}

/** Returns the user's homes at a site, and their parking spaces in its project. */
function roomsOf(user: CustomerUser, lbsId?: string): BillRoom[] {
  const homes = identities
    .filter((identity) => identity.userId === user.id && isInForce(identity))
    .map(({ roomNumber }) => roomNumber)
  const spaces = personOf(user).parkingSpaces.map(({ parkingId }) => parkingId)
  const project = lbsId && siteOf(lbsId).project.id
  return [...homes, ...spaces].flatMap((roomId) => {
    const place = placeOf(roomId)
    const type = spaces.includes(roomId) ? 'PARKING' : 'ROOM'
    const isThere = type === 'ROOM' ? place?.lbsId === lbsId : place?.projectId === project
    if (!place || (lbsId && !isThere)) return []
    const { projectId, buildingId, positionItem } = place
    const { buildingName, roomName } = positionItem
    return [{ type, projectId, buildingId, buildingName, roomId, roomName }]
  })
}

/** Returns the orders for the room in the request's path. */
function ordersAt({ req, var: { user } }: SignedIn): Order[] {
  const { buildingId, roomId } = req.param()
  return ordersOf(user).filter((order) => order.buildingId === buildingId && order.roomId === roomId)
}

export const billing = new Hono()
  .get('/v1/c/bill/payable/lbs', signedIn, (context) => {
    const rooms = roomsOf(context.var.user, context.req.query('lbsId'))
    return ok<PricedBill[]>(
      context,
      rooms.flatMap(({ roomId }) => payable(roomId).map(withDirectDebit)),
    )
  })
  // Any user may see the open bills of a room, because the property counter's link shows them.
  .get('/v1/c/bill/payable/:buildingId/:roomId', signedIn, (context) => {
    const { buildingId, roomId } = context.req.param()
    return ok<PricedBill[]>(context, isIn(buildingId, roomId) ? payable(roomId).map(withDirectDebit) : [])
  })
  .get('/v1/c/bill/history/:buildingId/:roomId', signedIn, (context) => {
    const settled = ordersAt(context).filter(({ paymentStatus }) => paymentStatus === 'PAID')
    return ok<PropertyBill[]>(
      context,
      settled.flatMap(({ aptBillList }) => aptBillList),
    )
  })
  .get('/v1/c/bill/queryPaymentPage/:buildingId/:roomId', signedIn, (context) =>
    ok<BillPaymentOrder[]>(context, ordersAt(context)),
  )
  .get('/v1/c/bill/queryPaymentInfo/:id', signedIn, (context) =>
    found<BillPaymentOrder>(context, orderWith(context.var.user, context.req.param('id'))),
  )
  .post('/v1/c/apt/pay/v2/session', signedIn, async (context) => {
    const asked = await context.req.json<{ billNo: string; amount: number }[]>()
    const known = [...bills.values()].flat()
    const chosen = known.filter(({ billNo }) => asked.some((bill) => bill.billNo === billNo))
    if (chosen.length === 0 || chosen.length < asked.length) return refuseUnknown(context)
    if (!chosen.every((bill) => payable(bill.roomId).includes(bill))) {
      return refuse(context, '700008', {
        zh: '账单已在其他订单中',
        en: 'These bills are part of another order',
      })
    }
    if (
      !chosen.every(({ billNo, amt }) => asked.some((bill) => bill.billNo === billNo && bill.amount === amt))
    ) {
      return refuse(context, '700009', { zh: '账单金额有变化', en: 'The amounts have changed' })
    }
    const order = newOrder(chosen, { userId: context.var.user.id })
    orders.unshift(order)
    return ok(context, { billNo: order.id, paymentSessionId: order.paySession })
  })
  .post('/v1/c/apt/pay/cancelPayment/:id', signedIn, (context) => {
    const order = orderWith(context.var.user, context.req.param('id'))
    if (order?.paymentStatus !== 'TO_BE_PAID') return refuseUnknown(context)
    cancel(order, 'USER_CANCELLED')
    return ok(context, null)
  })
  .post('/v1/c/bill/invoice/invoiceUpload', signedIn, (context) =>
    takeApplication(context, (orderNo) => {
      const order = orderWith(context.var.user, orderNo)
      if (order) order.appliedInvoice = 2
      return order?.canInvoiceBillAmount
    }),
  )

  .get('/v1/c/apt/pay_config/payment_type/project/:projectId/company/:companyCode', signedIn, (context) =>
    ok<string[]>(
      context,
      isCompanyOf(context.req.param('projectId'), context.req.param('companyCode'))
        ? ['微信支付', '支付宝支付', '支付宝代扣', '微信代扣']
        : [],
    ),
  )
  .get('/v1/c/room/:roomId/sign_info', (context) =>
    context.json(directDebits.has(context.req.param('roomId')) ? { signedDirectDebits: true } : null),
  )
  .get('/v1/tax/co/:companyCode/fee_type/:feeType/classifications', signedIn, (context) =>
    context.json({ feeType: context.req.param('feeType') }),
  )

/** The profile service knows the identities, so it lists the rooms whose bills a user may see. */
export const billedRooms = new Hono().get('/v1/customer/identities/user/roomInfo', signedIn, (context) =>
  ok<BillRoom[]>(context, roomsOf(context.var.user, context.req.query('lbsId'))),
)
