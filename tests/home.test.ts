import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { address, atSite, openApp, page, shown, signIn, tap } from './phone.ts'

/** Taps something on the home page, checks where it leads, and goes back. */
async function follow(app: Page, name: string, path: string): Promise<void> {
  await tap(app, name)
  await app.waitForFunction((part) => decodeURIComponent(location.hash).includes(part), path)
  await app.goBack()
  await page(app).locator('.picture-header, .waterfall').first().waitFor()
}

/** Scrolls like a thumb: not exactly vertically. */
async function scrollOver(app: Page, banner: Locator): Promise<void> {
  await banner.scrollIntoViewIfNeeded()
  const before = (await banner.boundingBox())!
  const browser = await app.context().newCDPSession(app)
  const put = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    browser.send('Input.dispatchTouchEvent', { type, touchPoints })
  const [x, y] = [before.x + before.width / 2, before.y + 40]
  await put('touchStart', { x, y })
  for (let way = 40; way <= 160; way += 40) await put('touchMove', { x: x - way / 2, y: y - way })
  await put('touchEnd')
  expect((await banner.boundingBox())!.y).toBeLessThan(before.y)
}

test('a guest visits the office tower, its apartment house and its mall', async () => {
  const app = await openApp()
  const home = app.locator(shown)
  await home.getByText('登录/注册').waitFor()
  // Two scrolling rows, and then a single block.
  await follow(app, '反向寻车', '/partners/find-car/map')
  await follow(app, '泊车缴费', 'package-parking/webview?source_type=首页&source_id=ball_02_04')
  await home.getByRole('button', { name: '去公寓' }).click()
  await home.getByText('澜湾公寓').waitFor()
  await follow(app, '热门活动', 'webView/eventH5?url=/pages/index/index')

  // The large header folds away, and opens again.
  await home.locator('.scroller').evaluate((page) => page.scrollBy(0, 300))
  await home.locator('.picture-header').waitFor({ state: 'detached' })
  await home.getByLabel('展开').click()
  await home.locator('.picture-header').waitFor()

  await app.goto(`${address}/?mall#/pages/tabbar/home/home?lbsId=1003`)
  await app.locator('.posters').waitFor()
  await app.goBack()
  await app.locator('.posters').waitFor({ state: 'detached' })
  await follow(app, '领券中心', 'webView/couponH5?url=/pages/coupon/index')
  await app.reload()
  await home.getByText('正在发生').waitFor()
  await app.waitForLoadState('networkidle')
  expect(await app.locator('.posters').count()).toBe(0)
})

test('a resident opens links of every kind', async () => {
  const app = await openApp('/#/pages/login/login')
  await signIn(app, '13800000001')
  const home = app.locator(shown)
  await home.getByText('办公楼 | 公寓').waitFor()
  await home.getByRole('button', { name: /积分\s*\d/ }).waitFor()

  await follow(app, '会员预约：', 'membershipBenefits/index?source_type=首页&source_id=banner_04_01')
  await follow(app, '手冲咖啡', 'couponH5?url=/pages/coupon/detail&id=')
  await home.getByRole('tab', { name: '活动' }).click()
  await follow(app, '午间植物课堂', 'eventH5?url=/pages/activity-detail/index&id=')

  // A link that opens WeChat.
  await app.evaluate(() => localStorage.setItem('DEVICE_ANSWERS', '{"share services":"weixin"}'))
  await home.getByRole('button', { name: '咖啡点单' }).click()
  await app.getByText('13800000001').waitFor()
  await app.getByRole('button', { name: 'launched' }).click()
  await scrollOver(app, home.locator('.tev-carousel').first())
  expect(await home.getByRole('button', { name: '1/4' }).first().getAttribute('aria-current')).toBe('true')
  await home.getByRole('button', { name: '4/4' }).first().click()
  await home.getByRole('button', { name: '短片：澜湾的一天' }).click()
  await app.getByText('finderUserName=sphLanwan').waitFor()
  await app.getByRole('button', { name: 'launched' }).click()

  await home.getByRole('tab', { name: '资讯' }).click()
  await home.getByRole('button', { name: '屋顶花园重新开放' }).click()
  await home.getByText('二十把躺椅').waitFor()
})

test('a reader leaves their phone number', async () => {
  const app = await openApp('/#/pages/common/rich-text/rich-text?adId=4&cms=v2', atSite('1201'))
  await app.getByRole('button', { name: '预约看房' }).click()
  const form = app.getByRole('dialog', { name: '填写联系人信息' })
  await form.getByLabel('姓名').fill('林予安')
  await form.getByLabel('联系方式').fill('23800000001')
  await form.getByText('提交').click()
  await form.getByRole('alert').getByText('手机号格式错误').waitFor()
  await form.getByLabel('联系方式').fill('+86 138 0000 0001')
  await form.getByRole('button', { name: '所在城市' }).click()
  await app.getByText('天津市').first().click()
  await app.getByText('确认').click()
  await form.getByText('天津市，天津市').waitFor()
  await form.getByText('提交').click()
  await app.getByText('提交成功').waitFor()
})

test("the home page of the last visit is shown before the services respond, and stays if they don't", async () => {
  const app = await openApp()
  const home = app.locator(shown)
  await home.getByText('停车与出行').waitFor()
  await app.route('**/customized-page*', () => undefined)
  await app.reload()
  await home.getByText('停车与出行').waitFor()
})
