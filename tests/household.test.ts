import { test } from 'vitest'
import { openApp, operate, shown, signIn } from './phone.ts'

const HOUSEHOLD = '/#/pages/residence/list?lbsId=1002'

test('an owner lets a resident in', async () => {
  const app = await openApp(HOUSEHOLD)
  await signIn(app, '13800000001')
  const resident = app.locator(shown).getByRole('article').filter({ hasText: '周子墨' })
  await resident.getByRole('button', { name: '通过' }).click()
  await app.getByRole('button', { name: '确认', exact: true }).click()
  await resident.getByText('已认证').waitFor()

  await resident.getByRole('button', { name: '确认授权' }).click()
  await app.getByRole('button', { name: '确认', exact: true }).click()
  await resident.getByText('住户（授权）').waitFor()
})

test('a family of five takes nobody else in; the gates learn the face of a new member', async () => {
  const app = await openApp(HOUSEHOLD)
  await signIn(app, '13800000001')
  const page = app.locator(shown)
  const member = (name: string) => page.getByRole('article').filter({ hasText: name })
  await page.getByRole('button', { name: '澜湾-澜湾公寓-0801' }).click()
  await page.getByRole('radio', { name: '澜湾公寓二座-0502' }).click()
  await page.getByRole('button', { name: '确认', exact: true }).click()

  const add = page.getByRole('button', { name: '+ 家庭成员' })
  await add.click()
  await app.getByText('该单元下家庭成员已满5人').waitFor()
  await app.getByRole('button', { name: '确认', exact: true }).click()
  await member('何晚晴').getByRole('button', { name: '删除' }).click()
  await app.getByRole('button', { name: '确认', exact: true }).click()
  await member('何晚晴').waitFor({ state: 'detached' })

  await add.click()
  await page.getByPlaceholder('请输入姓名').fill('林小鱼')
  await page.getByRole('button', { name: /^成员关系/ }).click()
  await page.getByRole('button', { name: '子女' }).click()
  await page.getByRole('button', { name: '确认', exact: true }).click()
  await member('林小鱼').getByRole('button', { name: '人脸上传' }).click()

  await page.getByRole('button', { name: '添加照片' }).click()
  const picker = app.waitForEvent('filechooser')
  await page.getByText('从手机相册选择').click()
  await (await picker).setFiles('src/static/img/account/bg.jpg')
  await page.getByText('正在审核').waitFor()
  await operate(app, 'Face photos', 'are applied')

  // The room chosen last is still there.
  await app.goBack()
  await member('林小鱼').getByText('已上传').waitFor()
})
