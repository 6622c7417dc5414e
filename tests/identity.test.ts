import { test } from 'vitest'
import { address, openApp, operate, shown, signIn } from './phone.ts'

type App = Awaited<ReturnType<typeof openApp>>

const IDENTITIES = '/pages/package-profile/user-auth/my-auth/my-auth'

const arrives = (app: App, path: string) =>
  app.waitForFunction((path) => location.hash.startsWith(`#${path}`), path)

/** Signs in and opens the home of a site by its link. */
async function comeHome(phoneNumber: string, site: string): Promise<App> {
  const app = await openApp('/#/pages/account/account')
  await app.locator(shown).getByText('注册/登录').click()
  await signIn(app, phoneNumber)
  await arrives(app, '/pages/account/account')
  await app.goto(`${address}/?home#/pages/tabbar/home/home?lbsId=${site}`)
  return app
}

/** Turns the wheels of the open sheet to these entries. */
async function pick(app: App, ...entries: string[]): Promise<void> {
  const sheet = app.locator(shown).getByRole('dialog')
  for (const name of entries) {
    await sheet.getByRole('option', { name, exact: true }).click()
    await sheet.getByRole('option', { name, exact: true, selected: true }).waitFor()
  }
  await sheet.getByRole('button', { name: '确定' }).click()
}

async function proveByEmail(app: App, email: string): Promise<void> {
  const page = app.locator(shown)
  await page.getByPlaceholder('请填写有效邮箱').fill(email)
  await page.getByRole('button', { name: '发送验证码' }).click()
  await page.getByText('s后重新获取验证码').waitFor()
  const operator = await (await app.request.get(`${address}/operator`)).text()
  const [, code = ''] = new RegExp(`${email}\\s+(\\d{4})`).exec(operator) ?? []
  await page.getByPlaceholder('请输入邮箱验证码').fill(code)
  await page.getByRole('button', { name: '提交' }).click()
  await page.getByText('身份认证成功').waitFor()
  await page.getByRole('button', { name: '确认', exact: true }).click()
  await arrives(app, IDENTITIES)
}

test('who can read the mail of his company may invite visitors at once', async () => {
  const app = await comeHome('13800000003', '1601')
  const page = app.locator(shown)
  await page.getByRole('button', { name: '访客邀请' }).click()
  await app.getByRole('button', { name: '前往认证' }).click()

  await page.getByText('添加身份认证', { exact: true }).click()
  await page.getByText('我是公司员工').click()
  await page.getByPlaceholder('请输入姓名').fill('周岚')
  await page.getByRole('button', { name: /^办公楼名称/ }).click()
  await pick(app, '秦岸')
  await page.getByRole('button', { name: /^企业名称/ }).click()
  await page.getByRole('searchbox').fill('南屿')
  await page.getByText('南屿出版').click()
  await page.getByRole('button', { name: '下一步' }).click()

  await page.getByPlaceholder('请填写有效邮箱').fill('lan.zhou@elsewhere.example')
  await page.getByRole('button', { name: '发送验证码' }).click()
  await app.getByRole('button', { name: '重新输入' }).click()
  await proveByEmail(app, 'lan.zhou@nanyu.example')

  await app.goBack()
  await page.getByRole('button', { name: '访客邀请' }).click()
  await arrives(app, '/pages/access/my-access-list/my-access-list')
})

test('who comes first to an empty flat manages its household once the operator has approved', async () => {
  const app = await comeHome('13800000002', '1002')
  const page = app.locator(shown)
  const household = page.getByRole('button', { name: '住户管理' })
  await household.click()
  await app.getByText('无认证信息').waitFor()

  await page.getByText('我的', { exact: true }).click()
  await page.getByRole('button', { name: '身份认证' }).click()
  await page.getByRole('button', { name: /去添加/ }).click()
  await page.getByText('我是公寓用户').click()
  await page.getByPlaceholder('请输入姓名').fill('何知夏')
  // What is missing is said at the first tap.
  await page.getByRole('button', { name: '提交' }).click()
  await page.getByRole('alert').getByText('请选择公寓').waitFor()
  await page.getByRole('button', { name: /^公寓/ }).click()
  await pick(app, '澜湾', '澜湾公寓')
  await page.getByRole('button', { name: /^房间号/ }).click()
  await pick(app, '15F', '1502')
  await page.getByRole('button', { name: '提交' }).click()
  await page.getByText('身份认证申请提交成功').waitFor()

  // The way back leads to the identities, not to the form.
  await app.goBack()
  await arrives(app, IDENTITIES)
  await page.getByText('待认证').waitFor()
  await operate(app, 'Applications for an identity', 'are approved')
  await app.goBack()
  await page.getByText('首页', { exact: true }).click()
  await household.click()
  await page.getByText('澜湾公寓-1502').waitFor()
  await page.getByText('业主', { exact: true }).waitFor()
})

test('what has expired is renewed, what is over is deleted', async () => {
  const app = await comeHome('13800000006', '1202')
  const page = app.locator(shown)
  const card = (name: string) => page.getByRole('article').filter({ hasText: name })
  await app.getByRole('button', { name: '关闭 Close' }).click()
  await page.getByText('我的', { exact: true }).click()
  await page.getByRole('button', { name: '身份认证' }).click()

  await card('拓川物流').getByRole('button', { name: '激活' }).click()
  await page.getByRole('button', { name: /^性别/ }).click()
  await pick(app, '女')
  await page.getByText('总监级').waitFor()
  await proveByEmail(app, 'zhixing.xu@tuochuan.example')
  await card('拓川物流').getByText('已认证').waitFor()

  // This company has its people checked, and the home stays the one it was.
  for (const name of ['观山智能', '1幢-0301']) {
    await card(name).getByRole('button', { name: '激活' }).click()
    await page.getByRole('button', { name: '提交' }).click()
    await page.getByRole('button', { name: '返回', exact: true }).click()
    await card(name).getByText('已过期').waitFor({ state: 'detached' })
  }

  await card('北岸律师事务所').getByRole('button', { name: '删除' }).click()
  await app.getByRole('button', { name: '确认', exact: true }).click()
  await card('北岸律师事务所').waitFor({ state: 'detached' })
})

test('the robots come to whom agrees to their terms', async () => {
  const app = await comeHome('13800000001', '1001')
  const page = app.locator(shown)
  const robots = page.getByRole('button', { name: '机器人送餐' })
  await robots.click()
  const terms = page.getByRole('dialog')
  await terms.getByRole('button', { name: '同意', exact: true }).click()
  await app.getByText('请先阅读并同意').waitFor()
  await terms.getByRole('checkbox').click()
  await terms.getByRole('button', { name: '同意', exact: true }).click()
  await app.frameLocator('iframe').getByText('机器人服务').waitFor()

  // From now on the ball leads there at once.
  await app.goBack()
  await robots.click()
  await app.frameLocator('iframe').getByText('机器人服务').waitFor()
})
