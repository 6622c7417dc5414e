import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { address, dialog, go, holdBack, openSignedIn, operate, page, restartAt, see, tap } from './phone.ts'

/** Returns how often money was taken for each order. */
const charges = async (app: Page) =>
  Object.values(await (await app.request.get(`${address}/operator/charges`)).json()) as number[]

const PAID = 'requestPayment:ok'

/** Opens a finished repair that has to be paid, from the list. */
async function openRepair(app: Page): Promise<void> {
  await tap(app, '去支付')
  await see(app, '报修订单详情')
}

/** Leaves for the payment app, and returns with the phone's app switcher. */
async function switchApps(app: Page): Promise<void> {
  for (const state of ['hidden', 'visible']) {
    await app.evaluate((visibility) => {
      Object.defineProperty(document, 'hidden', { value: visibility === 'hidden', configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, state)
  }
}

test('a user who leaves while the order is signed, and pays again, is charged once', async () => {
  const app = await openSignedIn('/pages/account/account')
  await operate(app, 'Payment options', 'one')
  await restartAt(app, '1002', '/pages/package-repair/list/list')
  await openRepair(app)
  const release = await holdBack(app, /\/transactions$/)
  await Promise.all([app.waitForRequest(/\/transactions$/), tap(app, '去支付')])
  await app.goBack()
  await see(app, '查看订单')
  release()
  await openRepair(app)
  await tap(app, '去支付')
  await app.getByText(PAID).click()
  await see(app, '支付成功')
  expect(await app.getByText(PAID).count()).toBe(0)
  expect(await charges(app)).toEqual([1])
})

test('if a payment app never answers, the user can continue, and the service decides', async () => {
  const app = await openSignedIn('/pages/account/account')
  await go(
    app,
    '/pages/package-profile/property-payment/bill-list?fromCounter=true&fromAuthAdd=true&roomId=b-104-1502',
  )
  await operate(app, 'Payment apps', 'never answer')
  await operate(app, 'Payments', 'are never confirmed')
  await tap(app, '去缴费')
  await tap(app, '去支付')
  await dialog(app).getByText('微信支付').click()
  await app.getByText(PAID).click()
  await switchApps(app)
  await see(app, '还没有收到支付结果')
  await tap(app, '去支付')
  await app.getByRole('button', { name: '继续等待' }).click()
  await operate(app, 'Payments', 'are confirmed at once')
  await see(app, '您已经完成支付')
  expect(await page(app).getByText('去支付').count()).toBe(0)
  expect(Math.max(...(await charges(app)))).toBe(1)
})

test("a payment whose result Alipay doesn't know is only repeated after a question", async () => {
  const app = await openSignedIn('/pages/package-apply/apply-detail?requestId=request-1')
  await operate(app, 'New payment sessions', 'have none')
  await tap(app, '去支付')
  await app.getByText('支付失败').waitFor()
  await operate(app, 'New payment sessions', 'have an id')
  await tap(app, '去支付')
  await dialog(app).getByText('支付宝支付').click()
  await app.getByText('requestPayment:fail 6004').click()
  await see(app, '还没有收到支付结果')
  await tap(app, '去支付')
  await app.getByRole('button', { name: '我没有支付' }).click()
  await dialog(app).getByText('支付宝支付').click()
  await app.getByText(PAID).click()
  await see(app, '支付成功')
  expect(Math.max(...(await charges(app)))).toBe(1)
})

test("if the chosen time is taken by the user's own unpaid order, they pay that order", async () => {
  const app = await openSignedIn('/pages/account/account')
  await operate(app, 'Time at the spaces', '08:00 today')
  await go(app, '/pages/package-profile/space/detail/detail?id=space-1')
  await see(app, /09:00 - 10:00/)
  await tap(app, '立即预约')
  for (const attempt of ['first', 'second']) {
    await page(app).getByRole('checkbox').click()
    await tap(app, '支付')
    await dialog(app).getByText('微信支付').waitFor()
    if (attempt === 'first') await app.reload()
  }
  await dialog(app).getByText('微信支付').click()
  await app.getByText(PAID).click()
  await see(app, '成功预订灵活工位')
})
