import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import {
  address,
  arrives,
  openApp,
  openSignedIn,
  operate,
  page,
  see,
  sentCode,
  signIn,
  tap,
} from './phone.ts'

const IDENTITIES = '/pages/package-profile/user-auth/my-auth/my-auth'

/** Signs in and opens the home page of a site by its link. */
async function comeHome(phoneNumber: string, site: string): Promise<Page> {
  const app = await openApp('/#/pages/account/account')
  await page(app).getByText('注册/登录').click()
  await signIn(app, phoneNumber)
  await arrives(app, '/pages/account/account')
  await app.goto(`${address}/?home#/pages/tabbar/home/home?lbsId=${site}`)
  return app
}

/** Turns the wheels of the open sheet to these entries. */
async function pick(app: Page, ...entries: string[]): Promise<void> {
  const sheet = page(app).getByRole('dialog')
  for (const name of entries) {
    await sheet.getByRole('option', { name, exact: true }).click()
    await sheet.getByRole('option', { name, exact: true, selected: true }).waitFor()
  }
  await sheet.getByRole('button', { name: '确认' }).click()
}

async function proveByEmail(app: Page, email: string): Promise<void> {
  await page(app).getByPlaceholder('请填写有效邮箱').fill(email)
  await tap(app, '发送验证码')
  await see(app, 's后重新获取验证码')
  await page(app)
    .getByPlaceholder('请输入邮箱验证码')
    .fill(await sentCode(app, email))
  await tap(app, '提交')
  await see(app, '身份认证成功')
  await tap(app, /^确认$/)
  await arrives(app, IDENTITIES)
}

test('a user who proves by e-mail where they work can invite visitors immediately', async () => {
  const app = await comeHome('13800000003', '1601')
  await tap(app, '访客邀请')
  await app.getByRole('button', { name: '前往认证' }).click()

  await page(app).getByText('添加身份认证', { exact: true }).click()
  await page(app).getByText('我是公司员工').click()
  await page(app).getByPlaceholder('请输入姓名').fill('周岚')
  for (const [project, floor, company] of [
    ['溪山', '3楼', '观山智能'],
    ['秦岸', '10楼', '南屿出版'],
  ] as const) {
    await tap(app, /^办公楼名称/)
    await pick(app, project)
    // The company of the first building isn't kept for the second one.
    await see(app, '请选择您的企业名称')
    await tap(app, /^企业名称/)
    await page(app).getByRole('searchbox').fill(floor)
    await page(app).getByText(company).click()
  }
  await tap(app, '下一步')

  await page(app).getByPlaceholder('请填写有效邮箱').fill('lan.zhou@elsewhere.example')
  await tap(app, '发送验证码')
  await app.getByRole('button', { name: '重新输入' }).click()
  await proveByEmail(app, 'lan.zhou@nanyu.example')

  await app.goBack()
  await tap(app, '访客邀请')
  await arrives(app, '/pages/access/my-access-list/my-access-list')
})

test('the first resident of a flat can manage its household when the operator has approved', async () => {
  const app = await comeHome('13800000002', '1002')
  const household = page(app).getByRole('button', { name: '住户管理' })
  await household.click()
  await app.getByText('无认证信息').waitFor()

  await page(app).getByText('我的', { exact: true }).click()
  await tap(app, '身份认证')
  await tap(app, /去添加/)
  await page(app).getByText('我是公寓用户').click()
  await page(app).getByPlaceholder('请输入姓名').fill('何知夏')
  // The first tap shows what is missing.
  await tap(app, '提交')
  await page(app).getByRole('alert').getByText('请选择公寓').waitFor()
  await tap(app, /^公寓/)
  await pick(app, '澜湾', '澜湾公寓二座')
  await tap(app, /^房间号/)
  await pick(app, '5F', '0501')
  // In another building, the user chooses the room again.
  await tap(app, /^公寓/)
  await pick(app, '澜湾公寓')
  await see(app, '请选择楼层房间号')
  await tap(app, /^房间号/)
  await pick(app, '15F', '1502')
  await tap(app, '提交')
  await see(app, '身份认证申请提交成功')

  // "Back" leads to the identities, not to the form.
  await app.goBack()
  await arrives(app, IDENTITIES)
  await see(app, '待认证')
  await operate(app, 'Applications for an identity', 'are approved')
  await app.goBack()
  await page(app).getByText('首页', { exact: true }).click()
  await household.click()
  await see(app, '澜湾公寓-1502')
  await page(app).getByText('业主', { exact: true }).waitFor()
})

