import { test } from 'vitest'
import {
  arrives,
  go,
  holdBack,
  leaveForAMoment,
  openApp,
  openSignedIn,
  operate,
  page,
  question,
  see,
  signIn,
  takeFromAlbum,
  tap,
} from './phone.ts'

const HOUSEHOLD = '/#/pages/residence/list?lbsId=1002'

test('an owner lets a resident in, whom an outdated phone no longer rejects, takes rights back, and rejects somebody else', async () => {
  const app = await openApp(HOUSEHOLD)
  await signIn(app, '13800000001')
  const otherPhone = await openSignedIn('/pages/residence/list', '13800000001', '1002')
  await see(otherPhone, '周子墨')
  const resident = page(app).getByRole('article').filter({ hasText: '周子墨' })
  await resident.getByRole('button', { name: '通过' }).click()
  await app.getByRole('button', { name: '确认', exact: true }).click()
  await resident.getByText('已认证').waitFor()

  await resident.getByRole('button', { name: '确认授权' }).click()
  await app.getByRole('button', { name: '确认', exact: true }).click()
  await resident.getByText('住户（授权）').waitFor()
  await resident.getByRole('button', { name: '取消授权' }).click()
  await app.getByRole('button', { name: '确认取消' }).click()
  await resident.getByText('住户（授权）').waitFor({ state: 'detached' })

  const relative = page(otherPhone).getByRole('article').filter({ hasText: '周子墨' })
  await relative.getByRole('button', { name: '驳回' }).click()
  await otherPhone.getByRole('button', { name: '确认', exact: true }).click()
  await relative.getByText('已认证').waitFor()

  const stranger = page(app).getByRole('article').filter({ hasText: '秦晚舟' })
  await stranger.getByRole('button', { name: '驳回' }).click()
  await app.getByRole('button', { name: '确认', exact: true }).click()
  await stranger.waitFor({ state: 'detached' })
})

test("a sixth family member is refused until another is removed, and a photo of the new one's face is uploaded", async () => {
  const app = await openApp(HOUSEHOLD)
  await signIn(app, '13800000001')
  const member = (name: string) => page(app).getByRole('article').filter({ hasText: name })
  await tap(app, '澜湾-澜湾公寓-0801')
  await page(app).getByRole('radio', { name: '澜湾公寓二座-0502' }).click()
  await tap(app, /^确认$/)

  const add = page(app).getByRole('button', { name: '+ 家庭成员' })
  await add.click()
  await app.getByText('该单元下家庭成员已满5人').waitFor()
  await app.getByRole('button', { name: '确认', exact: true }).click()
  await member('何晚晴').getByRole('button', { name: '删除' }).click()
  await app.getByRole('button', { name: '确认', exact: true }).click()
  await member('何晚晴').waitFor({ state: 'detached' })

  await add.click()
  await page(app).getByPlaceholder('请输入姓名').fill('林小鱼')
  await tap(app, /^成员关系/)
  await tap(app, '子女')
  // The member is added, but the response gets lost. The dialog must not cover the list that shows it.
  await app.route(/addFamilyMembers/, async (route) => {
    await route.fetch()
    await route.fulfill({ contentType: 'text/html', body: '<p>Sign in' })
  })
  await tap(app, /^确认$/)
  await app.getByRole('button', { name: '查看列表' }).click()
  await member('林小鱼').getByRole('button', { name: '人脸上传' }).click()

  await tap(app, '添加照片')
  await takeFromAlbum(app, 'src/static/img/account/bg.jpg')
  await see(app, '正在审核')
  await operate(app, 'Face photos', 'are applied')

  // The chosen room is still selected.
  await app.goBack()
  await member('林小鱼').getByText('已上传').waitFor()
})

test('a user without a home who opens the household and signs in gets to the account page with a message', async () => {
  const app = await openApp('/#/pages/account/setup')
  await see(app, 'Version')
  await go(app, '/pages/residence/list?page=residenceManage')
  // The user's identities arrive while the sign-in page is still open.
  const user = await holdBack(app, /users\/current/)
  const identities = app.waitForResponse(/customer\/identities$/)
  await signIn(app, '13800000002')
  await (await identities).finished()
  user()
  await arrives(app, '/pages/account/account')
  await app.getByText('无认证信息，请先前往我的>身份认证').waitFor()
})

test('a user who no longer manages a home is told, and only they choose another one', async () => {
  const owner = '13800000011'
  const app = await openSignedIn('/pages/residence/list', owner, '1501')
  const otherPhone = await openSignedIn('/pages/package-profile/user-auth/my-auth/my-auth', owner, '1501')
  const giveUp = async (home: string) => {
    const card = page(otherPhone).getByRole('article').filter({ hasText: home })
    await card.getByRole('button', { name: '删除' }).click()
    await otherPhone.getByRole('button', { name: '确认', exact: true }).click()
    await card.waitFor({ state: 'detached' })
  }
  await tap(app, '+ 家庭成员')
  await page(app).getByPlaceholder('请输入姓名').fill('宋小满')
  await giveUp('珠岸公寓-0701')
  await leaveForAMoment(app)
  await see(app, '您已无法管理珠岸-珠岸公寓-0701的住户')
  await app.getByText('家庭成员未添加').waitFor()
  await tap(app, '选择单元')
  await page(app).getByRole('radio', { name: '珠岸公寓-0702' }).click()
  await tap(app, /^确认$/)

  const applicant = page(app).getByRole('article').filter({ hasText: '宋时安' })
  await applicant.waitFor()
  await giveUp('珠岸公寓-0702')
  await applicant.getByRole('button', { name: '通过' }).click()
  await app.getByRole('button', { name: '确认', exact: true }).click()
  await see(app, '您已无法管理珠岸-珠岸公寓-0702的住户')
  await tap(app, /^返回$/)
  await arrives(app, '/pages/tabbar/home/home')
})

test('a question about a resident does no harm if the user no longer manages the home when they answer', async () => {
  const owner = '13800000001'
  const app = await openSignedIn('/pages/residence/list', owner, '1002')
  const otherPhone = await openSignedIn('/pages/package-profile/user-auth/my-auth/my-auth', owner, '1002')
  await page(app).getByRole('article').getByRole('button').first().click()
  await question(app).waitFor()
  const home = page(otherPhone).getByRole('article').filter({ hasText: '澜湾公寓-0801' })
  await home.getByRole('button', { name: '删除' }).click()
  await otherPhone.getByRole('button', { name: '确认', exact: true }).click()
  await home.waitFor({ state: 'detached' })
  await leaveForAMoment(app)
  await see(app, /您已无法管理/)
  await question(app).getByRole('button').last().click()
  await question(app).waitFor({ state: 'detached' })
  await see(app, /您已无法管理/)
})
