import { expect, test } from 'vitest'
import { back, go, openApp, page, see, sentCode, shown, signIn, takeFromAlbum, tap } from './phone.ts'

const PROFILE = 'pages/package-profile'
const DETAIL = `#/${PROFILE}/personal-detail/personal-detail`

test('every field of the profile is changed and is still there after a restart', async () => {
  const app = await openApp(`/${DETAIL}`)
  await tap(app, '昵称')
  await signIn(app, '13800000002')

  for (const [row, text] of [
    ['昵称', '阿远'],
    ['姓名', '许远'],
    ['邮箱', 'yuan@sailfar.example'],
  ] as const) {
    await app.waitForFunction((hash) => location.hash === hash, DETAIL)
    await tap(app, row)
    await page(app).getByRole('textbox').fill(text)
    await tap(app, '完成')
  }
  await tap(app, '性别')
  await app.getByRole('option', { name: '男士' }).click()
  await app.getByRole('button', { name: '确认' }).click()
  await see(app, '男士')

  // A choice that couldn't be saved can be made again.
  await app.route(/users\/renovate/, (route) => route.fulfill({ json: { code: '1', message: '稍后再试' } }))
  await tap(app, '出生年月')
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByText('稍后再试').waitFor()
  await app.unrouteAll()
  await tap(app, '出生年月')
  await app.getByRole('button', { name: '确认' }).click()
  const birthday = `${new Date().getFullYear() - 30}.01.01`
  await see(app, birthday)

  await page(app).getByRole('button', { name: '阿远', exact: true }).first().click()
  await takeFromAlbum(app, 'src/static/img/account/bg.jpg')
  await app.locator(`${shown} img[src$="/bg.jpg"]`).waitFor()

  await app.reload()
  await see(app, birthday)
  const profile = await page(app).innerText()
  for (const text of ['阿远', '许远', '男士', 'yuan@sailfar.example']) expect(profile).toContain(text)
  await app.locator(`${shown} img[src$="/bg.jpg"]`).waitFor()
})

test('the phone number changes with a code sent to the new one, the password with one sent to the old one', async () => {
  const app = await openApp(`/#/${PROFILE}/account-security/security-list`)
  await see(app, '账号注销')
  await go(app, '/pages/common/bindphone/bindphone?type=rephone')
  await signIn(app, '13800000001')
  await see(app, '138******01')
  await tap(app, '修改手机号码')
  const newNumber = app.getByPlaceholder('请输入手机号码')
  await newNumber.fill('1380000')
  await tap(app, '获取验证码')
  await app.getByText('请输入正确的手机号').first().waitFor()
  await newNumber.fill('138 0000 0099')
  await page(app).getByRole('button', { name: '获取验证码' }).dblclick()
  await see(app, '重新获取')
  await app.getByPlaceholder('请输入短信验证码').fill(await sentCode(app, '13800000099'))
  await tap(app, '确认')
  await see(app, '手机号修改成功')
  // "Back" leads to the page where the user started.
  await back(app)
  await see(app, '13800000099')

  await go(app, '/pages/common/bindphone/bindphone?type=repass')
  const sms = app.waitForResponse(/sms\/reset-password/)
  await tap(app, '确认')
  await sms
  const code = await sentCode(app, '13800000099')
  await page(app).getByRole('textbox').fill(code)
  await tap(app, '下一步')
  await app.getByPlaceholder('请输入旧密码').fill('velmora1')
  await app.getByPlaceholder('请输入新密码').fill('velmora2027')
  await app.getByPlaceholder('请再次输入新密码').fill('velmora2027')
  await app.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await see(app, '更改密码成功')
})

test('an account is closed after a code and a warning, and all its data is gone', async () => {
  const app = await openApp('/#/pages/account/account')
  await page(app).getByText('注册/登录').click()
  await signIn(app, '13800000003')
  await tap(app, '设置')
  await tap(app, '账号安全')
  await tap(app, '账号注销')
  await tap(app, '获取验证码')
  await see(app, '重新获取')
  await app.getByPlaceholder('请输入短信验证码').fill(await sentCode(app, '13800000003'))
  await tap(app, '注销')
  await app.getByRole('button', { name: '确认注销' }).click()
  await see(app, '注销成功')
  await back(app)
  await see(app, '注册/登录')
  expect(await app.locator('body').innerText()).not.toContain('周岚')
  expect(
    await app.evaluate(() => Object.keys(localStorage).filter((key) => key.startsWith('secure:'))),
  ).toEqual([])
})
