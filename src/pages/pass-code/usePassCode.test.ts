import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, shallowRef } from 'vue'
import { getStaffQrcode, type PassCode } from '@/apis/accessControl'
import { listenToGates } from '@/app/gate/gateChannel'
import { initLang } from '@/lang'
import { showToast } from '@/platform/messages'
import { pageKey } from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import type { PassFloor } from '@/store/records'
import { usePassCode } from './usePassCode'

vi.mock('@/apis/accessControl')
vi.mock('@/platform/messages')
vi.mock('@/app/gate/gateChannel')
vi.mock('@/app/gate/passTracker', () => ({ passTracker: { eventData: {}, track: () => undefined } }))

const floor = shallowRef<PassFloor>()
const page = new Page('/', { path: '', title: '' }, {})
let app: ReturnType<typeof createApp>
let pass: ReturnType<typeof usePassCode>
const hasPass = vi.fn(async () => true)

beforeEach(async () => {
  await initLang('zh')
  vi.useFakeTimers()
  setActivePinia(createPinia())
  floor.value = undefined
  page.isShown = true
  app = createApp({
    setup() {
      pass = usePassCode({ floor, entrances: () => [], hasPass })
      return () => null
    },
  })
  app.provide(pageKey, page).mount(document.createElement('div'))
})

afterEach(() => {
  app.unmount()
  vi.useRealTimers()
})

const asked = () => vi.mocked(getStaffQrcode).mock.calls.length
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)

const passCode = (codeBase64: string, websocketConnect = true): PassCode => ({
  codeBase64,
  securedQrCode: '',
  websocketConnect,
})

const answer = (...codes: string[]) => {
  for (const code of codes) vi.mocked(getStaffQrcode).mockResolvedValueOnce(passCode(code))
}
const fail = () => vi.mocked(getStaffQrcode).mockRejectedValueOnce({ message: '没有网络' })

test("a code is renewed when the phone's clock was set back, because its age is unknown", async () => {
  answer('one', 'two')
  await pass.renew()
  vi.setSystemTime(Date.now() - 3_600_000)
  await seconds(1)
  expect(pass.code.value?.codeBase64).toBe('two')
  expect(pass.isOver.value).toBe(false)
  expect(asked()).toBe(2)
})

test('a code is renewed once, when its 300 seconds are over', async () => {
  answer('one', 'two')
  await pass.renew()
  await seconds(299)
  expect([asked(), pass.code.value?.codeBase64, pass.isOver.value]).toEqual([1, 'one', false])
  await seconds(1)
  expect([asked(), pass.code.value?.codeBase64]).toEqual([2, 'two'])
  expect(listenToGates).toHaveBeenCalledTimes(2)
})

test('if the renewal fails, the code is no longer shown, and is requested again without a message', async () => {
  answer('one')
  await pass.renew()
  fail()
  await seconds(300)
  expect(pass.isOver.value).toBe(true)
  fail()
  answer('two')
  await seconds(5)
  expect([asked(), pass.isLoading.value]).toEqual([3, false])
  await seconds(5)
  expect([pass.code.value?.codeBase64, pass.isOver.value]).toEqual(['two', false])
  expect(showToast).toHaveBeenCalledOnce()
})

test.each([
  ['had a code', () => answer('one')],
  ['had none', fail],
])('a user who %s is told that their pass has ended, and no more codes are requested', async (_, first) => {
  first()
  fail()
  hasPass.mockImplementationOnce(async () => {
    pass.drop()
    return false
  })
  await pass.renew()
  await seconds(320)
  expect([asked(), pass.code.value]).toEqual([2, undefined])
})

test("a code that is only a few seconds old isn't renewed", async () => {
  answer('one', 'two')
  await pass.renewIfOld()
  await seconds(3)
  await pass.renewIfOld()
  expect(asked()).toBe(1)
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: '二维码已为最新，请稍后再试' })
  await seconds(1)
  await pass.renewIfOld()
  expect(asked()).toBe(2)
})

test('a code is only shown for its own floor, and a late response is ignored', async () => {
  const [first, second] = ['1', '2'].map((floorId) => ({ floorId }) as PassFloor)
  floor.value = first
  let answerLate: (late: PassCode) => void = () => {}
  vi.mocked(getStaffQrcode).mockReturnValueOnce(new Promise((resolve) => (answerLate = resolve)))
  const late = pass.renew()
  floor.value = second
  answer('second')
  await pass.renew()
  answerLate(passCode('first'))
  await late
  expect(pass.code.value?.codeBase64).toBe('second')

  floor.value = first
  fail()
  await pass.renew()
  expect(pass.code.value).toBeUndefined()
})

test('while the page is hidden, no code is requested', async () => {
  answer('one')
  const coming = pass.renew()
  page.isShown = false
  await page.emit('hide')
  await coming
  expect(pass.code.value?.codeBase64).toBe('one')
  expect(listenToGates).not.toHaveBeenCalled()
  fail()
  await pass.renew()
  await seconds(600)
  expect(asked()).toBe(2)
})

test('if the gates send no messages for a code, the app doesn’t wait for any', async () => {
  vi.mocked(getStaffQrcode).mockResolvedValueOnce(passCode('one', false))
  await pass.renew()
  expect(listenToGates).not.toHaveBeenCalled()
})
