import { beforeEach, expect, test, vi } from 'vitest'
import { get } from '@/apis/config/request'
import { APP_PACKAGE } from '@/environment/settings'
import { openOutside, quit } from '@/platform/runtime'
import { getSystemInfo } from '@/platform/system'
import { showModal } from '../modal'
import { checkAppUpdate } from './updateCheck'

vi.mock('@/apis/config/request')
vi.mock('@/environment', async (original) => ({ ...(await original()), shortVersionName: '4.2.0' }))
vi.mock('@/environment/settings', async (original) => ({
  ...(await original()),
  APP_PACKAGE: { id: 'app' },
}))
vi.mock('@/platform/runtime')
vi.mock('@/platform/system')
vi.mock('../modal')

const runOn = (platform: string) =>
  vi.mocked(getSystemInfo).mockReturnValue({ platform } as ReturnType<typeof getSystemInfo>)

beforeEach(() => {
  vi.mocked(showModal).mockResolvedValue('confirm')
  runOn('ios')
})

const settled = () => new Promise((resolve) => setTimeout(resolve))

test.each([
  ['4.10.0', 1, true],
  ['4.2.1', 1, true],
  ['5.0', 1, true],
  ['4.3.0', 0, false],
  ['4.2.0', 1, false],
  ['4.1.99', 1, false],
])('newest version %s, forced %i: the user must update: %s', async (version, forceUpdate, isAsked) => {
  vi.mocked(get.record).mockResolvedValue({ app: { ios: { version, forceUpdate } } })
  checkAppUpdate()
  await settled()
  expect(vi.mocked(showModal).mock.calls.length).toBe(isAsked ? 1 : 0)
})

test("an app that isn't in the version file doesn't have to be updated", async () => {
  vi.mocked(get.record).mockResolvedValue({ other: {} })
  checkAppUpdate()
  await settled()
  expect(showModal).not.toHaveBeenCalled()
})

test.each([
  ['ios', 'itms-apps://app', 'itms-apps://app'],
  ['android', 'https://app.example/', 'https://app.example/?android_app_update=1&v=4.2.0'],
  [
    'android',
    'https://store.example/details?id=app#new',
    'https://store.example/details?id=app&android_app_update=1&v=4.2.0#new',
  ],
])('on %s, the dialog stays until the user opens the update at %s', async (platform, page, address) => {
  runOn(platform)
  Object.assign(APP_PACKAGE, { appStore: page, androidUpdatePage: page })
  vi.mocked(get.record).mockResolvedValue({ app: { [platform]: { version: '9.0.0', forceUpdate: 1 } } })
  vi.mocked(showModal).mockResolvedValueOnce('cancel')
  checkAppUpdate()
  checkAppUpdate()
  await settled()
  expect(showModal).toHaveBeenCalledTimes(2)
  expect(openOutside).toHaveBeenCalledExactlyOnceWith(address)
  expect(quit).toHaveBeenCalledOnce()
})
