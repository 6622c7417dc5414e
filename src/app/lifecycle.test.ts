import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { quit, restart } from '@/platform/runtime'
import { getSystemInfo, isPhone } from '@/platform/system'
import { useAppStore } from '@/store/app'
import { appLife } from './lifecycle'
import { activateLinkedSite } from './site'

vi.mock('@/platform/runtime')
vi.mock('@/platform/system')
vi.mock('@/platform/pages')
vi.mock('./site')
vi.mock('./updateCheck')
vi.mock('./shortcuts', () => ({ checkAppShortcutLaunch: vi.fn(async () => ({ launchViaShortcut: false })) }))

const MINUTE = 60_000

beforeEach(() => {
  vi.clearAllMocks()
  vi.useFakeTimers()
  setActivePinia(createPinia())
  vi.mocked(isPhone).mockReturnValue(true)
})

const runOn = (platform: string) =>
  vi.mocked(getSystemInfo).mockReturnValue({ platform } as ReturnType<typeof getSystemInfo>)

test.each([
  ['ios', restart],
  ['android', quit],
])('%s ends an app that stays hidden for 30 minutes', (platform, end) => {
  runOn(platform)
  appLife.hide()
  vi.advanceTimersByTime(29 * MINUTE)
  appLife.show({})
  appLife.hide()
  vi.advanceTimersByTime(29 * MINUTE)
  expect(end).not.toHaveBeenCalled()
  vi.advanceTimersByTime(MINUTE)
  expect(end).toHaveBeenCalledOnce()
})

test('a phone that held the timer still restarts the app when it comes back', () => {
  runOn('android')
  appLife.hide()
  vi.setSystemTime(Date.now() + 31 * MINUTE)
  appLife.show({})
  expect(restart).toHaveBeenCalledOnce()
})

test.each([
  ['a link', { query: { brandId: '10', lbsId: '1001' } }, 1],
  [
    'a mini program that hands data over',
    { query: { brandId: '10', lbsId: '1001' }, referrerInfo: { extraData: {} } },
    0,
  ],
  ['no brand', { query: { lbsId: '1001' } }, 0],
])('the site of a show with %s is visited as a whole', (_, options, visits) => {
  appLife.show(options)
  expect(activateLinkedSite).toHaveBeenCalledTimes(visits)
  expect(useAppStore()).toMatchObject({ lbsId: '', brandId: '' })
})
