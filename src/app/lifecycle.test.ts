import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick, shallowRef } from 'vue'
import { isLogin } from '@/apis/config/tokens'
import { getSceneUser } from '@/apis/questionnaire'
import { showTab, startOver, topPage, type Page } from '@/platform/pages'
import { quit } from '@/platform/runtime'
import { getSystemInfo, isPhone } from '@/platform/system'
import { useAppStore } from '@/store/app'
import type { CustomerUser } from '@/store/records'
import { appLife } from './lifecycle'
import { trackKnownUser } from './reports/tracking'
import { getUserInfo } from './session/session'
import { initLbs, visitLinkedSite } from './site/currentSite'
import { restoreSite } from './site/savedSite'
import { checkAppShortcutLaunch } from './site/shortcuts'

vi.mock('@/apis/config/tokens')
vi.mock('@/apis/questionnaire')
vi.mock('@/platform/runtime')
vi.mock('@/platform/system')
vi.mock(import('@/platform/pages'), async (load) => ({
  ...(await load()),
  topPage: shallowRef() as unknown as typeof topPage,
  showTab: vi.fn(),
  startOver: vi.fn(),
}))
vi.mock('./device/networkNotice')
vi.mock('./site/savedSite')
vi.mock('./session/session')
vi.mock('./site/currentSite')
vi.mock('./reports/tracking')
vi.mock('./device/updateCheck')
vi.mock('./site/shortcuts')

const MINUTE = 60_000

beforeEach(() => {
  vi.useFakeTimers()
  setActivePinia(createPinia())
  vi.mocked(isPhone).mockReturnValue(true)
  vi.mocked(checkAppShortcutLaunch).mockResolvedValue({ launchViaShortcut: false })
  // The last test only simulated a restart, so the app may still count as hidden.
  appLife.hide()
  appLife.show({})
})

const runOn = (platform: string) =>
  vi.mocked(getSystemInfo).mockReturnValue({ platform } as ReturnType<typeof getSystemInfo>)

test.each([
  ['ios', startOver],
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

test("if the phone has paused the timer, the app restarts when the user comes back, and doesn't end", () => {
  runOn('android')
  appLife.hide()
  vi.setSystemTime(Date.now() + 180 * MINUTE)
  vi.advanceTimersByTime(30 * MINUTE)
  expect(quit).not.toHaveBeenCalled()
  expect(appLife.show({})).toBe(false)
  expect(startOver).toHaveBeenCalledOnce()
})

test("at the start, the first request contains the app's id, and a signed-in user is reported to the questionnaire service", async () => {
  vi.mocked(isLogin).mockReturnValue(true)
  vi.mocked(getSceneUser).mockResolvedValue(undefined as never)
  const store = useAppStore()
  let appId = ''
  vi.mocked(restoreSite).mockImplementation(() => {
    store.lbsId = '1001'
    return false
  })
  vi.mocked(initLbs).mockImplementation(async () => {
    appId = store.appId
    return [undefined, true]
  })
  appLife.launch({})
  expect(appId).toBeTruthy()
  await vi.advanceTimersByTimeAsync(1000)
  expect(getSceneUser).toHaveBeenCalledOnce()
})

test.each([
  ['waits', 1],
  ['opens another page', 0],
  ['leaves the sign-in page', 0],
])('if the user %s on a slow network, the shortcut opens %i pages', async (deed, moves) => {
  vi.mocked(checkAppShortcutLaunch).mockResolvedValue({
    launchViaShortcut: true,
    launchOption: { type: 'qrcode' },
  })
  useAppStore().isLogin = true
  let answer = () => {}
  vi.mocked(getUserInfo).mockReturnValue(new Promise((resolve) => (answer = resolve)))
  const show = (name: string) => Object.assign(topPage, { value: { name } as unknown as Page })
  show('home')
  appLife.show({})
  if (deed === 'opens another page') show('form')
  if (deed === 'leaves the sign-in page') useAppStore().isLogin = false
  answer()
  await vi.advanceTimersByTimeAsync(0)
  expect(showTab).toHaveBeenCalledTimes(moves)
  // This site has no pass code, so the user's next sign-in has another reason.
  expect(useAppStore().passFromShortcut).toBe(false)
})

test.each([
  ['a link', { query: { brandId: '10', lbsId: '1001' } }, 1],
  [
    'the data of a mini program',
    { query: { brandId: '10', lbsId: '1001' }, referrerInfo: { extraData: {} } },
    0,
  ],
  ['a link without a brand', { query: { lbsId: '1001' } }, 0],
])('the site in %s opens with all its data or not at all', (_, options, visits) => {
  appLife.show(options)
  expect(visitLinkedSite).toHaveBeenCalledTimes(visits)
  expect(useAppStore()).toMatchObject({ lbsId: '', brandId: '' })
})

test('the user is reported to the analytics service when their site is known, too', async () => {
  appLife.launch({})
  const store = useAppStore()
  store.userInfo = { loading: false, data: { id: '7' } as CustomerUser }
  await nextTick()
  expect(trackKnownUser).not.toHaveBeenCalled()
  store.lbsId = '1001'
  await nextTick()
  expect(trackKnownUser).toHaveBeenCalledExactlyOnceWith('7', '1001')
})
