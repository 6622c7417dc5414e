import { expect, test } from 'vitest'
import {
  arrives,
  atSite,
  endSessions,
  go,
  holdBack,
  openApp,
  operate,
  page,
  see,
  signIn,
  tap,
} from './phone.ts'

test('a user stays signed in until the renewal of the token is refused, and then returns to the same page', async () => {
  const app = await openApp('/#/pages/account/account')
  await page(app).getByText('注册/登录').click()
  // After a wrong answer, there is another picture to read.
  await page(app).getByPlaceholder('请输入您的手机号码').fill('13800000001')
  await page(app).getByPlaceholder('请输入图形验证码').fill('0000')
  await tap(app, '获取验证码')
  await app.getByText('图形验证码错误').waitFor()
  await signIn(app, '13800000001')
  await see(app, '予安')
  expect(await app.evaluate(() => location.hash)).toBe('#/pages/account/account')

  // After a restart, the user is still signed in. An expired token is renewed without a message.
  await operate(app, 'Access tokens', 'expired, code 300000')
  await app.reload()
  await see(app, '予安')

  // After a refused renewal, the user signs in and returns to the same page.
  await endSessions(app)
  await app.reload()
  await page(app).getByPlaceholder('请输入您的手机号码').waitFor()
  await operate(app, 'Renewal of tokens', 'allowed')
  await operate(app, 'Access tokens', 'valid')
  await signIn(app, '13800000001')
  await see(app, '予安')
})

test('a user who signs in for a page arrives there, and one who goes back returns to the page before', async () => {
  const app = await openApp('/#/pages/account/account')
  await tap(app, '身份认证')
  await page(app).getByPlaceholder('请输入您的手机号码').waitFor()
  await app.goBack()
  await arrives(app, '/pages/account/account')

  await tap(app, '身份认证')
  await signIn(app, '138 0000 0002')
  await arrives(app, '/pages/package-profile/user-auth/my-auth/my-auth')
  await app.goBack()
  await arrives(app, '/pages/account/account')
})

test('a guest who follows two links signs in once and finds both pages', async () => {
  const app = await openApp('/#/pages/account/account')
  await see(app, '设置')
  await go(app, '/pages/account/message-list')
  const number = page(app).getByPlaceholder('请输入您的手机号码')
  await number.fill('138')
  await go(app, '/pages/package-repair/index/index')
  await app.waitForFunction(() => document.querySelectorAll('.page-frame').length === 4)
  // The number that the user has typed is still there.
  await page(app).getByRole('button', { name: '登录/注册' }).waitFor()
  expect(await number.inputValue()).toBe('138')

  await signIn(app, '13800000001')
  await see(app, '查看全部报修订单')
  await app.goBack()
  await see(app, '通知和消息')
  await app.goBack()
  await arrives(app, '/pages/account/account')
})

test("on a new phone, users sign in while their site's buildings are refused, and can load the site again", async () => {
  const app = await openApp('/#/pages/account/setup', { storageState: undefined })
  await app.route('**/building/list/**', (route) => route.fulfill({ status: 403 }))
  await go(app, '/pages/login/login')
  await signIn(app, '13800000001')
  await see(app, '切换位置')
  await app.unrouteAll()
  await tap(app, '重试')
  await see(app, '予安')
})

test('a user who signs in for a feature stays at the current site if they live there', async () => {
  const app = await openApp('/', atSite('1002'))
  await tap(app, '物业报修')
  await signIn(app, '13800000001')
  await arrives(app, '/pages/package-repair/index/index')
  await app.goBack()
  await see(app, '澜湾公寓')
})

test('a new user completes their profile, and the next user of the phone finds no data of theirs', async () => {
  const app = await openApp('/#/pages/account/account')
  await page(app).getByText('注册/登录').click()
  const answer = await holdBack(app, /phone-login/)
  await signIn(app, '13911112222')
  // The user reads an agreement until they are signed in.
  await page(app)
    .getByText(/会员协议/)
    .click()
  await see(app, '欢迎加入 VELMORA 会员')
  const account = app.waitForResponse(/users\/current/)
  answer()
  await account
  await app.goBack()
  await page(app).getByText('跳过').click()
  await see(app, '用户-')

  // The user has agreed on the sign-in page, so the home tab doesn't ask for the same agreements again.
  const check = app.waitForResponse(/agreement\/check/)
  await page(app).getByText('首页').click()
  expect(await (await check).json()).toEqual({ membershipAgreementReminder: 1, privacyPolicyReminder: 1 })
  await page(app).getByText('我的').click()

  await page(app).getByText('设置').click()
  const signOut = async () => {
    await page(app).getByText('退出登录').click()
    await app.getByRole('button', { name: '确认' }).click()
  }
  // A refused sign-out isn't reported as a success: the next user could use the account.
  const refusal = { json: { code: '1', message: '稍后再试' } }
  await app.route(/auth\/logout/, (route) => route.fulfill(refusal), { times: 1 })
  await signOut()
  await app.getByText('稍后再试').waitFor()
  await signOut()
  await app.waitForFunction(() => location.hash === '#/pages/tabbar/home/home')
  expect(await app.evaluate(() => JSON.stringify(localStorage))).not.toMatch(/secure:|13911112222/)

  await page(app).getByText('我的').click()
  await page(app).getByText('注册/登录').click()
  await signIn(app, '13800000001')
  await see(app, '予安')

  // Another brand has its own agreements, and the service has to know that the user accepts them.
  await go(app, '/pages/tabbar/home/home?lbsId=1003')
  const consent = app.waitForResponse(/agreement\/establish/)
  await app.getByText('同意并继续').click()
  await consent
})
