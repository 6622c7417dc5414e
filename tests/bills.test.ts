import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import {
  endSessions,
  go,
  leaveForAMoment,
  openApp,
  openSignedIn,
  operate,
  page,
  restartAt,
  see,
  shown,
  signIn,
  tap,
} from './phone.ts'

const BILLS = 'pages/package-profile/property-payment'
const PAID = 'requestPayment:ok'

/** Opens the bills of a home as 138 0000 0001. With the counter's link, it can be any home. */
async function openBills(roomId: string): Promise<Page> {
  const app = await openApp(`/#/${BILLS}/bill-list?fromCounter=true&fromAuthAdd=true&roomId=${roomId}`)
  await signIn(app, '13800000001')
  await tap(app, '去缴费')
  return app
}

async function payWith(app: Page, payOption: string): Promise<void> {
  await tap(app, '去支付')
  await app.getByRole('dialog').getByText(payOption).click()
}

/** The states of all orders that the gateway has for a home. */
async function ordersOf(app: Page, buildingId: string, roomId: string): Promise<string[]> {
  await go(app, `/${BILLS}/payment-record?buildingId=${buildingId}&roomId=${roomId}`)
  const states = app.locator(`${shown} article .status`)
  await states.first().waitFor()
  return states.allInnerTexts()
}

test('two of three bills are chosen and paid together, and their order gets an invoice', async () => {
  const app = await openApp(`/#/${BILLS}/bill-list?fromCounter=true&roomId=b-104-0801`)
  await signIn(app, '13800000001')
  const total = app.locator(`${shown} .total`)
  await page(app).getByRole('checkbox', { name: '全选' }).click()
  expect(await total.innerText()).toContain('¥0.00')
  for (const fee of ['管理费', '电费']) {
    await page(app).getByRole('checkbox', { name: fee }).click()
  }
  expect(await total.innerText()).toContain('¥685.14')
  await tap(app, '去缴费')

  // A second tap doesn't make a second order.
  await page(app).getByRole('button', { name: '去支付' }).dblclick()
  await app.getByRole('dialog').getByText('微信支付').click()
  await app.getByText(PAID).click()
  await see(app, '您已经完成支付')
  await app.goBack()
  await see(app, '此帐不支持线上支付')
  await tap(app, '缴费记录')
  const latest = app.locator(`${shown} article`).first()
  expect(await latest.innerText()).toMatch(/已完成[^]*¥685.14/)
  expect(await page(app).getByText('¥685.14').count()).toBe(1)

  await latest.getByText('查看详情').click()
  await tap(app, '申请开票')
  await page(app).getByPlaceholder('填写需要开具发票的名称').fill('林予安')
  await page(app).getByPlaceholder('用于收取电子发票').fill('yuan.lin@sailfar.example')
  await tap(app, '提交申请')
  const file = app.waitForEvent('download')
  await page(app).getByText('OFD').click()
  expect((await file).suggestedFilename()).toMatch(/\.ofd$/)
})

test('a payment is in progress until the services return its result', async () => {
  const app = await openBills('b-104-1502')
  await payWith(app, '微信支付')
  await app.getByText(PAID).waitFor()
  await operate(app, 'Answers of all services', 'the page of a Wi-Fi')
  await app.getByText(PAID).click()
  await see(app, '支付处理中')
  await operate(app, 'Answers of all services', 'normal')
  await see(app, '您已经完成支付')
  expect(await ordersOf(app, 'b-104', 'b-104-1502')).toEqual(['已完成'])
})

test("after a reload during a payment, the order is still there and can't be paid twice", async () => {
  const app = await openBills('b-108-0501')
  await payWith(app, '支付宝支付')
  const order = await app.getByRole('dialog').filter({ hasText: PAID }).innerText()
  await app.reload()
  await see(app, '还没有收到支付结果')
  await tap(app, '去支付')
  await app.getByRole('button', { name: '继续等待' }).click()
  await app.request.post(new URL('/operator/payments', app.url()).href, { data: order })
  await tap(app, '刷 新')
  await see(app, '已完成')
  expect(await ordersOf(app, 'b-108', 'b-108-0501')).toEqual(['已完成'])
})

test('if the payment app is missing or the user cancels the payment, the order stays open until it is cancelled', async () => {
  const app = await openBills('b-105-0301')
  await app.evaluate(() => localStorage.setItem('DEVICE_ANSWERS', '{"weixin":"not installed"}'))
  await payWith(app, '微信支付')
  await app.getByText('请安装”微信“APP').waitFor()
  await app.getByRole('dialog').getByText('支付宝支付').click()
  await app.getByText('requestPayment:fail cancel 6001').click()
  await see(app, '待支付，剩余')
  expect(await ordersOf(app, 'b-105', 'b-105-0301')).toEqual(['待支付'])

  await tap(app, '去支付')
  await tap(app, /^取消$/)
  await see(app, '用户取消')
  await app.goBack()
  await see(app, '已取消')
  expect(await app.locator(`${shown} article`).count()).toBe(1)
})

