import { expect, test } from 'vitest'
import { dialog, goToSimilar, openApp, page, question, see, signIn, tap } from './phone.ts'

test('a parking space is added by its number, and removed again', async () => {
  const app = await openApp('/#/pages/package-profile/bind-parking-space/parking-space')
  await signIn(app, '13800000002')
  await see(app, '当前暂无已绑定车位信息')
  await tap(app, '绑定车位')
  const pick = async (row: string, ...entries: string[]) => {
    await tap(app, row)
    for (const entry of entries) await dialog(app).getByText(entry, { exact: true }).click()
    await dialog(app).getByText('确认').click()
  }
  const space = page(app).getByLabel('车位编号')
  await pick('楼盘名称', '深圳', '湾际')
  await pick('停车场')
  await space.fill('P1-201')
  await tap(app, 'P1-201')
  // The space of one car park isn't kept for another.
  await pick('楼盘名称', '上海', '澜湾')
  await expect.poll(() => space.inputValue()).toBe('')

  await goToSimilar(app, '/pages/package-profile/bind-parking-space/bind-parking-space?fromHome=true')
  await pick('停车场')
  await page(app).getByLabel('业主ID').fill(' JDE-7 ')
  await space.fill('B2-12')
  await tap(app, '提交')
  await page(app).getByRole('alert').getByText('请输入正确的车位编号').waitFor()
  await tap(app, 'B2-121')
  await tap(app, '提交')

  await app.getByText('绑定成功').waitFor()
  expect(await page(app).locator('article').innerText()).toMatch(/B2-121[^]*澜湾[^]*JDE-7/)
  await tap(app, '解除绑定')
  await question(app).getByText('确认').click()
  await see(app, '当前暂无已绑定车位信息')
})
