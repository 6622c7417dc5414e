import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { openApp, page, signIn } from './phone.ts'

type Role = Parameters<Page['getByRole']>[0]

/** Moves the focus with the Tab key until it is on the element with this role and name. */
async function tabTo(app: Page, role: Role, name: string): Promise<void> {
  const control = page(app).getByRole(role, { name })
  await control.first().waitFor()
  const focused = control.and(app.locator(':focus'))
  for (let presses = 0; presses < 60 && (await focused.count()) === 0; presses += 1) {
    await app.keyboard.press('Tab')
  }
  await focused.waitFor()
}

async function press(app: Page, name: string): Promise<void> {
  await tabTo(app, 'button', name)
  await app.keyboard.press('Enter')
}

const hasFocus = (app: Page, role: Role, name: string) =>
  page(app).getByRole(role, { name }).and(app.locator(':focus')).waitFor()

/** Resolves when a screen reader would say this text. It only stays for a second. */
const hears = (app: Page, text: string) => app.getByRole('status').getByText(text).waitFor()

test('a user who only has the keyboard and a screen reader signs in and sends an application', async () => {
  const app = await openApp('/#/pages/package-apply/apply-list')
  await press(app, '登录/注册')
  await press(app, '获取验证码')
  // The complaint about the phone number is also still there.
  await hasFocus(app, 'textbox', '请输入图形验证码')
  const complaint = await app.locator(':focus').getAttribute('aria-describedby')
  expect(await app.locator(`[id="${complaint}"]`).textContent()).toBe('请输入图形验证码后再获取手机验证码!')
  await Promise.all([hears(app, '成功发送验证码'), signIn(app, '13800000001')])

  await press(app, '发起申请')
  await press(app, '加时空调申请')
  await press(app, '发起')
  await press(app, '申请单元 请选择')
  await press(app, '1201')
  await press(app, '提交')
  await hasFocus(app, 'button', '申请单元 1201')

  await press(app, '添加时间')
  await tabTo(app, 'listbox', '开始时间 时')
  for (const key of ['Home', 'ArrowDown', 'ArrowDown', 'ArrowDown']) await app.keyboard.press(key)
  await press(app, '确认')
  await tabTo(app, 'listbox', '结束时间 时')
  for (const key of ['End', 'ArrowUp']) await app.keyboard.press(key)
  await Promise.all([hears(app, '已添加'), press(app, '确认')])
  await page(app)
    .getByRole('button', { name: / 03:\d\d - .* 22:/ })
    .first()
    .waitFor()
  await press(app, '提交')
  await hasFocus(app, 'heading', '提交成功')
})

test('the window and the entries of its history have the titles of their pages, in the language of the user', async () => {
  const app = await openApp('/#/pages/account/account')
  const isNamed = (title: string) => expect.poll(() => app.title()).toBe(title)
  await press(app, '设置')
  await press(app, '语言切换')
  await isNamed('语言切换')
  await press(app, 'English')
  await isNamed('Language')
  const { entries } = await (await app.context().newCDPSession(app)).send('Page.getNavigationHistory')
  expect(entries.map(({ title }) => title).slice(-3)).toEqual(['我的', '设置', 'Language'])
  await app.goBack()
  await isNamed('Settings')
  await page(app)
    .getByLabel(/ Home$/)
    .click()
  await isNamed('VELMORA+')
})
