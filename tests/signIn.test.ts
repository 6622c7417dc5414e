import { expect, test } from 'vitest'
import { openApp, operate, shown, signIn } from './phone.ts'

test('a gated page leads to the sign-in page and back, and the session outlives its token', async () => {
  const app = await openApp('/#/pages/account/account')
  await app.locator(shown).getByText('注册/登录').click()
  await signIn(app, '13800000001')
  await app.locator(shown).getByText('予安').waitFor()
  expect(await app.evaluate(() => location.hash)).toBe('#/pages/account/account')

  // A restart finds the user signed in; an expired token is renewed unnoticed.
  await operate(app, 'Access tokens', 'expired, code 300000')
  await app.reload()
  await app.locator(shown).getByText('予安').waitFor()

  // Only a refused renewal asks for a sign-in, and brings the same user back to the same page.
  await operate(app, 'Renewal of tokens', 'refused')
  await operate(app, 'Access tokens', 'expired, HTTP 401')
  await app.reload()
  await app.locator(shown).getByPlaceholder('请输入您的手机号码').waitFor()
  await operate(app, 'Renewal of tokens', 'allowed')
  await operate(app, 'Access tokens', 'valid')
  await signIn(app, '13800000001')
  await app.locator(shown).getByText('予安').waitFor()
})

test('who signs in for something lands there, and who backs out lands where he was', async () => {
  const app = await openApp('/#/pages/account/account')
  const page = app.locator(shown)
  const arrives = (address: string) => app.waitForFunction((hash) => location.hash === hash, `#/${address}`)
  await page.getByRole('button', { name: '身份认证' }).click()
  await page.getByPlaceholder('请输入您的手机号码').waitFor()
  await app.goBack()
  await arrives('pages/account/account')

  await page.getByRole('button', { name: '身份认证' }).click()
  await signIn(app, '138 0000 0002')
  await arrives('pages/package-profile/user-auth/my-auth/my-auth')
  await app.goBack()
  await arrives('pages/account/account')
})

test('a new user completes the profile; the next user of the phone finds nothing of him', async () => {
  const app = await openApp('/#/pages/account/account')
  await app.locator(shown).getByText('注册/登录').click()
  await signIn(app, '13911112222')
  await app.locator(shown).getByText('跳过').click()
  await app.locator(shown).getByText('用户-').waitFor()

  // The box that he ticked counts: the home tab doesn't ask for the same agreements again.
  const check = app.waitForResponse(/agreement\/check/)
  await app.locator(shown).getByText('首页').click()
  expect(await (await check).json()).toEqual({ membershipAgreementReminder: 1, privacyPolicyReminder: 1 })
  await app.locator(shown).getByText('我的').click()

  await app.locator(shown).getByText('设置').click()
  await app.locator(shown).getByText('退出登录').click()
  await app.getByRole('button', { name: '确认' }).click()
  await app.waitForFunction(() => location.hash === '#/pages/tabbar/home/home')
  expect(
    await app.evaluate(() => Object.keys(localStorage).filter((key) => key.startsWith('secure:'))),
  ).toEqual([])

  await app.locator(shown).getByText('我的').click()
  await app.locator(shown).getByText('注册/登录').click()
  await signIn(app, '13800000001')
  await app.locator(shown).getByText('予安').waitFor()
})
