import { askDevice } from './devicePanel'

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

const PAID = 'paid'

/** Rejects with the platform's own words when the order was not paid; "-2" in them: the user backed out. */
export function payWithWeixin(order: WeixinOrder): Promise<void> {
  return pay('WeChat Pay', order, ['requestPayment:fail cancel -2', 'requestPayment:fail -1'])
}

/** Rejects with the platform's own words when the order was not paid; "6001" in them: the user backed out. */
export function payWithAlipay(orderText: string): Promise<void> {
  return pay('Alipay', orderText, ['requestPayment:fail cancel 6001', 'requestPayment:fail 4000'])
}

async function pay(provider: string, order: unknown, failures: string[]): Promise<void> {
  const answer = await askDevice(provider, order, [PAID, ...failures])
  if (answer !== PAID) throw new Error(answer ?? 'requestPayment:fail not installed')
  // The payment service hears of it from the provider; here the app reports in its place.
  await fetch('/operator/payments', { method: 'POST', body: JSON.stringify(order) })
}
