import { Hono } from 'hono'
import type { ActivityOrderState, CouponOrderState, SceneReply } from '../../src/apis/community'
import { FLAGSHIP_SITES } from '../../src/environment/settings'
import { signedIn } from '../session'
import { isPartnerOrderPaid } from '../world/partnerOrders'

const { lbsId, brandId } = FLAGSHIP_SITES.dev.mall

export const activities = new Hono()
  .get('/v1/activity/customer/qr-code-info/:scene', (context) => {
    const id = context.req.param('scene')
    return context.json<SceneReply>(
      id.startsWith('old-')
        ? { code: '0', message: 'success', errorMessage: '二维码已失效' }
        : {
            code: '0',
            data: { url: '/pages/activity/detail', format: 'RETAIL', mallId: lbsId, groupId: brandId, id },
          },
    )
  })
  .get('/v1/activity/order/status/:orderNo', signedIn, (context) =>
    context.json<ActivityOrderState>({
      paymentState: isPartnerOrderPaid(context.req.param('orderNo')) ? 'PAID' : 'WAIT_PAY',
    }),
  )

export const coupons = new Hono()
  .get('/v1/coupon/qr-code-info/:scene', (context) => {
    const id = context.req.param('scene')
    // This service sends no `code`, and the address is encoded as in a link.
    const url = encodeURIComponent('/pages/coupon/detail?from=code')
    return context.json<SceneReply>(
      id.startsWith('old-') ? { msg: '优惠券已下架' } : { data: { url, format: 'RETAIL', lbsId, id } },
    )
  })
  .get('/v1/order/:orderNo', signedIn, (context) => {
    const orderNo = context.req.param('orderNo')
    const isPaid = isPartnerOrderPaid(orderNo)
    return context.json<CouponOrderState>(
      isPaid ? { issueState: 2, exRecordIds: `${orderNo}#gift`, couponCodes: orderNo } : { issueState: 1 },
    )
  })
  .get('/v1/:vipcode/coupons/available-count', signedIn, (context) => context.json(3))
