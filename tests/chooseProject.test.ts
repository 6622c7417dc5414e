import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { address, openApp, shown, signIn } from './phone.ts'

const IN_BEIJING = { geolocation: { latitude: 39.9135, longitude: 116.455 }, permissions: ['geolocation'] }

const savedSite = (app: Page) =>
  app.evaluate(() => {
    const { lbs } = JSON.parse(localStorage.DEFAULT_LBS ?? '{}') as { lbs?: { id: string } }
    return [JSON.parse(localStorage.DEFAULT_LBS_ID ?? 'null'), lbs?.id]
  })

test('the project is changed by city, format, position and name, and stays after a restart', async () => {
  const app = await openApp('/', IN_BEIJING)
  const page = app.locator(shown)
  await page.getByText('通行码').waitFor()

  // In the popup of the home tab, by city.
  await page.getByText('澜湾中心').click()
  await page.getByText('选择城市').click()
  await page.getByRole('button', { name: '深圳', exact: true }).click()
  await page.getByText('望海公寓').click()
  await page.getByText('切换位置').waitFor({ state: 'detached' })
  await page.getByText('望海公寓').waitFor()
  // An apartment house has no gates to pass.
  expect(await page.getByText('通行码').count()).toBe(0)
  await app.goto(`${address}/?restarted`)
  await page.getByText('望海公寓').waitFor()

  // On the page, by format and position: the nearest comes first. A city without any leads to the others.
  await app.evaluate(() => (location.hash = '/pages/tabbar/general/choose-project'))
  await page.getByText('选择城市').click()
  await page.getByRole('button', { name: '武汉', exact: true }).click()
  await page.getByRole('tab', { name: '办公楼' }).click()
  await page.getByText('该城市暂无此类楼盘').waitFor()
  await page.getByRole('button', { name: '全部城市' }).click()
  await page.getByText('获取定位').click()
  await page.getByText('重新定位').waitFor()
  await page.locator('.site-list').getByRole('button').first().click()
  await page.getByText('首页').waitFor()
  await page.getByText('知序中心').waitFor()

  // By name, once the pop-up of the new project is closed.
  await page.getByRole('button', { name: '关闭' }).click()
  await page.getByText('知序中心').click()
  await page.getByText('请输入您的地址').click()
  await page.getByPlaceholder('输入商场/办公楼/公寓名称').fill('溪山')
  await page.getByText('溪山雅苑').click()
  await page.getByText('首页').waitFor()
  await page.getByText('溪山雅苑').waitFor()
  expect(await savedSite(app)).toEqual(['1201', '1201'])
})

test('two quick picks leave one whole project', async () => {
  const app = await openApp('/#/pages/tabbar/general/choose-project')
  const page = app.locator(shown)
  await page.getByText('泰澜公寓').waitFor()
  await page.locator('.site-list .site').evaluateAll((cards: HTMLElement[]) => {
    for (const card of cards.slice(0, 2)) card.click()
  })
  await page.getByText('首页').waitFor()
  const [id, lbsId] = await savedSite(app)
  expect(id).toBe(lbsId)
  await page.getByText('知序中心').waitFor()
})

test('who is new to a brand with a mall accepts its agreement before he enters', async () => {
  const app = await openApp('/#/pages/login/login')
  const page = app.locator(shown)
  await signIn(app, '13800000002')
  await page.getByText('首页').waitFor()
  await app.evaluate(() => (location.hash = '/pages/tabbar/general/search-location'))
  await page.getByPlaceholder('输入商场/办公楼/公寓名称').fill('知序公寓')
  await page.getByRole('button', { name: '知序公寓' }).click()
  await page.getByRole('checkbox').check()
  await page.getByText('确认').click()
  await page.getByText('首页').waitFor()

  await app.evaluate(() => (location.hash = '/pages/tabbar/general/search-location'))
  await page.getByText('历史搜索记录').waitFor()
  await page.getByRole('button', { name: '知序公寓' }).click()
  await page.getByText('北京市朝阳区知序路8号').click()
  // He is a member now.
  await page.getByText('首页').waitFor()
})
