import { Hono } from 'hono'
import type { SpecialOfferOrder, SpecialOfferScene } from '../../src/apis/payOrder'
import { FLAGSHIP_SITES } from '../../src/environment/settings'
import type { CustomerUser } from '../../src/store/records'
import { refuseUnknown } from '../reply'
import { signedIn } from '../session'
import { isPartnerOrderPaid } from '../world/partnerOrders'
import { people } from '../world/people'

const { lbsId, brandId } = FLAGSHIP_SITES.dev.mall

/** By the code at a shop's till. */
const scenes = new Map<string, SpecialOfferScene>([
  ['camellia', { tenantConfigId: 'config-511', tenantId: 't-511', lbsId, brandId, fromPage: 'qrcode' }],
])

const orders: (SpecialOfferOrder & { user: CustomerUser })[] = [
  { id: '700001', paymentStatus: 'UNPAID', user: people[0]!.user },
]

const orderOf = (user: CustomerUser, id?: string) =>
  orders.find((order) => order.id === id && order.user === user)

export const payOrder = new Hono()
  .get('/v1/c/tenant/config/qr_code/params', (context) =>
    context.json<Partial<SpecialOfferScene>>(scenes.get(context.req.query('scene') ?? '') ?? {}),
  )
  .post('/v1/c/orders/cancel', signedIn, (context) => {
    const order = orderOf(context.var.user, context.req.query('orderId'))
    if (order) order.paymentStatus = 'CANCELLED'
    return context.body(null, 204)
  })
  .get('/v1/c/orders/:orderId', signedIn, (context) => {
    const id = context.req.param('orderId')
    const isPaid = isPartnerOrderPaid(id)
    if (isPaid !== undefined) {
      return context.json<SpecialOfferOrder>({ id, paymentStatus: isPaid ? 'PAID' : 'UNPAID' })
    }
    const order = orderOf(context.var.user, id)
    if (!order) return refuseUnknown(context)
    return context.json<SpecialOfferOrder>({ id, paymentStatus: order.paymentStatus })
  })
