import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { dialog, go, openApp, openSignedIn, operate, page, question, see, signIn, tap } from './phone.ts'

async function openInvoices(): Promise<Page> {
  const app = await openApp('/#/pages/package-profile/invoice/result?orderNo=bill-order-3&orderType=BILLING')
  await signIn(app, '13800000001')
  await see(app, '购买方')
  return app
}

/** Opens the invoice form for a paid order of the flat that a company rents. */
async function openInvoicing(app: Page, orderNo: string): Promise<void> {
  const order = { orderNo, paidFee: 538.8, buildingId: 'b-108', roomId: 'b-108-0502' }
  const fields = `orderDetail=${encodeURIComponent(JSON.stringify(order))}&orderType=BILLING`
  await go(app, `/pages/package-profile/invoice/invoicing?${fields}`)
}

const seeFirstType = (app: Page) => page(app).getByRole('button', { name: '发票类型 数电普通发票' }).waitFor()

test('each of several invoices that failed shows its own reason', async () => {
  const app = await openInvoices()
  await see(app, '已开票')
  await tap(app, '失败原因')
  await question(app).getByText('本月开票额度已用完').waitFor()
})

test("an order that has got its invoice from another phone isn't invoiced again", async () => {
  const app = await openInvoices()
  await openInvoicing(app, 'bill-order-3')
  await question(app).getByRole('button', { name: '查看发票' }).click()
  await see(app, '购买方')
})

test('a company picks its title, and reads why its invoice has failed', async () => {
  const app = await openInvoices()
  await openInvoicing(app, 'bill-order-1')
  await seeFirstType(app)

  // Special invoices are only for companies, and their titles can't be typed here.
  await tap(app, '发票类型')
  await dialog(app).getByText('数电专用发票').click()
  await dialog(app).getByText('确认').click()
  expect(await page(app).getByRole('radio', { name: '个人' }).count()).toBe(0)
  await tap(app, '发票抬头')
  await page(app).getByText('云桥咨询有限公司').click()
  await tap(app, '确定')
  expect(await page(app).getByLabel('税号').isDisabled()).toBe(true)

  await page(app).getByRole('radio', { name: '手机号码' }).click()
  await page(app).getByPlaceholder('请输入您的手机号码').fill('12345')
  await tap(app, '提交申请')
  await page(app).getByRole('alert').getByText('请填写正确的手机号码').waitFor()
  await page(app).getByPlaceholder('请输入您的手机号码').fill('138 0000 0001')

  await operate(app, 'Invoices', 'fail')
  await tap(app, '提交申请')
  await tap(app, '失败原因')
  await question(app).getByText('购买方税号有误').waitFor()
})

test('a title is offered again until the service has deleted it', async () => {
  const app = await openInvoices()
  // Without knowing whether there is an invoice already, the user can still request one.
  await app.route(/salesbill_nos/, (route) => route.fulfill({ status: 403 }), { times: 2 })
  await openInvoicing(app, 'bill-order-5')
  await page(app).getByPlaceholder('填写需要开具发票的名称').fill('林予安')
  await page(app).getByPlaceholder('用于收取电子发票').fill('yuan.lin@sailfar.example')
  await tap(app, '提交申请')
  await see(app, '购买方')

  await openInvoicing(app, 'bill-order-6')
  await page(app).getByPlaceholder('填写需要开具发票的名称').fill('林予安')
  await page(app).getByLabel('税号').focus()
  expect(await page(app).getByPlaceholder('用于收取电子发票').inputValue()).toBe('yuan.lin@sailfar.example')

  const remove = async () => {
    await tap(app, '删除提示 林予安')
    await question(app).getByText('确定').click()
  }
  await tap(app, '选择发票抬头')
  await operate(app, 'Answers of all services', 'the page of a Wi-Fi')
  await remove()
  await app.getByText('网络').first().waitFor()
  await operate(app, 'Answers of all services', 'normal')
  await see(app, '林予安')
  await remove()
  await page(app).getByText('林予安').waitFor({ state: 'detached' })
})

test("data that the form couldn't load is loaded at the next tap", async () => {
  const app = await openInvoices()
  await app.route(/tax_configs|tenant\/invoices/, (route) => route.fulfill({ status: 403 }), { times: 2 })
  await openInvoicing(app, 'bill-order-6')
  await tap(app, /^发票类型/)
  await seeFirstType(app)
  await page(app).getByRole('radio', { name: '企业' }).click()
  await tap(app, '发票抬头')
  await see(app, '云桥咨询有限公司')
})

test.each([
  ['a parking card', '¥800.00', '/pages/package-order/parking-order-detail?orderNo=parking-1'],
  ['a booked space', '¥75.00', '/pages/package-profile/space/order/detail?orderNo=space-order-0'],
])('%s gets an invoice from the company that was paid', async (_, price, path) => {
  const app = await openSignedIn(path)
  const order = path.includes('parking') ? page(app).frameLocator('iframe') : page(app)
  await order.getByText(/开票/).dispatchEvent('click')
  await see(app, price)
  await page(app).getByRole('button', { name: '发票类型 税控电子普通发票' }).waitFor()
  await page(app).getByPlaceholder('用于收取电子发票').fill('yuan.lin@sailfar.example')
  await page(app).getByPlaceholder('填写需要开具发票的名称').fill('林予安')
  await tap(app, '提交申请')
  await see(app, '购买方')
})
