import { Hono } from 'hono'
import type { ActivityOrderState, CouponOrderState, SceneQuery } from '../src/apis/community'
import { FLAGSHIP_SITES } from '../src/environment/settings'
import { isPartnerOrderPaid } from './partnerOrders'
import { ok } from './reply'
import { signedIn } from './session'

const { lbsId, brandId } = FLAGSHIP_SITES.dev.mall

export const activities = new Hono()
  .get('/v1/activity/customer/qr-code-info/:scene', (context) =>
    ok<SceneQuery>(context, {
      url: '/pages/activity/detail',
      format: 'RETAIL',
      mallId: lbsId,
      groupId: brandId,
      id: context.req.param('scene'),
    }),
  )
  .get('/v1/activity/order/status/:orderNo', signedIn, (context) =>
    context.json<ActivityOrderState>({
      paymentState: isPartnerOrderPaid(context.req.param('orderNo')) ? 'PAID' : 'WAIT_PAY',
    }),
  )

export const coupons = new Hono()
  .get('/v1/coupon/qr-code-info/:scene', (context) =>
    ok<SceneQuery>(context, {
      url: '/pages/coupon/detail',
      format: 'RETAIL',
      lbsId,
      id: context.req.param('scene'),
    }),
  )
  .get('/v1/order/:orderNo', signedIn, (context) => {
    const orderNo = context.req.param('orderNo')
    const isPaid = isPartnerOrderPaid(orderNo)
    return context.json<CouponOrderState>(
      isPaid ? { issueState: 2, exRecordIds: `${orderNo}#gift`, couponCodes: orderNo } : { issueState: 1 },
    )
  })
  .get('/v1/:vipcode/coupons/available-count', signedIn, (context) => context.json(3))
