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
  if (answer !== PAID) throw new Error(answer ?? NOT_INSTALLED)
  if (import.meta.env.MODE !== 'prod') await reportToOperator(order)
}

/**
 * The payment service hears of a payment from the provider, whether or not the phone has a connection. Beside the local
 * gateway the app reports in the provider's place, as soon as it can.
 */
async function reportToOperator(order: unknown): Promise<void> {
  try {
    await fetch('/operator/payments', { method: 'POST', body: JSON.stringify(order) })
  } catch {
    setTimeout(() => void reportToOperator(order), 1000)
  }
}

/** A browser pays through the device panel, which has both apps unless a test says "not installed" beforehand. */
export function isAppInstalled(name: 'weixin' | 'alipay'): boolean {
  return import.meta.env.MODE !== 'prod' && presetAnswer(name) !== 'not installed'
}
