import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { address, button, go, openApp, operate, page, see, signIn, tap } from './phone.ts'

const IN_BEIJING = { geolocation: { latitude: 39.9135, longitude: 116.455 }, permissions: ['geolocation'] }

const savedSite = (app: Page) =>
  app.evaluate(() => {
    const { lbs } = JSON.parse(localStorage.DEFAULT_LBS ?? '{}') as { lbs?: { id: string } }
    return [JSON.parse(localStorage.DEFAULT_LBS_ID ?? 'null'), lbs?.id]
  })

test('the project is changed by city, format, position and name, and stays after a restart', async () => {
  const app = await openApp('/', IN_BEIJING)
  await see(app, '通行码')

  // In the popup of the home tab, by city.
  await page(app).getByText('澜湾中心').click()
  await page(app).getByText('选择城市').click()
  await tap(app, /^深圳$/)
  await page(app).getByText('望海公寓').click()
  await page(app).getByText('切换位置').waitFor({ state: 'detached' })
  await see(app, '望海公寓')
  // An apartment house has no gates.
  expect(await page(app).getByText('通行码').count()).toBe(0)
  await app.goto(`${address}/?restarted`)
  await see(app, '望海公寓')

  // On the page, by format and position: the nearest site comes first. A city without sites offers others.
  await go(app, '/pages/tabbar/general/choose-project')
  await page(app).getByText('选择城市').click()
  await tap(app, /^武汉$/)
  await page(app).getByRole('tab', { name: '办公楼' }).click()
  await see(app, '该城市暂无此类楼盘')
  await tap(app, '全部城市')
  await page(app).getByText('获取定位').click()
  await see(app, '重新定位')
  await page(app).locator('.site-list').getByRole('button').first().click()
  await see(app, '首页')
  await see(app, '知序中心')

  // By name, after the new project's advertisement is closed.
  await tap(app, '关闭')
  await page(app).getByText('知序中心').click()
  await page(app).getByText('请输入您的地址').click()
  await page(app).getByPlaceholder('输入商场/办公楼/公寓名称').fill('溪山')
  await page(app).getByText('溪山雅苑').click()
  await see(app, '首页')
  await see(app, '溪山雅苑')
  expect(await savedSite(app)).toEqual(['1201', '1201'])
})

test('after two quick choices, all data belongs to the same project', async () => {
  const app = await openApp('/#/pages/tabbar/general/choose-project')
  await see(app, '泰澜公寓')
  await page(app)
    .locator('.site-list .site')
    .evaluateAll((cards: HTMLElement[]) => {
      for (const card of cards.slice(0, 2)) card.click()
    })
  await see(app, '首页')
  const [id, lbsId] = await savedSite(app)
  expect(id).toBe(lbsId)
  await see(app, '知序中心')
})

test("a user whose site can't be loaded tries again, and a choice after a link survives a reload", async () => {
  const app = await openApp('/operator')
  await operate(app, 'Odd answers about places', 'no such brand')
  await app.goto(`${address}/`)
  await see(app, '切换位置')
  await operate(app, 'Odd answers about places', 'as always')
  await tap(app, '重试')
  await see(app, '通行码')

  const home = '/pages/tabbar/home/home'
  await go(app, `${home}?lbsId=1002`)
  await tap(app, '去办公楼')
  await button(app, '去公寓').waitFor()
  await app.waitForFunction((path) => location.hash === `#${path}`, home)
  await app.reload()
  await button(app, '去公寓').waitFor()
  expect(await savedSite(app)).toEqual(['1001', '1001'])
  await go(app, `${home}?lbsId=1002`)
  await button(app, '去办公楼').waitFor()

  // The same with the site in the other part of the address, for which the app restarts.
  await app.goto(`${address}/?brandId=10&lbsId=1002`)
  await tap(app, '去办公楼')
  await button(app, '去公寓').waitFor()
  await app.reload()
  await button(app, '去公寓').waitFor()
  expect(await savedSite(app)).toEqual(['1001', '1001'])
})

test('a user who is new to a brand with a mall accepts its agreement first', async () => {
  const app = await openApp('/#/pages/login/login')
  await signIn(app, '13800000002')
  await see(app, '首页')
  await go(app, '/pages/tabbar/general/search-location')
  await page(app).getByPlaceholder('输入商场/办公楼/公寓名称').fill('知序公寓')
  await tap(app, '知序公寓')
  await page(app).getByRole('checkbox').check()
  await page(app).getByText('确认').click()
  await see(app, '首页')

  await go(app, '/pages/tabbar/general/search-location')
  await see(app, '历史搜索记录')
  await tap(app, '知序公寓')
  await page(app).getByText('北京市朝阳区知序路8号').click()
  // The user is a member now.
  await see(app, '首页')
})
