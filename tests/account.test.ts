import { test } from 'vitest'
import { openApp, operate, shown, signIn } from './phone.ts'

test('a user changes his picture and follows what the project offers him', async () => {
  const app = await openApp('/#/pages/account/account')
  const page = app.locator(shown)
  await page.getByText('注册/登录').click()
  await signIn(app, '13800000001')

  await page.getByRole('button', { name: '予安' }).first().click()
  const picker = app.waitForEvent('filechooser')
  await page.getByText('从手机相册选择').click()
  await (await picker).setFiles('src/static/img/account/bg.jpg')
  await page.locator('img[src$="/bg.jpg"]').waitFor()

  // What lies below stays where it is while the page asks for everything again.
  await page.getByText('设置').click()
  await page.getByText('语言切换').waitFor()
  await app.route(/\/(cms|points|profile|message-center)\//, () => undefined)
  await app.goBack()
  await page.getByText('设置').click({ trial: true, timeout: 1000 })
  await app.unrouteAll()

  await page.getByText('在线客服').click()
  await app.getByRole('dialog').getByText('opened').click()

  await operate(app, 'Feedback at a site', 'not taken')
  await page.getByText('意见反馈').click()
  await app.getByText('出错了，请稍后重试').waitFor()

  // Only people of the current site see its air.
  await page.getByText('环境质量').click()
  await app.waitForFunction(() => location.hash === '#/pages/package-profile/env-info/index')
  await app.locator(shown).getByText('PM2.5').first().waitFor()
})
