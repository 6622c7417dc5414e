import type { Page, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import {
  address,
  button,
  dialog,
  go,
  holdBack,
  holdToGate,
  leaveForAMoment,
  openApp,
  openSignedIn,
  operate,
  operatorPage,
  page,
  postToOperator,
  see,
  sentCode,
  shown,
  signIn,
  tap,
} from './phone.ts'

const code = `${shown} .pass-picture .code img[src*=svg]`

const codeOn = (app: Page) => app.locator(code).getAttribute('src')

/** Answers the latest visitor's request in the company's name. */
async function decide(app: Page, answer: string): Promise<void> {
  const [, id = ''] = /\/operator\/visits"[^]*?name="id" value="([^"]+)"/.exec(await operatorPage(app)) ?? []
  await postToOperator(app, 'visits', { id, answer })
}

/** Opens the sheet of a row and chooses an entry, or the one that its wheels show. */
async function pick(app: Page, row: string, entry?: string): Promise<void> {
  await tap(app, row)
  const sheet = dialog(app)
  if (entry) await sheet.getByText(entry, { exact: true }).click()
  await sheet.getByRole('button', { name: '确认' }).click()
  await sheet.waitFor({ state: 'detached' })
}

test('two visitors are invited: one passes the gate with the shared card, the other is cancelled', async () => {
  const host = await openApp('/#/pages/access/my-access-list/my-access-list')
  await signIn(host, '13800000001')
  await page(host).getByText('去添加访客邀请').click()
  await tap(host, '提交申请')
  await page(host).getByRole('alert').getByText('请输入您的姓名').waitFor()
  await page(host).getByLabel('姓名').fill('白若溪')
  await pick(host, '性别', '女士')
  await page(host).getByLabel('手机号码').fill('139 0000 0021')
  await tap(host, '提交申请')
  await see(host, '邀请成功')
  // "Back" skips the form, which is finished.
  await host.goBack()

  const card = page(host).getByRole('article').filter({ hasText: '白若溪' }).first()
  await card.getByText('查看详情').click()
  await page(host).getByText('微信分享').click()
  const link = await host.getByRole('link', { name: 'Open it' }).getAttribute('href')
  await host.getByRole('button', { name: 'share:ok' }).click()

  const visitor = await openApp(`/${link}`, { storageState: undefined })
  await visitor.locator(code).waitFor()
  await visitor.clock.install()
  const first = await codeOn(visitor)
  await visitor.clock.runFor(45_000)
  await expect.poll(() => codeOn(visitor)).not.toBe(first)
  await holdToGate(visitor, 'accepted')
  await visitor.getByText('验证成功').waitFor()

  // The other visitor is invited in the same way, and then cancelled.
  await host.goBack()
  await card.getByText('查看详情').click()
  await see(host, '访客信息')
  await tap(host, '再次邀请')
  await page(host).getByLabel('姓名').fill('宋闻笛')
  await page(host).getByLabel('手机号码').fill('13900000022')
  await tap(host, '提交申请')
  await page(host).getByText('返回邀请列表').click()
  await page(host).getByRole('article').filter({ hasText: '宋闻笛' }).first().getByText('查看详情').click()
  await see(host, '微信分享')
  const otherPhone = await openSignedIn(new URL(host.url()).hash.slice(1), '13800000001')
  await see(otherPhone, '微信分享')
  const cancel = async () => {
    await tap(host, '取消')
    await host.getByRole('button', { name: '确认取消' }).click()
  }
  // A refused cancellation isn't reported as a success: the visitor could still enter.
  const refusal = { json: { code: '1', message: '稍后再试' } }
  await host.route(/cancelInvite/, (route) => route.fulfill(refusal), { times: 1 })
  await cancel()
  await host.getByText('稍后再试').waitFor()
  expect(await host.getByText('取消成功').count()).toBe(0)
  await cancel()
  await see(host, '已取消')
  expect(await page(host).getByText('微信分享').count()).toBe(0)
  await tap(otherPhone, '微信分享')
  await otherPhone.getByText('该邀请已失效，无法分享').waitFor()
  await see(otherPhone, '已取消')
})

const reception = '/#/pages/access/temporary-visitor/temporary-visitor-msg'

/** Fills in the form of a visitor without an invitation. Only the company on the sixth floor has two floors. */
async function fillInVisit(name: string, phoneNumber: string, floor: '3' | '6'): Promise<Page> {
  const app = await openApp(reception, { storageState: undefined })
  await page(app).getByLabel('姓名').fill(name)
  await page(app).getByLabel('证件号码').fill('110101 19900307 4258 ')
  await page(app).getByLabel('手机号码').fill(phoneNumber)
  await tap(app, '获取验证码')
  await see(app, /\d+s /)
  await page(app)
    .getByPlaceholder('请输入验证码')
    .fill(await sentCode(app, phoneNumber))
  await tap(app, '拜访公司')
  await page(app).getByRole('searchbox').fill(`${floor}F`)
  await tap(app, /拾贝教育|见山建筑/)
  if (floor === '6') await pick(app, '公司楼层', '6层')
  return app
}

test('an invitation form keeps its home when the user opens a link to another site', async () => {
  const host = await openSignedIn('/pages/access/access-add/access-add', '13800000001', '1002')
  await pick(host, '拜访地点', '澜湾公寓二座-0502')
  await go(host, '/pages/package-profile/space/space?lbsId=1001')
  await see(host, '灵活工位')
  await host.goBack()
  await page(host)
    .getByRole('button', { name: /拜访地点.*0502/ })
    .waitFor()
})

test('a visitor without an invitation gets in as soon as the company agrees', async () => {
  const app = await fillInVisit('程见微', '13900000031', '6')
  // While the pass is loading, another tap sends nothing.
  const sent: string[] = []
  app.on('request', (request) => sent.push(request.url()))
  const openPass = await holdBack(app, /temporary-visitor-pass/)
  const isOpening = app.waitForRequest(/temporary-visitor-pass/)
  await tap(app, '提交')
  await isOpening
  await button(app, '提交').dispatchEvent('click')
  openPass()
  await see(app, '您的信息已提交，请耐心等待')
  await see(app, '3号楼-6层')
  expect(sent.filter((url) => url.includes('/temp-visit/apply'))).toHaveLength(1)

  await decide(app, 'PASS')
  await app.locator(code).waitFor()
  // The visitor finds their pass again, even if no others are accepted meanwhile.
  await operate(app, 'Walk-ins', 'taken by none')
  await app.goto('about:blank')
  await app.goto(address + reception)
  await see(app, '(使用次数0/4次)')
  await operate(app, 'Walk-ins', 'taken by the companies')
  await holdToGate(app, 'accepted')
  await see(app, '认证成功')
  await see(app, '(使用次数1/4次)')
})

test('a visit that is approved while the phone is in the pocket shows its code when the phone is taken out', async () => {
  const app = await fillInVisit('陆行舟', '13900000032', '3')
  // The visit is registered, but the page of a Wi-Fi takes the place of the response. The next tap opens the pass.
  const loseResponse = async (route: Route) => {
    await route.fetch()
    await route.fulfill({ body: '<title>Wi-Fi</title>' })
  }
  await app.route(/temp-visit\/apply/, loseResponse, { times: 1 })
  await tap(app, '提交')
  await app.getByText('没有收到回复').waitFor()
  await tap(app, '提交')
  await see(app, '您的信息已提交，请耐心等待')

  await leaveForAMoment(app, () => decide(app, 'PASS'))
  await app.locator(code).waitFor()
})

test('a guest who is invited again gets the same flat, although the host has two on that floor', async () => {
  const app = await openSignedIn('/pages/access/access-add/access-add', '13800000011', '1501')
  await pick(app, '拜访地点', '珠岸公寓-0701')
  await pick(app, '拜访时间')
  await page(app).getByLabel('姓名').fill('顾明远')
  await pick(app, '性别')
  await page(app).getByLabel('手机号码').fill('13900000042')
  await tap(app, '提交申请')
  await see(app, '邀请成功')
  await go(app, '/pages/access/my-access-list/my-access-list')
  const card = page(app).getByRole('article').filter({ hasText: '顾明远' }).first()
  await card.getByText('再次邀请').click()
  await see(app, '珠岸公寓-0701')
})

test('a repeated invitation keeps its home, also after a link to another site', async () => {
  const app = await openSignedIn('/pages/access/my-access-list/my-access-list', '13800000011', '1501')
  const card = page(app).getByRole('article').filter({ hasText: '朋友来访' })
  await card.getByText('查看详情').click()
  await see(app, '访客信息')
  await go(app, '/pages/package-profile/space/space?lbsId=1001')
  await see(app, '灵活工位')
  await app.goBack()
  await see(app, '访客信息')
  await tap(app, '再次邀请')
  await page(app)
    .getByRole('button', { name: /拜访地点.*0702/ })
    .waitFor()
})

test("a visitor applies with a company's code", async () => {
  const app = await openApp('/#/pages/access/visitor-apply/visitor-apply?invitationCode=t-501')
  await pick(app, '日期', `${new Date().getFullYear() + 1}年`)
  await pick(app, '时间')
  await page(app).getByLabel('姓名').fill('何书桓')
  await page(app).getByLabel('手机号码').fill('13900000041')
  await pick(app, '性别', '女')
  await tap(app, '提交')
  await app.getByText('提交成功').waitFor()
  expect(await page(app).getByLabel('姓名').inputValue()).toBe('')
  expect(await operatorPage(app)).toContain('何书桓 → 远帆科技')
})
