import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import type { BenefitDetail, LeaseOrder, MemberBenefit } from '../../src/apis/itemLease'
import { FLAGSHIP_PROJECT } from '../../src/environment/settings'
import type { CustomerUser } from '../../src/store/records'
import { found, ok, refuseUnknown, say } from '../reply'
import { signedIn, userOfPartner } from '../session'
import { contentPicture } from '../world/contentPictures'
import { isPartnerOrderPaid, openPartnerOrder } from '../world/partnerOrders'
import { companiesOf, siteOf } from '../world/sites'
import { newId } from '../world/stamps'
import { closePaymentSession, openPaymentSession } from './payment'

/*
 * Things that members can borrow or book. The user chooses them in the app, reserves them on the lease service's site,
 * and pays the deposit there or in the app.
 */

type Words = { zh: string; en: string }

interface Item {
  id: string
  name: Words
  description: Words
  icon: string
  pictures: string[]
  /** Empty if no reservation is needed. */
  process: string
  /** Only for higher member levels. */
  isExclusive?: boolean
  /** The member has already borrowed as many as allowed. */
  isAtLimit?: boolean
}

const items: Item[] = [
  {
    id: 'item-1',
    name: { zh: '共享雨伞', en: 'Umbrella' },
    description: {
      zh: '<p>在 1 号楼前台领取，7 日内归还即可。</p><p>押金 30 元，归还后原路退回。</p>',
      en: '<p>Pick it up at the front desk of building 1 and return it within 7 days.</p><p>The deposit of ¥30 is refunded when you return it.</p>',
    },
    icon: 'umbrella',
    pictures: ['lent-umbrella', 'coffee'],
    process: 'RESERVE',
  },
  {
    id: 'item-2',
    name: { zh: '婴儿推车', en: 'Stroller' },
    description: {
      zh: '<p>适合 6 个月至 3 岁的宝宝。凭会员码在商场服务台领取，当日归还。</p><p>押金 200 元。</p>',
      en: '<p>For children from 6 months to 3 years. Pick it up at the mall’s service desk and return it the same day.</p><p>Deposit: ¥200.</p>',
    },
    icon: 'stroller',
    pictures: ['lent-stroller', 'family'],
    process: 'RESERVE',
  },
  {
    id: 'item-3',
    name: { zh: '移动充电宝', en: 'Power bank' },
    description: {
      zh: '<p>每位会员同时可借 1 个，当日归还。</p>',
      en: '<p>One for each member at a time. Return it the same day.</p>',
    },
    icon: 'charger',
    pictures: ['lent-charger'],
    process: 'RESERVE',
    isAtLimit: true,
  },
  {
    id: 'item-4',
    name: { zh: '贵宾休息室', en: 'VIP lounge' },
    description: {
      zh: '<p>位于 1 号楼 12F，提供茶饮与安静的座位，白金会员可预约。</p>',
      en: '<p>On the 12th floor of building 1, with tea and quiet seats. For platinum members.</p>',
    },
    icon: 'lounge',
    pictures: ['living'],
    process: 'RESERVE',
    isExclusive: true,
  },
  {
    id: 'item-5',
    name: { zh: '读书角', en: 'Reading corner' },
    description: {
      zh: '<p>1 号楼大堂，工作日 9:00 至 18:00 开放，无需预约。</p>',
      en: '<p>In the lobby of building 1, open on workdays from 9:00 to 18:00. No booking needed.</p>',
    },
    icon: 'space',
    pictures: ['desk'],
    process: '',
  },
]

// --- Reservations -----------------------------------------------------------------------------------------------

const TIME_TO_PAY = 15 * 60_000

interface Order extends LeaseOrder {
  itemId: string
  userId: string
  payUntil: number
  paymentSessionId: string
}

/** Newest first. */
const orders: Order[] = []

function placeOrder(itemId: string, user: CustomerUser): Order {
  const id = newId()
  const order: Order = {
    id,
    status: 'PAYING',
    itemId,
    userId: user.id,
    payUntil: Date.now() + TIME_TO_PAY,
    paymentSessionId: openPaymentSession(id, () => (order.status = 'WAITING')),
  }
  orders.unshift(order)
  return order
}

