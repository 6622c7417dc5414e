import { test } from 'vitest'
import { address, arrives, go, openApp, page, see, tap } from './phone.ts'

const NEW_PHONE = { storageState: undefined }
const NEAR_THE_FLAGSHIP = { latitude: 31.2284, longitude: 121.4692 }

test.each([
  [
    'the buildings nearby, with a position',
    { geolocation: NEAR_THE_FLAGSHIP, permissions: ['geolocation'] },
    '离您最近的楼盘：澜湾',
  ],
  ['all projects, without one', {}, '未获取到当前位置'],
])('the first start offers %s, and the next one opens the chosen project', async (_, place, offer) => {
  const app = await openApp('/', { ...NEW_PHONE, ...place })
  await app.getByText('跳过').click()
  await see(app, offer)
  await page(app).getByText('澜湾公寓').click()
  await see(app, '首页')
  await see(app, '澜湾公寓')

  await app.goto(`${address}/?restarted`)
  await see(app, '澜湾公寓')
  await see(app, '首页')
})

test('if the services are down, a new user reads the reason and can try again', async () => {
  const app = await openApp('/#/pages/account/setup', NEW_PHONE)
  await see(app, '语言切换')
  await app.route(/hiveas\/v2\/cities/, (call) =>
    call.fulfill({ json: { code: '500000', message: '服务繁忙' } }),
  )
  await go(app, '/pages/tabbar/general/ftue-choose-project?projectId=100')
  await see(app, '服务繁忙')
  await app.unrouteAll()
  await tap(app, '重试')
  await see(app, '澜湾公寓')
})

test.each([
  ['/pages/package-profile/space/space', '灵活工位'],
  ['/pages/membershipBenefits/index', '取消登录'],
])('without any site, a link to %s opens the project chooser first', async (path, text) => {
  const app = await openApp(`/#${path}`, NEW_PHONE)
  await arrives(app, '/pages/tabbar/general/choose-project')
  await tap(app, '澜湾公寓')
  await see(app, text)
})
