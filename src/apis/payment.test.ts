import { beforeEach, expect, test, vi } from 'vitest'
import { payWithAlipay, payWithWeixin } from '@/platform/payment'
import '@/store'
import { get, post } from './config/request'
import { getBuilding } from './hiveView'
import { getPayOptionsAPI, requestPayment, type PayOptionName, type ProductType } from './payment'

vi.mock('@/platform/payment')
vi.mock('./config/request')
vi.mock('./hiveView')

const signedOrder = 'subject=物业费&sign=secret'

beforeEach(() => {
  const params = { response_text: Buffer.from(signedOrder).toString('base64') }
  vi.mocked(post.record).mockResolvedValue({ params })
})

/** The app doesn't support the last two. */
const OPTIONS = [{ name: 'ALIPAY' }, { name: 'WECHATPAY' }, { name: 'PAY_BY_FACE' }, {}]

function stubServices(company: string, accepted: string[]) {
  vi.mocked(getBuilding).mockResolvedValue({
    building: { propertyManagementCo: company, projectId: '200' },
  } as Awaited<ReturnType<typeof getBuilding>>)
  vi.mocked(get.list).mockImplementation(async (url: string) =>
    url.includes('/pay-options') ? OPTIONS : accepted,
  )
}

test.each<[ProductType, string[], string[]]>([
  ['BILLING', ['微信支付', '现金'], ['WECHATPAY']],
  ['BILLING', [], []],
  ['MAINTENANCE', [], ['ALIPAY', 'WECHATPAY']],
])('%s for a payee that accepts %j can be paid by %j', async (productType, accepted, names) => {
  stubServices('PM01', accepted)
  const options = await getPayOptionsAPI('100', productType, 'b-1', '')
  expect(options.map(({ name }) => name)).toEqual(names)
  // The current site belongs to another project.
  const asked = vi.mocked(get.list).mock.calls.map(([url, query]) => JSON.stringify([url, query]))
  expect(asked.every((request) => request.includes('200'))).toBe(true)
})

test('without a payee there are no options, and no request is sent', async () => {
  stubServices('', [])
  expect(await getPayOptionsAPI('100', 'MAINTENANCE', 'b-1', '')).toEqual([])
  expect(get.list).not.toHaveBeenCalled()
})

test.each<[PayOptionName, string, string | undefined]>([
  ['WECHATPAY', 'requestPayment:fail -2', 'requestPayment:cancel'],
  ['WECHATPAY', 'requestPayment:fail -1', undefined],
  ['ALIPAY', 'requestPayment:fail 6001', 'requestPayment:cancel'],
  ['ALIPAY_WITHHOLDING', 'requestPayment:fail 62001', 'requestPayment:cancel'],
  ['ALIPAY', 'requestPayment:fail -2', undefined],
])('%s that ends with "%s" is %s', async (payOption, errMsg, outcome) => {
  vi.mocked(payWithWeixin).mockRejectedValue(new Error(errMsg))
  vi.mocked(payWithAlipay).mockRejectedValue(new Error(errMsg))
  const payment = requestPayment('session-1', payOption)
  if (outcome) expect(await payment).toEqual({ errMsg: outcome, payOption })
  else await expect(payment).rejects.toMatchObject({ message: errMsg, payOption })
})

test('an option without a payment app starts nothing', async () => {
  await expect(requestPayment('session-1', 'WECHATPAY_DIRECT_DEBIT')).rejects.toHaveProperty('message')
  expect(post.record).not.toHaveBeenCalled()
})

test('each payment has its own correlation id', async () => {
  expect(await requestPayment('session-1', undefined, { correlationId: 'id-1' })).toEqual({
    errMsg: 'requestPayment:ok',
    payOption: 'WECHATPAY',
  })
  await requestPayment('session-2')
  const headers = vi.mocked(post.record).mock.calls.map(([, , config]) => config?.header)
  expect(headers).toEqual([{ X_Correlation_Id: 'id-1' }, undefined])
})

test("the payment app doesn't open if the user has left while the order was signed", async () => {
  expect(await requestPayment('session-1', 'WECHATPAY', { mayOpen: () => false })).toMatchObject({
    errMsg: 'requestPayment:cancel',
  })
  expect(payWithWeixin).not.toHaveBeenCalled()
})

test('the signed order is passed to Alipay and never logged', async () => {
  const logs = (['log', 'info', 'debug', 'warn', 'error'] as const).map((level) => vi.spyOn(console, level))
  await requestPayment('session-1', 'ALIPAY')
  expect(payWithAlipay).toHaveBeenCalledWith(signedOrder)
  for (const log of logs) expect(log).not.toHaveBeenCalled()
})
