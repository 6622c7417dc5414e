import { test } from 'vitest'
import { holdBack, openApp, operate, page, see, signIn, takeFromAlbum } from './phone.ts'

test('a user changes their picture and opens what the project offers', async () => {
  const app = await openApp('/#/pages/account/account')
  await page(app).getByText('注册/登录').click()
  await signIn(app, '13800000001')

  await page(app).getByRole('button', { name: '予安' }).first().click()
  await takeFromAlbum(app, 'src/static/img/account/bg.jpg')
  await page(app).locator('img[src$="/bg.jpg"]').waitFor()

  // The rows must not move while the page loads again.
  await page(app).getByText('设置').click()
  await see(app, '语言切换')
  const answer = await holdBack(app, /\/(cms|points|profile|message-center)\//)
  await app.goBack()
  await page(app).getByText('设置').click({ trial: true })
  answer()

  await page(app).getByText('在线客服').click()
  await app.getByRole('dialog').getByText('not installed').click()
  await app.getByText('请安装”微信“APP').waitFor()
  await page(app).getByText('在线客服').click()
  await app.getByRole('dialog').getByText('opened').click()

  await operate(app, 'Feedback at a site', 'not taken')
  await page(app).getByText('意见反馈').click()
  await app.getByText('出错了，请稍后重试').waitFor()

  // Only users with an identity at the current site can see its air quality.
  await page(app).getByText('环境质量').click()
  await app.waitForFunction(() => location.hash === '#/pages/package-profile/env-info/index')
  await page(app).getByText('PM2.5').first().waitFor()
})
