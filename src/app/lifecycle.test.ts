import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick, shallowRef } from 'vue'
import { isLogin } from '@/apis/config/tokens'
import { getSceneUser } from '@/apis/questionnaire'
import { $emit } from '@/platform/events'
import { showTab, startOver, topPage, type Page } from '@/platform/pages'
import { quit } from '@/platform/runtime'
import { getSystemInfo, isPhone } from '@/platform/system'
import { useAppStore } from '@/store/app'
import type { CustomerUser } from '@/store/records'
import { appLife } from './lifecycle'
import { restoreSite } from './savedSite'
import { getUserInfo } from './session'
import { checkAppShortcutLaunch } from './shortcuts'
import { activateLinkedSite, initLbs } from './site'
import { trackKnownUser } from './tracking'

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
vi.mock('./networkNotice')
vi.mock('./savedSite')
vi.mock('./session')
vi.mock('./site')
vi.mock('./tracking')
vi.mock('./updateCheck')
vi.mock('./shortcuts')

const MINUTE = 60_000

beforeEach(() => {
  vi.useFakeTimers()
  setActivePinia(createPinia())
  vi.mocked(isPhone).mockReturnValue(true)
  vi.mocked(checkAppShortcutLaunch).mockResolvedValue({ launchViaShortcut: false })
  // The restart of the test before wasn't a real one.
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

test('a phone that held the timer restarts the app when it comes back, and doesn’t end it', () => {
  runOn('android')
  appLife.hide()
  vi.setSystemTime(Date.now() + 180 * MINUTE)
  vi.advanceTimersByTime(30 * MINUTE)
  expect(quit).not.toHaveBeenCalled()
  expect(appLife.show({})).toBe(false)
  expect(startOver).toHaveBeenCalledOnce()
})

test('the questionnaire service hears who is back at his site, and the first call tells which app asks', async () => {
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
  ['backs out of signing in again', 0],
])('on a slow network a shortcut leads on who %s', async (deed, moves) => {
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
  if (deed === 'backs out of signing in again') useAppStore().isLogin = false
  answer()
  await vi.advanceTimersByTimeAsync(0)
  expect(showTab).toHaveBeenCalledTimes(moves)
  // This site offers no pass code: the next sign-in is for something else.
  expect(useAppStore().passFromShortcut).toBe(false)
})

test.each([
  ['a link', { query: { brandId: '10', lbsId: '1001' } }, 1],
  [
    'a mini program that hands data over',
    { query: { brandId: '10', lbsId: '1001' }, referrerInfo: { extraData: {} } },
    0,
  ],
  ['no brand', { query: { lbsId: '1001' } }, 0],
  ['a reload', { query: { brandId: '10', lbsId: '1001' }, isAgain: true }, 1],
])('the site of a show with %s is visited as a whole', (_, options, visits) => {
  appLife.show(options)
  expect(activateLinkedSite).toHaveBeenCalledTimes(visits)
  expect(useAppStore()).toMatchObject({ lbsId: '', brandId: '' })
})

test('a link leads to its site anew, but a reload leaves the one that the user has chosen since', () => {
  const link = { query: { brandId: '10', lbsId: '1001' } }
  appLife.launch(link)
  $emit('onLbsHasBeenSelected')
  appLife.show({ ...link, isAgain: true })
  expect(activateLinkedSite).not.toHaveBeenCalled()
  appLife.show(link)
  appLife.show({ ...link, isAgain: true })
  expect(activateLinkedSite).toHaveBeenCalledTimes(2)
})

test('the analytics service hears of a user once his site is known, too', async () => {
  appLife.launch({})
  const store = useAppStore()
  store.userInfo = { loading: false, data: { id: '7' } as CustomerUser }
  await nextTick()
  expect(trackKnownUser).not.toHaveBeenCalled()
  store.lbsId = '1001'
  await nextTick()
  expect(trackKnownUser).toHaveBeenCalledExactlyOnceWith('7', '1001')
})
