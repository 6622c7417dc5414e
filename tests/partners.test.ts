import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import {
  address,
  arrives,
  back,
  endSessions,
  frames,
  go,
  goToSimilar,
  holdBack,
  openApp,
  openSignedIn,
  operate,
  page,
  see,
  shown,
  signIn,
  tap,
} from './phone.ts'

const site = (app: Page) => app.frameLocator(`${shown} iframe`)
/** Taps a button of the site with a script: on a busy machine, frames of other sites are slow to react to taps. */
const press = (app: Page, label: string) => site(app).getByText(label).dispatchEvent('click')
/** Uses a script, too: right after a site has opened a page of the app, the browser may still send taps to the site. */
const pressAfterSite = (app: Page, label: string) => app.getByText(label).dispatchEvent('click')
const shownAddress = (app: Page) => app.evaluate(() => location.hash.slice(1).split('?')[0])

/** Returns a field that the site has received. */
const received = (app: Page, field: string) =>
  site(app)
    .locator('dt', { hasText: new RegExp(`^${field}$`) })
    .locator('+ dd')
    .first()

/** Opens a page for a user whom WeChat can identify. */
async function openPartner(path: string): Promise<Page> {
  const app = await openApp('/#/pages/login/login')
  await signIn(app, '13800000001')
  await app.evaluate(() => localStorage.setItem('DEVICE_ANSWERS', '{"login code":"allowed"}'))
  await see(app, '我的')
  await go(app, path)
  return app
}

test('a guest whom WeChat can identify can pay for parking', async () => {
  const app = await openApp('/#/pages/package-login/select?from=TParking&format=OFFICE')
  const skip = page(app).getByText('取消登录/注册')
  await skip.click()
  await app.getByText('refused').click()
  await app.getByText('获取 openid 失败！').waitFor()

  await skip.click()
  await app.getByText('allowed').click()
  const parking = '#/pages/package-parkingFee/parkingFeeWebView?format=OFFICE&loginCount=1'
  await app.waitForFunction((address) => location.hash === address, parking)
  await site(app).getByText('loginDenied').waitFor()
  expect(await received(app, 'openId').textContent()).not.toBe('—')
})

test("after a sign-in that changes the site, on a slow network, all of a partner's fields belong to the same site", async () => {
  const app = await openApp('/#/pages/account/account', {
    storageState: {
      cookies: [],
      origins: [
        {
          origin: address,
          localStorage: [
            { name: 'DEFAULT_LBS_ID', value: '"1002"' },
            { name: 'DEVICE_ANSWERS', value: '{"login code":"allowed"}' },
          ],
        },
      ],
    },
  })
  await page(app).getByText('注册/登录').click()
  await page(app).locator('.captcha').waitFor()
  await operate(app, 'Answers of all services', 'slow')
  await signIn(app, '13800000001')
  await app.waitForFunction(() => !location.hash.includes('login'))
  await go(app, '/pages/package-parkingFee/parkingFeeWebView')
  const fields = await Promise.all(['lbsId', 'lbsName'].map((name) => received(app, name).textContent()))
  expect(fields).toEqual(['1001', '澜湾中心'])
})

test("a partner's site isn't reloaded when a link leads to another site and back", async () => {
  const app = await openSignedIn('/pages/webView/feedbackH5')
  const siteAddress = () => page(app).locator('iframe').getAttribute('src')
  const opened = await siteAddress()
  await go(app, '/pages/package-profile/space/space?lbsId=1002')
  await page(app).locator('.space-card').first().waitFor()
  await app.goBack()
  expect(await siteAddress()).toBe(opened)
})

test.each([
  ['the site where the user has opened it', '/pages/package-parking/webview', 'lbsName', '澜湾中心'],
  ['the site in its own link', '/pages/webView/feedbackH5?lbsId=1002', 'global', '澜湾公寓'],
])(
  "a partner's page that is opening while a link leads elsewhere still receives %s",
  async (_, path, field, siteName) => {
    const app = await openSignedIn('/pages/account/account')
    const openSession = await holdBack(app, /credit\/staging/)
    await Promise.all([app.waitForRequest(/credit\/staging/), go(app, path)])
    await go(app, '/pages/package-profile/space/space?lbsId=1003')
    await page(app).locator('.space-card').first().waitFor()
    const session = app.waitForResponse(/credit\/staging/)
    openSession()
    await session
    await app.goBack()
    await expect.poll(() => received(app, field).textContent()).toContain(siteName)
  },
)

