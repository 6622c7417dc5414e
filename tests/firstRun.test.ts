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
