import { test } from 'vitest'
import { address, openApp, shown } from './phone.ts'

const NEW_PHONE = { storageState: undefined }
const NEAR_THE_FLAGSHIP = { latitude: 31.2284, longitude: 121.4692 }

test.each([
  [
    'the buildings nearby, with a position',
    { geolocation: NEAR_THE_FLAGSHIP, permissions: ['geolocation'] },
    '离您最近的楼盘：澜湾',
  ],
  ['all projects, without one', {}, '未获取到当前位置'],
])('the first run offers %s, and the next start opens the chosen project', async (_, place, offer) => {
  const app = await openApp('/', { ...NEW_PHONE, ...place })
  await app.getByText('跳过').click()
  await app.locator(shown).getByText(offer).waitFor()
  await app.locator(shown).getByText('澜湾公寓').click()
  await app.locator(shown).getByText('首页').waitFor()
  await app.locator(shown).getByText('澜湾公寓').waitFor()

  await app.goto(`${address}/?restarted`)
  await app.locator(shown).getByText('澜湾公寓').waitFor()
  await app.locator(shown).getByText('首页').waitFor()
})

test('who starts while the services are down is told so, and goes on once they are back', async () => {
  const app = await openApp('/#/pages/account/setup', NEW_PHONE)
  const page = app.locator(shown)
  await page.getByText('语言切换').waitFor()
  await app.route(/hiveas\/v2\/cities/, (call) =>
    call.fulfill({ json: { code: '500000', message: '服务繁忙' } }),
  )
  await app.evaluate(() => (location.hash = '/pages/tabbar/general/ftue-choose-project?projectId=100'))
  await page.getByText('服务繁忙').waitFor()
  await app.unrouteAll()
  await page.getByRole('button', { name: '重试' }).click()
  await page.getByText('澜湾公寓').waitFor()
})