test('a user who agrees to the robots reaches their site', async () => {
  const app = await openApp('/#/pages/account/setup')
  await see(app, 'Version')
  await go(app, '/pages/tabbar/general/protocol?type=robot')
  await signIn(app, '13800000001')
  await see(app, '机器人配送服务授权协议')
  await page(app).getByText('同意', { exact: true }).click()
  await app.frameLocator('iframe').getByText('机器人服务').waitFor()

  // Navigations inside the site must not count for the app's "back".
  await app.frames()[1]!.goto(`${address}/partners/points`)
  await back(app)
  await see(app, 'Version')
  await app.waitForFunction(() => location.hash === '#/pages/account/setup')
})

const NAME = '林 & 50% 折'
const name = encodeURIComponent(NAME)
/** For sites with their own query, which must be passed on as it was encoded. */
const record = encodeURIComponent(JSON.stringify({ name: NAME }))
const SESSION = /[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}/

/** The page of each partner, its name, and whether it accepts guests. */
const PARTNERS = [
  [`/pages/webView/eventH5?url=%2Fpages%2Findex&source_name=${name}`, true],
  [`/pages/webView/couponH5?url=%2Fpages%2Fcoupon%2Findex&source_name=${name}`, true],
  [`/pages/package-parking/webview?orderNo=${name}`, true],
  [`/pages/package-parkingFee/parkingFeeWebView?vehicleNo=${name}`, false],
  [`/pages/webView/zephraSpaceH5?spaceType=${name}`, false],
  ['/pages/webView/specialOfferH5', false],
  [`/pages/webView/leaseH5?page=newOrder&query=${record}`, false],
  [`/pages/webView/feedbackH5?page=feedBacklistMy&query=${record}`, false],
  [`/pages/webView/questionnaire?type=my&source_type=x&source_name=${name}`, false],
] as const

test('partners can identify a signed-in user, and learn nothing about a guest', async () => {
  const guest = await openApp('/#/pages/account/setup')
  await see(guest, 'Version')
  for (const [path, takesGuests] of PARTNERS) {
    await go(guest, path)
    if (takesGuests) {
      await site(guest).locator('dl').waitFor()
      expect(await site(guest).locator('body').innerText(), path).not.toMatch(SESSION)
    } else await guest.waitForFunction(() => /login/.test(location.hash))
  }

  const app = await openPartner('/pages/account/setup')
  for (const [path] of PARTNERS) {
    await goToSimilar(app, path)
    await site(app).locator('dl').waitFor()
    const text = await site(app).locator('body').innerText()
    expect(text, path).toMatch(SESSION)
    if (path.includes(record)) expect(text, path).toContain(record)
    else if (path.includes(name)) expect(text, path).toContain(NAME)
  }
})

test('a QR code opens its page and project, and the user sees a message if it is outdated', async () => {
  const app = await openApp('/#/pages/webView/couponH5?scene=7')
  await site(app).getByText('/partners/coupons/pages/coupon/detail').waitFor()
  expect(await received(app, 'from').textContent()).toBe('code')
  expect(await received(app, 'lbsId').textContent()).toBe('1003')
  await go(app, '/pages/webView/eventH5?scene=old-7')
  await see(app, '二维码已失效')
})

test("a foreign page in the same frame receives no fields and can't control the app", async () => {
  const foreign = encodeURIComponent(`${address}/partners/events/pages/index`)
  // Loads the page's script first, so that a page requested by the foreign site would open immediately.
  const app = await openPartner('/pages/account/setup')
  await see(app, 'Version')
  await go(app, `/pages/webView/eventH5?url=${foreign}`)
  await site(app).getByText('热门活动').waitFor()
  expect(await site(app).locator('dt').count()).toBe(0)
  const isHeard = app.evaluate(
    () =>
      new Promise<void>((resolve) =>
        addEventListener('message', () => requestIdleCallback(() => resolve()), { once: true }),
      ),
  )
  await press(app, '打开 App 设置')
  await isHeard
  expect(await shownAddress(app)).toBe('/pages/webView/eventH5')
})

test('users without a WeChat id can pay for parking', async () => {
  const app = await openPartner('/pages/account/setup')
  await operate(app, 'Ids of WeChat users', 'are refused')
  await app.evaluate(() => ['OPENID', 'unionId'].forEach((id) => localStorage.removeItem(id)))
  await go(app, '/pages/package-parkingFee/parkingFeeWebView')
  await site(app).getByRole('heading', { name: 'Temporary parking' }).waitFor()
})

