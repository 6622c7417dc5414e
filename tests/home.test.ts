import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { openApp, shown, signIn } from './phone.ts'

const home = (app: Page) => app.locator(shown)
const shownPath = (app: Page) => app.evaluate(() => location.hash.slice(1).split('?')[0])

async function openAndReturn(app: Page, label: string, path: string): Promise<void> {
  await home(app).getByText(label).first().click()
  await app.waitForFunction((wanted) => location.hash.includes(wanted), path)
  await app.goBack()
  await app.waitForFunction(() => location.hash.includes('/home/home'))
}

test('a guest looks around at work and, by the switch, at home; what needs him asks him to sign in', async () => {
  const app = await openApp()
  await home(app).getByText('登录/注册').waitFor()
  await home(app).getByText('去公寓').click()
  await home(app).getByText('住户管理').waitFor()
  await home(app).getByText('去办公楼').click()
  await openAndReturn(app, '清晨的大堂', '/rich-text')
  await openAndReturn(app, '领券中心', '/couponH5')
  await openAndReturn(app, '物业报修', '/login')
})

test('a pop-up of the mall that a link leads to is closed for good', async () => {
  const app = await openApp('/#/pages/tabbar/home/home?lbsId=1003')
  const close = home(app).getByRole('button', { name: /关闭|Close/ })
  await close.click()
  await close.waitFor({ state: 'detached' })
  await app.reload()
  await home(app).getByText('正在发生').waitFor()
  await app.waitForTimeout(1500)
  expect(await close.count()).toBe(0)
})

test('a signed-in user finds himself, his points and his features', async () => {
  const app = await openApp('/#/pages/login/login')
  await signIn(app, '13800000001')
  await home(app).getByText('予安').waitFor()
  await openAndReturn(app, '灵活空间', '/space/space')
  await openAndReturn(app, '泊车缴费', '/package-parking/webview')
  await openAndReturn(app, '访客邀请', '/my-access-list')
  expect(await shownPath(app)).toBe('/pages/tabbar/home/home')
})