test("a counter's link leads a new user to the bills of their home, after they have signed in and applied for an identity", async () => {
  const app = await openApp(`/#/${BILLS}/bill-list?fromCounter=true&roomId=b-104-1501`)
  // A user who leaves the sign-in page isn't sent there again automatically.
  await see(app, '取消登录')
  await app.goBack()
  await app.getByRole('dialog').getByText('去注册').click()
  await signIn(app, '13900000031')
  await tap(app, '跳过')
  await page(app).getByPlaceholder('请输入姓名').fill('许知远')
  await tap(app, '提交')
  await tap(app, /^返回$/)
  await see(app, '1501')
  await see(app, '物业管理费')
  expect(await app.getByRole('dialog').count()).toBe(0)
})

test("after a counter's link, a user with another home sees the bills of the new one", async () => {
  const app = await openSignedIn(
    `/${BILLS}/bill-list?fromCounter=true&roomId=b-104-1502`,
    '13800000001',
    '1002',
  )
  await app.getByRole('dialog').getByText('去注册').click()
  await page(app).getByPlaceholder('请输入姓名').fill('林予安')
  await tap(app, '提交')
  await page(app).getByRole('radio', { name: '1502', checked: true }).waitFor()
})

test("a counter's link leads to the bills of its home also when other bills were open", async () => {
  const app = await openSignedIn(`/${BILLS}/bill-list?source_type=消息页`, '13800000002')
  await see(app, '当前暂无账单数据')
  await go(app, `/${BILLS}/bill-list?fromCounter=true&authAdd=true&roomId=b-104-1502`)
  await page(app).getByPlaceholder('请输入姓名').fill('许知远')
  await tap(app, '提交')
  await see(app, '身份认证申请提交成功')
  await app.goBack()
  await see(app, '1502')
})

test('a message about the home at another site opens its bills, with the name of that site', async () => {
  const app = await openSignedIn(`/${BILLS}/bill-list?source_type=消息页`, '13800000001', '1201')
  await page(app).getByRole('heading', { name: '澜湾', exact: true }).waitFor()
})

test('a bill is paid from its message, while the app is at a site of another project', async () => {
  const app = await openSignedIn('/pages/account/message-list', '13800000011', '1201')
  await page(app).getByRole('tab', { name: '消息' }).click()
  await tap(app, '云间府-0201 有新的物业账单')
  await page(app).getByRole('radio', { name: '云间府' }).click()
  await see(app, '0201')
  await tap(app, '去缴费')
  await see(app, /云间 云间府-/)
  await payWith(app, '微信支付')
  await app.getByText(PAID).click()
  await see(app, '您已经完成支付')
  expect(await ordersOf(app, 'b-1301', 'b-1301-0201')).toEqual(['已完成', '待支付'])
})

test("if WeChat doesn't know the flat, automatic payment is still offered, and a message gives the reason", async () => {
  const app = await openApp('/#/pages/account/setup')
  await see(app, 'Version')
  await operate(app, "WeChat's life payment", 'knows no room')
  await go(app, `/${BILLS}/bill-list?fromCounter=true&roomId=b-104-0801`)
  await signIn(app, '13800000001')
  await app.getByText('微信支付生活缴费billKey加载失败').waitFor()
  await see(app, '立即开通')
})

test('after a new sign-in, the chosen home is still selected, and the bills can be chosen again', async () => {
  const app = await openSignedIn(`/${BILLS}/bill-list`, '13800000001', '1002')
  const home = page(app).getByRole('radio', { name: '澜湾公寓二座' })
  await home.click()
  await see(app, '0502')
  const fee = page(app).getByRole('checkbox', { name: '管理费' })
  await fee.click()
  await endSessions(app)
  await leaveForAMoment(app)
  await see(app, '登录/注册')
  await operate(app, 'Renewal of tokens', 'allowed')
  await operate(app, 'Access tokens', 'valid')
  await signIn(app, '13800000001')
  await fee.waitFor()
  expect(await Promise.all([home.isChecked(), fee.isChecked()])).toEqual([true, false])
})

test("the home's bill card leads to the bills of the flat that it shows", async () => {
  const app = await openSignedIn('/')
  // The user's first flat has no open bills.
  await app.route('**/bill/payable/lbs*', async (route) => {
    const response = await route.fetch()
    const reply = (await response.json()) as { data: { roomId: string }[] }
    await route.fulfill({
      json: { ...reply, data: reply.data.filter(({ roomId }) => roomId === 'b-108-0502') },
    })
  })
  await restartAt(app, '1002', '/pages/tabbar/home/home')
  await tap(app, '在线支付')
  await page(app).getByRole('radio', { name: '0502', checked: true }).waitFor()
})