test('expired identities are renewed, others are deleted', async () => {
  const otherPhone = await openSignedIn(IDENTITIES, '13800000006')
  await see(otherPhone, '观山智能')
  const app = await comeHome('13800000006', '1202')
  const card = (name: string) => page(app).getByRole('article').filter({ hasText: name })
  await app.getByRole('button', { name: '关闭' }).click()
  await page(app).getByText('我的', { exact: true }).click()
  await tap(app, '身份认证')

  await card('拓川物流').getByRole('button', { name: '激活' }).click()
  await tap(app, /^性别/)
  await pick(app, '女')
  // The company has removed this position from its list, but the user keeps it.
  await see(app, '请选择您的职位')
  await proveByEmail(app, 'zhixing.xu@tuochuan.example')
  await card('拓川物流').getByText('已认证').waitFor()

  // This company has only recently started to verify its employees by e-mail.
  await card('南屿出版').getByRole('button', { name: '激活' }).click()
  await tap(app, '下一步')
  await proveByEmail(app, 'zhixing.xu@nanyu.example')
  await card('南屿出版').getByText('已认证').waitFor()

  // This company checks applications itself. The home must stay the same.
  for (const name of ['观山智能', '1幢-0301']) {
    await card(name).getByRole('button', { name: '激活' }).click()
    await page(app).getByPlaceholder('请输入姓名').fill('许行')
    const sending = app.waitForRequest((sent) => sent.method() === 'PUT' && /identities/.test(sent.url()))
    await tap(app, '提交')
    expect((await sending).postDataJSON()).toMatchObject({ userName: '许行' })
    await tap(app, /^返回$/)
    await card(name).getByText('已过期').waitFor({ state: 'detached' })
  }
  // The other phone still shows the old list. A second application would end the identity until it is approved again.
  await operate(app, 'Applications for an identity', 'are approved')
  const outdated = page(otherPhone).locator('article', { hasText: '观山智能' })
  await outdated.getByRole('button', { name: '激活' }).click()
  await tap(otherPhone, '提交')
  await otherPhone.getByText('请勿重新申请').waitFor()
  // This phone doesn't know of the approvals yet, either.
  await card('1幢-0301').getByRole('button', { name: '删除' }).click()
  await app.getByRole('button', { name: '确认', exact: true }).click()
  await app.getByText('该身份已通过认证，未删除').waitFor()
  await card('1幢-0301').getByText('已认证').waitFor()

  await card('北岸律师事务所').getByRole('button', { name: '删除' }).click()
  await app.getByRole('button', { name: '确认', exact: true }).click()
  await card('北岸律师事务所').waitFor({ state: 'detached' })
})

test('the robot service opens for users who accept its terms', async () => {
  const app = await comeHome('13800000001', '1001')
  const robots = page(app).getByRole('button', { name: '机器人送餐' })
  await robots.click()
  const terms = page(app).getByRole('dialog')
  await terms.getByRole('button', { name: '同意', exact: true }).click()
  await app.getByText('请先阅读并同意').waitFor()
  await terms.getByRole('checkbox').click()
  await terms.getByRole('button', { name: '同意', exact: true }).click()
  await app.frameLocator('iframe').getByText('机器人服务').waitFor()

  // From now on, the ball opens the service directly.
  await app.goBack()
  await robots.click()
  await app.frameLocator('iframe').getByText('机器人服务').waitFor()
})
