import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import { html } from 'hono/html'
import { CUSTOMER_SERVICE_PHONE, FLAGSHIP_PROJECT } from '../../src/environment/settings'
import { pdf } from '../world/invoiceFiles'
import { openPartnerOrder } from '../world/partnerOrders'
import { companiesOf } from '../world/sites'
import { depositDue, leaseSite, reservationForm } from './itemLease'
import { openCardOrder, paidCardRecord } from './monthlyParking'

const LESSOR = companiesOf(FLAGSHIP_PROJECT).propertyDeveloperCo

const SITES: Record<string, string> = {
  coupons: '领券中心 · Coupons',
  events: '热门活动 · Events',
  feedback: '意见反馈 · Feedback',
  'find-car': '反向寻车 · Find my car',
  lease: '物品租借 · Item lease',
  'monthly-parking': '月泊服务 · Monthly parking',
  points: '积分商城 · Points mall',
  questionnaires: '问卷 · Questionnaires',
  robots: '机器人服务 · Robots',
  spaces: '灵活空间 · Flexible spaces',
  'special-offers': '优惠买单 · Special offers',
  tparking: '临时停车 · Temporary parking',
}

interface Request {
  label: string
  /** The message that the site posts to the app. */
  record: unknown
}

const openPage = (path: string, fields: Record<string, unknown> = {}) => ({
  openPage: `${path}?${Object.entries(fields)
    .map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`)
    .join('&')}`,
})

/** Some sites add an unwanted character to their values (`ending`). */
function weixinOrder(sessionId: string, ending = ''): Record<string, string> {
  const order = {
    timeStamp: String(Math.floor(Date.now() / 1000)),
    nonceStr: randomUUID(),
    package: `prepay_id=wx${sessionId}`,
    signType: 'MD5',
    paySign: 'c2FtcGxl==',
  }
  return Object.fromEntries(Object.entries(order).map(([name, value]) => [name, value + ending]))
}

const SETTINGS: Request = {
  label: '打开 App 设置 · A page of the app',
  record: openPage('/pages/account/setup'),
}

/** Returns what a site can ask the app to do. Each visit makes new orders. */
function requestsOf(site: string, origin: string, query: Record<string, string>): Request[] {
  const pay = (record: unknown): Request => ({ label: '去支付 · Pay', record })
  switch (site) {
    case 'events': {
      const { orderNo, sessionId } = openPartnerOrder()
      const order = { activityRecordId: 'record-7', orderNo, ...weixinOrder(sessionId, '"') }
      const card = {
        foo: '/pages/activity/detail?id=7',
        title: '春日市集',
        name: '春日市集',
        id: '7',
        image: null,
      }
      return [
        pay(openPage('/pages/webView/payment', order)),
        { label: '分享内容 · For the share card', record: card },
      ]
    }
    case 'coupons': {
      const { orderNo, sessionId } = openPartnerOrder()
      const order = { sessionId, orderNo, couponId: 'gift-3', couponBatchId: 'batch-1', isSelectChild: 0 }
      const draw = { activityUrl: '/pages/draw/index?url=spring&format=OFFICE' }
      return [
        pay(openPage('/pages/webView/pointsMallPayment', order)),
        { label: '去抽奖 · Lucky draw', record: { action: 'toLuckyDraw', data: draw } },
        { label: '前往抽奖 · On the way to a draw', record: openPage('/pages/webView/luckyDraw', draw) },
        { label: '回首页 · Home', record: { action: 'TOAPPPAGE', data: { url: '/pages/tabbar/home/home' } } },
      ]
    }
    case 'spaces': {
      const { sessionId } = openPartnerOrder()
      const at = (result: string) => `${origin}/partners/spaces/pages/order/${result}`
      const order = { ...weixinOrder(sessionId), srUrl: at('paid'), frUrl: at('unpaid') }
      return [pay(openPage('/pages/webView/zephraSpaceH5Payment', order))]
    }
    case 'special-offers': {
      const { orderNo, sessionId } = openPartnerOrder()
      const order = { paymentSessionId: sessionId, correlationId: randomUUID(), orderId: orderNo }
      return [
        pay(openPage('/pages/webView/specialOfferPayment', { ...order, expireTime: Date.now() + 900_000 })),
      ]
    }
    case 'lease': {
      const due = depositDue(query)
      const order = due && { paymentSessionId: due.sessionId, co: LESSOR, orderId: due.orderNo }
      return order ? [pay(openPage('/pages/webView/leasePayment', order))] : []
    }
    case 'monthly-parking': {
      const due = openCardOrder(query)
      const order = due && {
        orderNo: due.orderNo,
        paymentSessionId: due.sessionId,
        buildingId: due.buildingId,
      }
      if (order) return [pay(openPage('/pages/package-parking/payment', order))]
      if (query.isLogin === 'false') {
        const signIn = openPage('/pages/package-login/select', { from: 'service', format: 'login' })
        return [{ label: '登录 · Sign in', record: signIn }]
      }
      const orderDetail = paidCardRecord(query)
      const invoicing = { orderDetail, orderType: 'MONTH_PARKING_ORDER' }
      return orderDetail
        ? [
            {
              label: '申请开票 · Invoice',
              record: openPage('/pages/package-profile/invoice/invoicing', invoicing),
            },
          ]
        : []
    }
    case 'tparking': {
      const { orderNo, sessionId } = openPartnerOrder()
      const car = { unlicensed: '0"', vehicleNo: '沪A12345"' }
      // The real site encodes this address twice.
      const invoiceUrl = encodeURIComponent(`${origin}/partners/tparking/invoice.pdf`)
      return [
        pay(
          openPage('/pages/package-parkingFee/payment', { ...weixinOrder(sessionId, '"'), ...car, orderNo }),
        ),
        { label: '查看发票 · Invoice', record: openPage('/pages/package-parkingFee/file', { invoiceUrl }) },
      ]
    }
    default:
      return []
  }
}

/** One page replaces the sites of all partners. It shows the fields that the app has sent in the address. */
export const partners = new Hono()
  .route('/lease', leaseSite)
  .get('/tparking/invoice.pdf', (context) =>
    context.body(pdf({ number: '031002700111', order: 'parking', amount: '12.00' }), 200, {
      'Content-Type': 'application/pdf',
      'Access-Control-Allow-Origin': '*',
    }),
  )
  .get('/:site/*', (context) => {
    const site = context.req.param('site')
    const name = SITES[site]
    if (!name) return context.notFound()
    const requests = [...requestsOf(site, new URL(context.req.url).origin, context.req.query()), SETTINGS]
    const fields = Object.entries(context.req.query())
    return context.html(
      html`<!doctype html>
        <html lang="zh">
          <meta charset="utf-8" />
          <meta name="viewport" content="width=device-width, initial-scale=1" />
          <link rel="icon" href="data:," />
          <title>${name}</title>
          <style>
            body {
              margin: 0;
              padding: 32px 20px;
              background: #f4f7ff;
              color: #333;
              font: 15px/1.5 system-ui;
            }
            h1 {
              margin: 0 0 4px;
              font-size: 22px;
            }
            p {
              margin: 0 0 24px;
              color: #777;
            }
            dl {
              margin: 0;
              padding: 4px 16px;
              border-radius: 12px;
              background: #fff;
            }
            dt {
              padding-top: 12px;
              color: #777;
              font-size: 13px;
            }
            dd {
              margin: 0;
              padding-bottom: 12px;
              overflow-wrap: anywhere;
            }
            dd + dt {
              border-top: 1px solid #eceef4;
            }
            a {
              color: #064c8a;
            }
            button {
              display: block;
              width: 100%;
              min-height: 44px;
              margin: 0 0 12px;
              border: 0;
              border-radius: 22px;
              background: #064c8a;
              color: #fff;
              font: inherit;
            }
          </style>
          <h1>${name}</h1>
          <p>
            合作伙伴的网站 · A partner's site<br />${context.req.path}<br />
            客服 · Service: <a href="tel:${CUSTOMER_SERVICE_PHONE}">${CUSTOMER_SERVICE_PHONE}</a>
          </p>
          ${site === 'lease' ? reservationForm(context.req.query()) : ''}
          ${requests.map(
            ({ label, record }) =>
              html`<button
                data-record="${JSON.stringify(record)}"
                onclick="parent.postMessage(JSON.parse(this.dataset.record), '*')"
              >
                ${label}
              </button>`,
          )}
          ${
            fields.length > 0
              ? html`<dl>
                  ${fields.map(
                    ([field, value]) =>
                      html`<dt>${field}</dt>
                        <dd>${value || '—'}</dd>`,
                  )}
                </dl>`
              : ''
          }
        </html>`,
    )
  })
