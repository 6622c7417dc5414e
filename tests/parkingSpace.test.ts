import { expect, test } from 'vitest'
import { openApp, shown, signIn } from './phone.ts'

test('a parking space is bound by a number that exists, and let go again', async () => {
  const app = await openApp('/#/pages/package-profile/bind-parking-space/parking-space')
  await signIn(app, '13800000002')
  const page = app.locator(shown)
  await page.getByText('当前暂无已绑定车位信息').waitFor()
  const binding = 'pages/package-profile/bind-parking-space/bind-parking-space?fromHome=true'
  await app.evaluate((hash) => (location.hash = hash), `/${binding}`)

  await page.getByRole('button', { name: '停车场' }).click()
  await app.getByRole('dialog').getByText('确定').click()
  await page.getByLabel('业主ID').fill('JDE-7')
  await page.getByLabel('车位编号').fill('B2-12')
  await page.getByRole('button', { name: '提交' }).click()
  await page.getByRole('alert').getByText('请输入正确的车位编号').waitFor()
  await page.getByRole('button', { name: 'B2-121' }).click()
  await page.getByRole('button', { name: '提交' }).click()

  await app.getByText('绑定成功').waitFor()
  expect(await page.locator('article').innerText()).toMatch(/B2-121[^]*澜湾[^]*JDE-7/)
  await page.getByRole('button', { name: '解除绑定' }).click()
  await app.getByRole('alertdialog').getByText('确认').click()
  await page.getByText('当前暂无已绑定车位信息').waitFor()
})