test('after signing in on the parking site, there is only one page with the site, and no message about a missing session', async () => {
  const app = await openApp('/#/pages/account/setup')
  await see(app, 'Version')
  await go(app, '/pages/package-parking/webview')
  await operate(app, 'Odd answers about people', 'no session for partners')
  await press(app, '登录')
  await page(app).getByRole('checkbox').click()
  await page(app).getByText('手机验证码登录/注册').click()
  await signIn(app, '13800000001')
  await expect.poll(() => received(app, 'isLogin').textContent()).toBe('true')
  expect(await app.getByText('服务繁忙').count()).toBe(0)
  await app.goBack()
  await see(app, 'Version')
})

test('a user who leaves the sign-in for a parking fee returns to the page before', async () => {
  const app = await openApp('/#/pages/account/setup')
  await see(app, 'Version')
  const gate =
    '/pages/package-parkingFee/parkingFeeWebView?brandId=10&lbsId=1001&type=unlicensedIn&code=gate-7'
  await go(app, gate)
  await see(app, '取消登录/注册')
  await app.goBack()
  await see(app, 'Version')
  expect(await shownAddress(app)).toBe('/pages/account/setup')

  // Only for parking, the user can continue as a guest. The parking site then opens.
  await go(app, '/pages/package-login/select')
  await page(app).getByText('取消登录', { exact: true }).waitFor()
  await go(app, gate)
  await page(app).getByText('取消登录/注册').click()
  await app.getByText('allowed').click()
  await site(app).getByText('gate-7').waitFor()
})

test('a driver who signs in at a gate pays for the car park of that gate, not for that of their home', async () => {
  const app = await openApp(
    '/#/pages/package-parkingFee/parkingFeeWebView?brandId=10&lbsId=1881&type=unlicensedOut&code=gate-7',
  )
  await page(app).getByRole('checkbox').click()
  await page(app).getByText('手机验证码登录/注册').click()
  await signIn(app, '13800000001')
  await app.getByText('allowed').click()
  await site(app).getByText('gate-7').waitFor()
  expect(await received(app, 'lbsId').textContent()).toBe('1881')
})

test('an order that is paid in the app is paid at the partner', async () => {
  const app = await openPartner('/pages/account/setup')
  for (const [name, path, words, chooses, isRenewed] of [
    ['Events', '/pages/webView/eventH5?url=%2Fpages%2Findex', '/pages/payment/success-pay'],
    ['Coupons', '/pages/webView/couponH5?url=%2Fpages%2Fcoupon%2Findex', '/pages/points-mall/success'],
    ['Flexible spaces', '/pages/webView/zephraSpaceH5', '/partners/spaces/pages/order/paid'],
    ['Temporary parking', '/pages/package-parkingFee/parkingFeeWebView', 'success', false, true],
    ['Monthly parking', '/pages/package-parking/webview', 'secondPage', true, true],
    ['Item lease', '/pages/webView/leaseH5?page=myOrders&query=%7B%7D', 'newOrderResult', true],
  ] as const) {
    await go(app, path)
    await site(app).getByRole('heading', { name }).waitFor()
    const pages = await frames(app)
    // A second tap must not open a second payment.
    await site(app)
      .getByText('去支付')
      .evaluate((button: HTMLElement) => [0, 150].forEach((delay) => setTimeout(() => button.click(), delay)))
    if (chooses) await app.getByText('微信支付', { exact: true }).click()
    await pressAfterSite(app, 'requestPayment:ok')
    await site(app).getByText(words).first().waitFor()
    // "Back" from a car park's site must skip the pages about the paid order.
    expect(await frames(app), name).toBe(isRenewed ? pages : pages + 1)
  }
})