/** Ends a reservation whose deposit wasn't paid in time. */
function upToDate(order?: Order): Order | undefined {
  if (order?.status === 'PAYING' && order.payUntil <= Date.now()) {
    order.status = 'TIMEOUT'
    closePaymentSession(order.paymentSessionId)
  }
  return order
}

const isOpen = ({ status }: Order) => status === 'PAYING' || status === 'WAITING'

function detailFor(context: Context, item: Item, user: CustomerUser): BenefitDetail {
  const latest = upToDate(orders.find(({ itemId, userId }) => itemId === item.id && userId === user.id))
  const order = latest && isOpen(latest) ? latest : undefined
  return {
    id: item.id,
    name: say(context, item.name),
    description: say(context, item.description),
    images: item.pictures.map((name) => ({ url: contentPicture(name).url })),
    process: item.process,
    matched: !item.isExclusive,
    enableOrder: !item.isAtLimit,
    orderId: order?.id ?? '',
    orderStatus: order?.status ?? '',
    payExpiredTime: order ? new Date(order.payUntil).toLocaleString('sv-SE') : '',
    paymentSessionId: order?.paymentSessionId ?? '',
    co: companiesOf(FLAGSHIP_PROJECT).propertyDeveloperCo,
  }
}

/** Only the flagship's sites offer them. */
const itemsAt = (lbsId: string) => (siteOf(lbsId).project.id === FLAGSHIP_PROJECT ? items : [])

export const reservations = new Hono().get('/v1/rs/items/:lbsId', signedIn, (context) =>
  ok<MemberBenefit[]>(
    context,
    itemsAt(context.req.param('lbsId')).map(({ id, name, icon }) => ({
      id,
      name: say(context, name),
      icon: contentPicture(`plain-${icon}`).url,
      selectedIcon: contentPicture(`ball-${icon}`).url,
    })),
  ),
)

export const itemLease = new Hono()
  .get('/v1/order/item/:id', signedIn, (context) => {
    const item = items.find(({ id }) => id === context.req.param('id'))
    return found(context, item && detailFor(context, item, context.var.user))
  })
  .get('/v1/order/:id', signedIn, (context) => {
    const id = context.req.param('id')
    const order = upToDate(orders.find((known) => known.id === id && known.userId === context.var.user.id))
    const isPaid = isPartnerOrderPaid(id)
    if (!order && isPaid === undefined) return refuseUnknown(context)
    return ok<LeaseOrder>(context, { id, status: order?.status ?? (isPaid ? 'WAITING' : 'PAYING') })
  })

// --- The lease service's site -----------------------------------------------------------------------------------

type Query = Partial<Record<string, string>>

/** Returns the deposit that can be paid on a page of the site. The list of orders always has one. */
export function depositDue({ page, orderId }: Query): { orderNo: string; sessionId: string } | undefined {
  if (page === 'myOrders') return openPartnerOrder()
  const order = upToDate(orders.find(({ id }) => id === orderId))
  return order?.status === 'PAYING' ? { orderNo: order.id, sessionId: order.paymentSessionId } : undefined
}

/** The form for the reservation that the app has asked for. */
export function reservationForm({ page, query = '{}', global = '{}' }: Query) {
  if (page !== 'newOrder') return ''
  const { itemId } = JSON.parse(decodeURIComponent(query)) as { itemId?: string }
  const { sessionId } = JSON.parse(global) as { sessionId?: string }
  const item = items.find(({ id }) => id === itemId)
  if (!item) return ''
  return html`<form method="post" action="/partners/lease/orders">
    <input type="hidden" name="itemId" value="${item.id}" />
    <input type="hidden" name="sessionId" value="${sessionId}" />
    <button>预约${item.name.zh} · Reserve: ${item.name.en}</button>
  </form>`
}

export const leaseSite = new Hono().post('/orders', async (context) => {
  const { itemId, sessionId } = await context.req.parseBody()
  const user = userOfPartner(String(sessionId))
  if (!user || !items.some(({ id }) => id === itemId)) return context.text('Unknown visitor or item', 400)
  const { id } = placeOrder(String(itemId), user)
  return context.redirect(`/partners/lease/pages/index?page=orderPlaced&orderId=${id}`, 303)
})
