import { Hono } from 'hono'
import type { BillPaymentOrder, BillRoom, PropertyBill } from '../src/apis/billing'
import type { PayOptionName } from '../src/apis/payment'
import type { CustomerUser } from '../src/store/records'
import { takeApplication } from './invoice'
import { openPaymentSession } from './payment'
import { daysAgo, identities, newId, now, personOf } from './people'
import { placeOf } from './place'
import { found, ok, refuse, refuseUnknown } from './reply'
import { signedIn } from './session'

const FEES: Pick<PropertyBill, 'category' | 'rdGlc' | 'amt' | 'paymentStatus' | 'isBilling'>[] = [
  { category: '物业管理费', rdGlc: 'M011', amt: 486.5, paymentStatus: 'UNPAID', isBilling: '1' },
  { category: '水费', rdGlc: 'U011', amt: 52.3, paymentStatus: 'UNPAID', isBilling: '1' },
  { category: '电费', rdGlc: 'U021', amt: 198.64, paymentStatus: 'UNPAID', isBilling: '0' },
  { category: '日常专项维修资金', rdGlc: 'Z161', amt: 60, paymentStatus: 'PART_PAID', isBilling: '2' },
]

const bills = new Map<string, PropertyBill[]>()

/** A room owes every fee for the month that ended so many days ago; a parking space only the first. */
function newBills(roomId: string, days: number): PropertyBill[] {
  const place = placeOf(roomId)
  if (!place) return []
  const endDate = daysAgo(days).slice(0, 10)
  return FEES.slice(0, place.floorId ? undefined : 1).map((fee) => ({
    ...place,
    ...fee,
    id: `${roomId}-${fee.rdGlc}-${endDate}`,
    billNo: `${roomId}-${fee.rdGlc}-${endDate}`,
    beginDate: daysAgo(days + 29).slice(0, 10),
    endDate,
    signedDirectDebits: false,
    signedPsp: '',
  }))
}

function billsOf(roomId: string): PropertyBill[] {
  const known = bills.get(roomId) ?? newBills(roomId, 5)
  bills.set(roomId, known)
  return known
}

/** Newest first: one of the parking space that is still to be paid, and one that was paid for the flat. */
const orders: BillPaymentOrder[] = [
  newOrder(billsOf('B2-118'), 'bill-order-2'),
  newOrder(newBills('b-104-0801', 35).slice(0, 2), 'bill-order-1'),
]
settle(orders[1]!, 'WECHATPAY')

/** What stands in an order can't be paid in another, unless the first was cancelled. */
function payable(roomId: string): PropertyBill[] {
  const ordered = orders
    .filter(({ paymentStatus }) => paymentStatus !== 'CANCEL')
    .flatMap(({ aptBillList }) => aptBillList)
  return billsOf(roomId).filter((bill) => !ordered.includes(bill))
}

function roomsOf(user: CustomerUser, lbsId?: string): BillRoom[] {
  const own = identities.filter(({ userId }) => userId === user.id).map(({ roomNumber }) => roomNumber)
  const spaces = personOf(user).parkingSpaces.map(({ parkingId }) => parkingId)
  return [...own, ...spaces].flatMap((roomId) => {
    const place = placeOf(roomId)
    if (!place || (lbsId && place.lbsId !== lbsId)) return []
    const { projectId, buildingId, positionItem } = place
    const { buildingName, roomName } = positionItem
    const type = spaces.includes(roomId) ? 'PARKING' : 'ROOM'
    return [{ type, projectId, buildingId, buildingName, roomId, roomName }]
  })
}

function newOrder(chosen: PropertyBill[], id = newId()): BillPaymentOrder {
  const { projectId, buildingId, floorId, roomId, positionItem } = chosen[0]!
  const cents = chosen.reduce((sum, { amt }) => sum + Math.round(amt * 100), 0)
  const order: BillPaymentOrder = {
    id,
    amt: cents / 100,
    paymentStatus: 'TO_BE_PAID',
    createTime: now(),
    updateTime: now(),
    paymentTime: '',
    aptBillList: chosen,
    billPayModule: '',
    canInvoiceBillAmount: 0,
    appliedInvoice: 0,
    paySession: openPaymentSession((payOption) => settle(order, payOption)),
    projectId,
    buildingId,
    floorId,
    roomId,
    positionItem,
  }
  return order
}

