import type { Page, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import {
  back,
  dialog,
  go,
  leaveForAMoment,
  openApp,
  openSignedIn,
  operate,
  operatorPage,
  page,
  see,
  signIn,
  tap,
} from './phone.ts'

const confirm = (app: Page) =>
  dialog(app)
    .getByRole('button', { name: /^确[认定]/ })
    .click()

/** Scans a locker's QR code from the operator's page. */
async function scan(app: Page, door: string): Promise<void> {
  await app.getByLabel('Text of the code').fill(await printedCode(app, door))
  await app.getByText('Answer with this text').click()
}

async function printedCode(app: Page, door: string): Promise<string> {
  const [, text = ''] =
    new RegExp(`Locker ${door},[^]*?(https://[^<\\s]+)`).exec(await operatorPage(app)) ?? []
  return text.replaceAll('&amp;', '&')
}

async function applyFor(app: Page, door: string): Promise<void> {
  await tap(app, '扫描二维码申请储物柜')
  await dialog(app).getByText('七、法律适用与争议解决').waitFor()
  await dialog(app).getByRole('button', { name: '同意并申请' }).click()
  await scan(app, door)
}

test('a locker is reserved, opened and returned', async () => {
  const app = await openSignedIn('/pages/package-profile/locker/locker')
  const apply = (door: string) => applyFor(app, door)
  await apply('B01')
  await app.getByText('非当前LBS储物柜二维码').waitFor()
  // Somebody else has this locker.
  await apply('A14')
  await dialog(app).getByText('申请失败').waitFor()
  await confirm(app)

  await apply('A12')
  await dialog(app).getByText('申请成功').waitFor()
  await confirm(app)
  await dialog(app).getByText('是否立即打开').waitFor()
  await confirm(app)
  await dialog(app).getByText('已打开').waitFor()
  await confirm(app)

  await tap(app, '扫码开柜')
  await scan(app, 'A13')
  await dialog(app)
    .getByText(/^您已在.+申请了一个储物柜/)
    .waitFor()
  await confirm(app)
  await operate(app, 'Doors of the lockers', 'jam')
  await tap(app, '结束使用')
  await confirm(app)
  await dialog(app).getByText('结束失败').waitFor()
  await confirm(app)
  await operate(app, 'Doors of the lockers', 'open')
  await tap(app, '结束使用')
  await confirm(app)
  await app.waitForURL(/tabbar\/home/)

  await go(app, '/pages/package-profile/locker/locker-list')
  await expect.poll(() => page(app).locator('article').count()).toBe(14)
  await page(app).locator('article').first().getByText('提前取出').waitFor()
})

test('a locker that the user has taken on another phone is not returned in place of the one on the page', async () => {
  const [app, other] = [
    await openSignedIn('/pages/package-profile/locker/locker', '13800000003', '1001'),
    await openSignedIn('/pages/package-profile/locker/locker', '13800000003', '1001'),
  ]
  await applyFor(app, 'A12')
  await dialog(app).getByText('申请成功').waitFor()
  await dialog(app).getByRole('button', { name: '关闭' }).click()
  await go(other, '/pages/package-profile/locker/locker')
  await leaveForAMoment(other)
  await tap(other, '结束使用')
  await confirm(other)
  await other.waitForURL(/tabbar\/home/)
  await go(other, '/pages/package-profile/locker/locker')
  await applyFor(other, 'A13')
  await dialog(other).getByText('申请成功').waitFor()

  await tap(app, '结束使用')
  await confirm(app)
  await app.getByText(/您申请的储物柜编号为.*A13/).waitFor()
  await tap(app, '结束使用')
  await confirm(app)
  await app.waitForURL(/tabbar\/home/)
})

test("an agreement stays open while the user leaves the app for a moment, and a late response doesn't hide their new locker", async () => {
  const app = await openSignedIn('/pages/package-profile/locker/locker', '13800000005')
  const question = /item-lease\/v1\/locker\?/
  await tap(app, '扫描二维码申请储物柜')
  const isAnswered = app.waitForResponse(question)
  await leaveForAMoment(app)
  await isAnswered

  // The response "no locker" is calculated before the reservation, but arrives after it.
  let arrive = () => {}
  const isLate = new Promise<void>((resolve) => (arrive = resolve))
  const isOnItsWay = new Promise<void>((resolve) => {
    const delay = async (route: Route) => {
      const response = await route.fetch()
      resolve()
      await isLate
      await route.fulfill({ response })
    }
    void app.route(question, delay, { times: 1 })
  })
  await leaveForAMoment(app)
  await isOnItsWay
  await dialog(app).getByRole('button', { name: '同意并申请' }).click()
  await scan(app, 'A15')
  await see(app, 'A15')
  const late = app.waitForResponse(question)
  arrive()
  await late
  await tap(app, '扫码开柜')
})

test("a locker's QR code leads to its site and, after the sign-in, to the locker", async () => {
  const app = await openApp()
  const entry = `/pages/package-profile/locker/locker?q=${encodeURIComponent(await printedCode(app, 'B01'))}`
  await go(app, entry)
  await see(app, '取消登录')
  await signIn(app, '13800000004')
  await see(app, '您尚未申请储物柜')
  await tap(app, '首页 Home')
  await go(app, entry)
  await dialog(app).getByRole('button', { name: '同意并申请' }).click()
  await dialog(app).getByText('申请成功').waitFor()
  expect(await app.evaluate(() => localStorage.getItem('DEFAULT_LBS_ID'))).toBe('"2001"')
})

test('a reserved locker stays visible when the service fails', async () => {
  const app = await openSignedIn('/pages/package-profile/locker/locker', '13800000008')
  await dialog(app).getByText('申请状态异常').waitFor()
  await confirm(app)
  await tap(app, '申请记录')
  await see(app, '使用中')
  await operate(app, 'Answers of all services', 'the page of a Wi-Fi')
  await back(app)
  const retry = page(app).locator('.tev-list-error')
  await retry.waitFor()
  await see(app, 'A14')
  await operate(app, 'Answers of all services', 'normal')
  await retry.click()
  await retry.waitFor({ state: 'detached' })
})

test('the air quality of two floors, and the garbage of two companies in two months', async () => {
  // Opened by a link, before the phone has a site.
  const app = await openApp('/#/pages/package-profile/env-info/index', { storageState: undefined })
  await signIn(app, '13800000007')
  await page(app).getByRole('img', { name: 'PM2.5 室内：28 优' }).waitFor()
  await tap(app, '1号楼-F18')
  await dialog(app).getByText('3号楼-F5').click()
  await confirm(app)
  await page(app).getByRole('img', { name: 'PM2.5 室内：82 轻度' }).waitFor()
  await see(app, '轻度污染')

  await go(app, '/pages/package-profile/garbage-classify/index')
  const paper = page(app).getByRole('img', { name: /^纸品 / })
  const weight = () => paper.getAttribute('aria-label')
  const thisMonth = await weight()
  await page(app)
    .getByRole('button', { name: /^[A-Z][a-z]+ \d{4}/ })
    .click()
  const lastYear = String(new Date().getFullYear() - 1)
  await dialog(app).getByText(lastYear, { exact: true }).click()
  await confirm(app)
  await expect.poll(weight).not.toBe(thisMonth)
  await page(app).getByRole('radio', { name: /1/, checked: true }).waitFor()
  const first = await weight()
  await tap(app, '青禾设计')
  await dialog(app).getByText('见山建筑').click()
  await confirm(app)
  await see(app, '见山建筑')
  await expect.poll(weight).not.toBe(first)
})

test('the consent to a robot service is withdrawn', async () => {
  const app = await openSignedIn('/pages/robot/agreement-list', '13800000007')
  const service = page(app).locator('article', { hasText: '机器人回收' })
  await service.getByRole('button').click()
  await app.getByText('确认', { exact: true }).click()
  await app.getByText('取消授权成功').waitFor()
  await service.waitFor({ state: 'detached' })
  await see(app, '机器人送餐')
})
