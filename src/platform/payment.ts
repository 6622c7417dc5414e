import { askDevice, presetAnswer } from './devicePanel'

/** The signed order as WeChat Pay takes it, in either of its two forms. */
export type WeixinOrder =
  | {
      appid: string
      noncestr: string
      package: string
      partnerid: string
      prepayid: string
      timestamp: string
      sign: string
    }
  | { timeStamp: string; nonceStr: string; package: string; signType: string; paySign: string }

const PAID = 'requestPayment:ok'
const NOT_INSTALLED = 'requestPayment:fail not installed'

/** Rejects with the platform's own words when the order was not paid; "-2" in them: the user backed out. */
export function payWithWeixin(order: WeixinOrder): Promise<void> {
  return pay('WeChat Pay', order, ['requestPayment:fail cancel -2', 'requestPayment:fail -1'])
}

/**
 * Rejects with the platform's own words when the order was not paid; "6001" in them: the user backed out, "6004": Alipay
 * doesn't know how it ended.
 */
export function payWithAlipay(orderText: string): Promise<void> {
  return pay('Alipay', orderText, [
    'requestPayment:fail cancel 6001',
    'requestPayment:fail 4000',
    'requestPayment:fail 6004',
  ])
}

async function pay(provider: string, order: unknown, failures: string[]): Promise<void> {
  const answer = await askDevice(provider, order, [PAID, ...failures, NOT_INSTALLED])
  const isPaid = answer === PAID
  const isHeard = import.meta.env.MODE === 'prod' || (await reportToOperator(order, isPaid))
  if (!isHeard) await new Promise(() => {})
  if (!isPaid) throw new Error(answer ?? NOT_INSTALLED)
}

/**
 * The payment service hears of a payment from the provider, whether or not the phone has a connection. Beside the local
 * gateway the app reports in the provider's place, as soon as it can. Answers whether the payment app answers.
 */
async function reportToOperator(order: unknown, isPaid: boolean): Promise<boolean> {
  try {
    const url = `/operator/payments${isPaid ? '' : '?given-up'}`
    const { status } = await fetch(url, { method: 'POST', body: JSON.stringify(order) })
    return status !== 202
  } catch {
    if (isPaid) setTimeout(() => void reportToOperator(order, isPaid), 1000)
    return true
  }
}

/** A browser pays through the device panel, which has both apps unless a test says "not installed" beforehand. */
export function isAppInstalled(name: 'weixin' | 'alipay'): boolean {
  return import.meta.env.MODE !== 'prod' && presetAnswer(name) !== 'not installed'
}
