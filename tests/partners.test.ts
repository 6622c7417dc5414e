import { test } from 'vitest'
import { address, openApp, shown, signIn } from './phone.ts'

test('parking can be paid for by a guest whom WeChat knows', async () => {
  const app = await openApp('/#/pages/package-login/select?from=TParking&format=OFFICE')
  const skip = app.locator(shown).getByText('取消登录/注册')
  await skip.click()
  await app.getByText('refused').click()
  await app.getByText('获取 openid 失败！').waitFor()

  await skip.click()
  await app.getByText('allowed').click()
  const parking = '#/pages/package-parkingFee/parkingFeeWebView?format=OFFICE&loginCount=1'
  await app.waitForFunction((address) => location.hash === address, parking)
})

test('who agrees to the robots is let through to their site', async () => {
  const app = await openApp('/#/pages/account/setup')
  await app.locator(shown).getByText('Version').waitFor()
  await app.evaluate(() => (location.hash = '/pages/tabbar/general/protocol?type=robot'))
  await signIn(app, '13800000001')
  await app.locator(shown).getByText('机器人配送服务授权协议').waitFor()
  await app.locator(shown).getByText('同意', { exact: true }).click()
  await app.frameLocator('iframe').getByText('机器人服务').waitFor()

  // The site's own pages are no steps on the way back of the app.
  await app.frames()[1]!.goto(`${address}/partners/points`)
  await app.locator(`${shown} [aria-label$=Back]`).click()
  await app.locator(shown).getByText('Version').waitFor()
  await app.waitForFunction(() => location.hash === '#/pages/account/setup')
})
