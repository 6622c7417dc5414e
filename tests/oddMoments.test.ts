import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import {
  arrives,
  endSessions,
  go,
  holdBack,
  openApp,
  openSignedIn,
  operate,
  page,
  restartAt,
  see,
  signIn,
  tap,
} from './phone.ts'

/** What can happen between the steps of the other journeys. */

const HOME = '/pages/tabbar/home/home'

/** Fills in the form, up to the button that books the repair. */
async function writeRepair(app: Page, what: string): Promise<void> {
  await tap(app, '发起报修')
  await page(app).getByPlaceholder('请详尽填写报修内容').fill(what)
  await tap(app, '下一步')
  await page(app).getByPlaceholder('请输入联系电话').fill('13800000001')
}

const openRepairs = () => openSignedIn('/pages/package-repair/index/index', '13800000001', '1002')

test('if another user signs in over an open form, nothing of the last user is shown, sent or stored', async () => {
  const app = await openSignedIn('/pages/package-profile/personal-detail/personal-update?type=name')
  const changes: string[] = []
  app.on('request', (call) => call.url().endsWith('/users/renovate') && changes.push(call.method()))
  await page(app).getByPlaceholder('请输入姓名').fill('别人的名字')
  await endSessions(app)
  await tap(app, '完成')
  await see(app, '登录/注册')
  await operate(app, 'Renewal of tokens', 'allowed')
  await operate(app, 'Access tokens', 'valid')
  await signIn(app, '13800000002')
  await app.getByRole('status').getByText('账号已更换').waitFor()
  await arrives(app, HOME)
  expect(changes).toEqual([])
})

test("a success is shown on any page, and the user's list contains the order", async () => {
  const app = await openRepairs()
  await writeRepair(app, '走廊的灯闪烁')
  const release = await holdBack(app, /repair-orders$/)
  await tap(app, '立即预约')
  for (const place of ['creat-repair', 'package-repair/index']) {
    await app.goBack()
    await app.waitForFunction((path) => location.hash.includes(path), place)
  }
  await tap(app, '查看全部报修订单')
  release()
  await app.getByRole('status').getByText('提交成功').waitFor()
  await see(app, '走廊的灯闪烁')
})

test("a sent form doesn't appear again, even if a link has opened another page meanwhile", async () => {
  const app = await openSignedIn('/pages/package-repair/list/list', '13800000001', '1002')
  await tap(app, '去评价')
  await page(app).getByRole('textbox').fill('修得很快')
  const release = await holdBack(app, /\/review$/)
  await tap(app, '提交')
  await go(app, '/pages/package-profile/language-switch/language-switch')
  await see(app, 'English')
  release()
  await app.getByRole('status').getByText('评价成功').waitFor()
  await app.goBack()
  await arrives(app, '/pages/package-repair/list/list')
})

test('a repair that the user has begun stays with its home when a link leads to another site and back', async () => {
  const app = await openRepairs()
  await tap(app, '发起报修')
  await page(app).getByPlaceholder('请详尽填写报修内容').fill('水管漏水')
  await go(app, '/pages/package-profile/space/space?lbsId=1001')
  await see(app, '灵活工位')
  await app.goBack()
  await see(app, '澜湾公寓')
  await tap(app, '下一步')
  await page(app).getByPlaceholder('请输入联系电话').waitFor()
})

test('after a lost response, the user checks the list before they book again', async () => {
  const app = await openRepairs()
  await writeRepair(app, '阳台漏雨')
  await operate(app, 'Answers of all services', 'lost after a change')
  await tap(app, '立即预约')
  await app.getByRole('button', { name: '查看列表' }).click()
  await see(app, '阳台漏雨')
  expect(await page(app).locator('article', { hasText: '阳台漏雨' }).count()).toBe(1)
})

test('after a lost response about a repair at another site, the user checks the repair itself', async () => {
  const app = await openSignedIn(
    '/pages/repair/detail-repair/detail-repair?id=R20250601003',
    '13800000001',
    '1201',
  )
  await tap(app, '去评价')
  await page(app).getByRole('textbox').fill('修得很快')
  await operate(app, 'Answers of all services', 'lost after a change')
  await tap(app, '提交')
  await app.getByRole('button', { name: '查看列表' }).click()
  await see(app, '修得很快')
})

test('on a slow network, only the last of two taps opens a page', async () => {
  const app = await openApp('/#/pages/account/account')
  await page(app).getByText('设置').waitFor()
  const release = await holdBack(app, /\/assets\//)
  await page(app).getByText('设置').click()
  await page(app).getByText('注册/登录').click()
  release()
  await see(app, '登录/注册')
  await app.goBack()
  await arrives(app, '/pages/account/account')
})

test.each([
  ['/pages/account/account', /pageType=my/, '个人信息', '访客凭证'],
  ['/pages/access/my-access-list/my-access-list', /switch\/visitor/, '全部接待', '去添加访客邀请'],
  ['/pages/package-repair/index/index', /isToday=true/, '拨打物业热线', '今日暂无报修预约'],
  ['/pages/package-profile/space/space', /isToday=true/, '灵活工位', /今日无预约|今日预约\(/],
  ['/pages/package-parking/service', /parking-record/, '我的订单', '停放中'],
])('on %s, a late response moves nothing that the user may tap', async (path, call, target, late) => {
  const app = await openSignedIn('/pages/package-profile/language-switch/language-switch')
  const release = await holdBack(app, call)
  await restartAt(app, '1001', path)
  const found = page(app).getByText(target).first()
  await found.waitFor()
  // The response may show the same text elsewhere, too.
  const button = (await found.elementHandle())!
  const place = await button.boundingBox()
  release()
  await see(app, late)
  expect(await button.boundingBox()).toEqual(place)
})