function settle(order: BillPaymentOrder, payOption: PayOptionName): void {
  const payType = payOption === 'WECHATPAY' ? 'WECHAT' : 'ALIPAY'
  Object.assign(order, { paymentStatus: 'PAID', payType, appliedInvoice: 1, paymentTime: now() })
  if (payOption !== 'ALIPAY_WITHHOLDING') return
  for (const bill of billsOf(order.roomId)) {
    Object.assign(bill, { signedDirectDebits: true, signedPsp: 'ALIPAY' })
  }
}

export const billing = new Hono()
  .get('/v1/c/bill/payable/lbs', signedIn, (context) => {
    const rooms = roomsOf(context.var.user, context.req.query('lbsId'))
    return ok<PropertyBill[]>(
      context,
      rooms.flatMap(({ roomId }) => payable(roomId)),
    )
  })
  .get('/v1/c/bill/payable/:buildingId/:roomId', signedIn, (context) =>
    ok<PropertyBill[]>(context, payable(context.req.param('roomId'))),
  )
  .get('/v1/c/bill/history/:buildingId/:roomId', signedIn, (context) => {
    const paid = orders.filter(
      ({ paymentStatus, roomId }) => paymentStatus === 'PAID' && roomId === context.req.param('roomId'),
    )
    return ok<PropertyBill[]>(
      context,
      paid.flatMap(({ aptBillList }) => aptBillList),
    )
  })
  .get('/v1/c/bill/queryPaymentPage/:buildingId/:roomId', signedIn, (context) =>
    ok<BillPaymentOrder[]>(
      context,
      orders.filter(({ roomId }) => roomId === context.req.param('roomId')),
    ),
  )
  .get('/v1/c/bill/queryPaymentInfo/:id', signedIn, (context) =>
    found<BillPaymentOrder>(
      context,
      orders.find(({ id }) => id === context.req.param('id')),
    ),
  )
  .post('/v1/c/apt/pay/v2/session', signedIn, async (context) => {
    const asked = await context.req.json<{ billNo: string; amount: number }[]>()
    const open = roomsOf(context.var.user).flatMap(({ roomId }) => payable(roomId))
    const chosen = asked.flatMap(({ billNo, amount }) =>
      open.filter((bill) => bill.billNo === billNo && bill.amt === amount),
    )
    if (chosen.length === 0 || chosen.length < asked.length) {
      return refuse(context, '700009', { zh: '账单金额有变化', en: 'The amounts have changed' })
    }
    const order = newOrder(chosen)
    orders.unshift(order)
    return ok(context, { billNo: order.id, paymentSessionId: order.paySession })
  })
  .post('/v1/c/apt/pay/cancelPayment/:id', signedIn, (context) => {
    const order = orders.find(({ id }) => id === context.req.param('id'))
    if (order?.paymentStatus !== 'TO_BE_PAID') return refuseUnknown(context)
    Object.assign(order, { paymentStatus: 'CANCEL', cancelType: 'USER_CANCELLED', updateTime: now() })
    return ok(context, null)
  })
  .post('/v1/c/bill/invoice/invoiceUpload', signedIn, (context) =>
    takeApplication(context, (orderNo) => {
      const order = orders.find(({ id }) => id === orderNo)
      if (order) order.appliedInvoice = 2
      return order?.amt
    }),
  )

  .get('/v1/c/apt/pay_config/payment_type/project/:projectId/company/:companyCode', signedIn, (context) =>
    ok<string[]>(context, ['微信支付', '支付宝支付', '支付宝代扣', '微信代扣']),
  )
  .get('/v1/c/room/:roomId/sign_info', (context) =>
    context.json({
      signedDirectDebits: billsOf(context.req.param('roomId')).some((bill) => bill.signedDirectDebits),
    }),
  )
  .get('/v1/tax/co/:companyCode/fee_type/:feeType/classifications', signedIn, (context) =>
    context.json({ feeType: context.req.param('feeType') }),
  )

/** The service that knows people's identities tells whose bills they may see. */
export const billedRooms = new Hono().get('/v1/customer/identities/user/roomInfo', signedIn, (context) =>
  ok<BillRoom[]>(context, roomsOf(context.var.user, context.req.query('lbsId'))),
)
