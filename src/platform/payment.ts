import { askDevice, presetAnswer } from './devicePanel'

/** A signed order in one of the two forms that WeChat Pay accepts. */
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

/** Rejects with the platform's message if the order wasn't paid. "-2" in it means that the user cancelled. */
export function payWithWeixin(order: WeixinOrder): Promise<void> {
  return pay('WeChat Pay', order, ['requestPayment:fail cancel -2', 'requestPayment:fail -1'])
}

/**
 * Rejects with the platform's message if the order wasn't paid. "6001" in it means that the user cancelled, "6004" that
 * Alipay doesn't know the result.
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
  const isAnswered = import.meta.env.MODE === 'prod' || (await reportToOperator(order, isPaid))
  if (!isAnswered) await new Promise(() => {})
  if (!isPaid) throw new Error(answer ?? NOT_INSTALLED)
}

/**
 * Reports a payment to the local gateway, as the provider would to the real payment service, also when the phone is
 * offline. Returns true if the payment app is set to answer.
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

/** In a browser, the device panel replaces both apps, unless a test has stored "not installed". */
export function isAppInstalled(name: 'weixin' | 'alipay'): boolean {
  return import.meta.env.MODE !== 'prod' && presetAnswer(name) !== 'not installed'
}