test('an offer and an exchange stay open while it is unknown whether they are paid', async () => {
  const app = await openPartner('/pages/webView/specialOfferH5')
  await press(app, '去支付')
  await app.getByText('requestPayment:ok').waitFor()
  await operate(app, 'Answers of all services', 'the page of a Wi-Fi')
  await pressAfterSite(app, 'requestPayment:ok')
  await app.waitForFunction(() => location.hash.startsWith('#/pages/common/successpage/pay-in-progress'))
  await operate(app, 'Answers of all services', 'normal')
  await site(app).getByText('优惠买单').waitFor()

  await go(app, '/pages/webView/couponH5?url=%2Fpages%2Fcoupon%2Findex')
  await site(app).getByText('领券中心').waitFor()
  await press(app, '去支付')
  await app.getByText('requestPayment:ok').waitFor()
  await operate(app, 'Answers of all services', 'the page of a Wi-Fi')
  await pressAfterSite(app, 'requestPayment:ok')
  await app.waitForResponse(/coupon-management-service\/v1\/order\//)
  await see(app, '支付处理中')
  await operate(app, 'Answers of all services', 'normal')
  await site(app).getByText('/pages/points-mall/success').waitFor()
})

test('the reason for a refused exchange is shown above the site that requested it', async () => {
  const app = await openPartner('/pages/webView/couponH5?url=%2Fpages%2Fcoupon%2Findex')
  await operate(app, 'Odd answers about orders', 'a refused exchange')
  await press(app, '去支付')
  await pressAfterSite(app, 'requestPayment:ok')
  await app.getByText('该礼品已兑完').waitFor()
  await site(app).getByText('领券中心').waitFor()
})

test('a cancelled or refused payment returns to the site, and nothing was paid', async () => {
  const app = await openPartner('/pages/account/setup')
  for (const [answer, reason] of [
    ['requestPayment:fail cancel -2', '取消支付'],
    ['requestPayment:fail -1', '支付失败'],
  ] as const) {
    await go(app, '/pages/webView/couponH5?url=%2Fpages%2Fcoupon%2Findex')
    await site(app).getByText('/pages/coupon/index').waitFor()
    await press(app, '去支付')
    await pressAfterSite(app, answer)
    await site(app).getByText('/pages/points-mall/detail').waitFor()
    expect(await received(app, 'payMsg').textContent()).toBe(reason)
  }

  await go(app, '/pages/webView/specialOfferH5')
  await site(app).getByRole('heading', { name: 'Special offers' }).waitFor()
  await press(app, '去支付')
  await pressAfterSite(app, 'requestPayment:fail cancel -2')
  await site(app).getByText('优惠买单').waitFor()
})

test('an unconfirmed payment neither counts as failed nor is paid again', async () => {
  const app = await openPartner('/pages/webView/eventH5?url=%2Fpages%2Findex')
  await operate(app, 'Payments', 'are never confirmed')
  await press(app, '去支付')
  await pressAfterSite(app, 'requestPayment:ok')
  await see(app, '支付处理中，请稍候')
  await app.waitForResponse(/activity\/order\/status\//)
  await app.reload()
  await see(app, '支付处理中，请稍候')
  expect(await app.getByText('requestPayment:ok').count()).toBe(0)
  await operate(app, 'Payments', 'are confirmed at once')
  await site(app).getByText('/pages/payment/success-pay').waitFor()
})

test('a new user who signs up on the way to the coupons arrives there', async () => {
  const app = await openApp('/#/pages/webView/couponH5?url=/pages/coupon/my-coupon')
  await tap(app, '手机验证码登录/注册')
  await signIn(app, '13900000051')
  await tap(app, '跳过')
  await arrives(app, '/pages/webView/couponH5')
})

test.each([
  ["a till's code", '/pages/webView/specialOfferH5?scene=camellia', 'query', 'config-511'],
  ["a parking card's order", '/pages/package-order/parking-order-detail?orderNo=a7', 'orderNo', 'a7'],
])('%s opens after the user has signed in again', async (_, link, field, value) => {
  const app = await openSignedIn('/pages/account/setup')
  // Closes the app first: a late request of its last page would end the session, and the link would open for a guest.
  await app.goto('about:blank')
  await endSessions(app)
  await app.goto(`${address}/#${link}`)
  await see(app, '取消登录')
  await operate(app, 'Renewal of tokens', 'allowed')
  await operate(app, 'Access tokens', 'valid')
  await signIn(app, '13800000001')
  expect(await received(app, field).innerText()).toContain(value)
})

test('signing in at the parking site leads to the order that the link named', async () => {
  const app = await openApp('/#/pages/package-order/parking-order-detail?orderNo=parking-1')
  await press(app, 'Sign in')
  await pressAfterSite(app, '手机验证码登录/注册')
  await signIn(app, '13800000008')
  expect(await received(app, 'orderNo').innerText()).toBe('parking-1')
})
