import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import type {
  AlipayTransaction,
  DirectDebitConfig,
  PayOption,
  PayOptionName,
  WeixinTransaction,
} from '../../src/apis/payment'
import { Choice } from '../operator/choices'
import { ok, refuse } from '../reply'
import { signedIn } from '../session'
import { isCompanyOf } from '../world/sites'

interface PaymentSession {
  payOption: PayOptionName
  settle(payOption: PayOptionName): void
}

const sessions = new Map<string, PaymentSession>()

/** The order of each session. Kept after the session has closed. */
const orders = new Map<string, string>()

/** How often each order was charged. More than once is an error of the app. */
export const charges = new Map<string, number>()

const options = new Choice('Payment options', ['all', 'one'])
const lifePayment = new Choice("WeChat's life payment", ['knows all rooms', 'knows no room'])
const apps = new Choice('Payment apps', ['answer', 'never answer'])

/** Sessions that were paid, but not confirmed yet. */
const received = new Set<string>()

const confirmation = new Choice(
  'Payments',
  ['are confirmed at once', 'are confirmed after 10 seconds', 'are never confirmed'],
  (option) => option === 'are confirmed at once' && received.forEach(confirm),
)

const opened = new Choice('New payment sessions', ['have an id', 'have none'])

/** Opens a payment session for an order. Calls `settle` when it is paid. */
export function openPaymentSession(order: string, settle: PaymentSession['settle']): string {
  if (opened.value === 'have none') return ''
  const id = randomUUID()
  orders.set(id, order)
  sessions.set(id, { payOption: 'WECHATPAY', settle })
  return id
}

/** For orders that were cancelled or have timed out. */
export function closePaymentSession(id: string): void {
  sessions.delete(id)
  received.delete(id)
}

/** For orders whose amount has changed: a session is about one amount. */
export function closePaymentSessionsOf(order: string): void {
  for (const [session, known] of orders) if (known === order) closePaymentSession(session)
}

/** The device panel posts each paid order here. The text contains the id of its session. */
export const paymentApps = new Hono().post('/', async (context) => {
  const order = await context.req.text()
  const isPaid = context.req.query('given-up') === undefined
  const known = [...orders].find(([session]) => order.includes(session))
  if (known && isPaid) charges.set(known[1], (charges.get(known[1]) ?? 0) + 1)
  const id = known?.[0]
  if (id && isPaid && sessions.has(id)) {
    received.add(id)
    if (confirmation.value === 'are confirmed at once') confirm(id)
    if (confirmation.value === 'are confirmed after 10 seconds') setTimeout(() => confirm(id), 10_000)
  }
  return context.body(null, apps.value === 'answer' ? 204 : 202)
})

function confirm(id: string): void {
  const session = sessions.get(id)
  closePaymentSession(id)
  session?.settle(session.payOption)
}

export const payment = new Hono()
  .get('/v1/services/pay-options', signedIn, (context) => {
    const { projectId, companyCode, productType } = context.req.query()
    if (!isCompanyOf(projectId, companyCode)) return context.json<PayOption[]>([])
    const names: PayOptionName[] = ['WECHATPAY', 'ALIPAY']
    if (productType === 'BILLING') names.push('ALIPAY_WITHHOLDING', 'WECHATPAY_DIRECT_DEBIT')
    const offered = options.value === 'one' ? names.slice(0, 1) : names
    return context.json<PayOption[]>(offered.map((name) => ({ name })))
  })
  .post('/v1/services/session/:sessionId/transactions', async (context) => {
    const id = context.req.param('sessionId')
    const session = sessions.get(id)
    if (!session) return refuse(context, '700010', { zh: '支付已失效', en: 'This payment is no longer open' })
    const { appId, payOption } = await context.req.json<{ appId: string; payOption: PayOptionName }>()
    session.payOption = payOption
    return ok(context, {
      params: payOption === 'WECHATPAY' ? weixinOrder(id) : alipayOrder(id, appId),
    })
  })
  .get('/v1/services/direct_debits/co/:company/wechat_life/config', (context) =>
    context.json<DirectDebitConfig | null>(
      isCompanyOf(context.req.query('projectId'), context.req.param('company'))
        ? {
            companyCode: context.req.param('company'),
            merchantAccount: '1600000001',
            institutionId: 'velmora_property',
            cityId: '310000',
            paymentItemIds: {
              APP: 'bills-app',
              OFFICIAL_ACCOUNT: 'bills-account',
              MINI_PROGRAM: 'bills-mini',
            },
          }
        : null,
    ),
  )
  .post('/v1/services/direct_debits/psp/wechatpay/user/:userId/room/:roomId/proxy', signedIn, (context) =>
    context.json(
      lifePayment.value === 'knows all rooms'
        ? { billKey: `${context.req.param('userId')}-${context.req.param('roomId')}` }
        : null,
    ),
  )

function weixinOrder(sessionId: string): WeixinTransaction {
  return {
    nonceStr: randomUUID(),
    package: 'Sign=WXPay',
    partnerid: '1600000001',
    prepayid: `wx${sessionId}`,
    timestamp: String(Math.floor(Date.now() / 1000)),
    sign: 'sample-signature',
  }
}

function alipayOrder(sessionId: string, appId: string): AlipayTransaction {
  const order = new URLSearchParams({
    app_id: appId,
    method: 'alipay.trade.app.pay',
    biz_content: JSON.stringify({ subject: 'VELMORA+', out_trade_no: sessionId }),
    sign: 'sample-signature',
  })
  return { response_text: Buffer.from(order.toString()).toString('base64') }
}
