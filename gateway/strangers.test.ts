import { expect, test } from 'vitest'
import { gateway } from '.'
import { issueTokens } from './session'
import { userWith } from './world/people'

/** Requests something as a user with homes and an office in several projects. */
async function ask(method: string, path: string): Promise<unknown> {
  const { access_token } = issueTokens(userWith('13800000011'))
  const headers = { authorization: `Bearer ${access_token}` }
  const body = (await (await gateway.request(`/api${path}`, { method, headers })).json()) as unknown
  const { code, data } = body as { code?: string; data?: unknown }
  return code === '200404' ? 'refused' : (data ?? body)
}

test.each([
  ['GET', '/billing/v1/c/bill/queryPaymentInfo/bill-order-1'],
  ['POST', '/billing/v1/c/apt/pay/cancelPayment/bill-order-2'],
  ['GET', '/repair/v1/c/repair/repair-orders/R20250601001'],
  ['PUT', '/repair/v1/c/repair/repair-orders/R20250601002/payment'],
  ['GET', '/monthly-parking/v1/month-parking-orders/parking-1'],
  ['POST', '/monthly-parking/v1/month-parking-orders/parking-8/payment-session'],
  ['GET', '/smart-flexible-space/v1/flexible-space-orders/space-order-1'],
  ['GET', '/customized-process/v1/req/detail/request-1'],
])("another user's order is refused: %s %s", async (method, path) => {
  expect(await ask(method, path)).toBe('refused')
})

const PAY_OPTIONS = '/payment/v1/services/pay-options?productType=MAINTENANCE'

test.each([
  [
    'payment options',
    `${PAY_OPTIONS}&projectId=100&companyCode=PM01`,
    `${PAY_OPTIONS}&projectId=150&companyCode=PM01`,
  ],
  [
    'invoice types',
    '/invoice/v1/projects/100/companies/PD01/tax_configs',
    '/invoice/v1/projects/150/companies/PD01/tax_configs',
  ],
  [
    'open bills',
    '/billing/v1/c/bill/payable/b-1501/b-1501-0701',
    '/billing/v1/c/bill/payable/b-1301/b-1501-0701',
  ],
])('%s are only returned in their own project', async (_, there, elsewhere) => {
  expect(await ask('GET', there)).not.toEqual([])
  expect(await ask('GET', elsewhere)).toEqual([])
})
