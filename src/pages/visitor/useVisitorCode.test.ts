import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import type { VisitorPassCode } from '@/apis/accessControl'
import { listenToGates } from '@/app/gate/gateChannel'
import { initLang } from '@/lang'
import { pageKey } from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import { gatewayTime } from '@/utils/clock'
import { useVisitorCode } from './useVisitorCode'

vi.mock('@/app/gate/gateChannel')
vi.mock('@/utils/clock', async (original) => ({
  ...(await original<typeof import('@/utils/clock')>()),
  gatewayTime: () => Date.now() - phoneAhead,
}))
vi.mock('@/platform/messages')

const LIFETIME = 45_000
/** In milliseconds: how fast the phone's clock is, compared with the gateway's. */
let phoneAhead = 0

const page = new Page('/', { path: '', title: '' }, {})
let app: ReturnType<typeof createApp>
let pass: ReturnType<typeof useVisitorCode>
const load = vi.fn<() => Promise<void>>()

function issued(): VisitorPassCode {
  const name = `code ${load.mock.calls.length}`
  return {
    securedQrCode: name,
    codeBase64: name,
    websocketConnect: true,
    expireTime: gatewayTime() + LIFETIME,
  }
}

let visitEnd = ''
const showIssued = () => pass.show(issued(), visitEnd)

beforeEach(async () => {
  await initLang('zh')
  vi.useFakeTimers({ now: new Date('2027-03-10T12:00:00') })
  setActivePinia(createPinia())
  load.mockImplementation(async () => showIssued())
  phoneAhead = 0
  visitEnd = '2027-03-10 23:59:59'
  page.isShown = true
})

afterEach(() => {
  app.unmount()
  vi.useRealTimers()
})

async function open(): Promise<void> {
  app = createApp({
    setup() {
      pass = useVisitorCode(load, () => undefined)
      return () => null
    },
  })
  app.provide(pageKey, page).mount(document.createElement('div'))
  await seconds(0)
}

const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)
const shown = () => pass.code.value?.picture

test.each([
  ['right', 0],
  ['ten minutes fast', 600_000],
  ['ten minutes slow', -600_000],
])('a code is renewed shortly before its end on a phone whose clock is %s', async (_, ahead) => {
  phoneAhead = ahead
  await open()
  await seconds(42)
  expect([shown(), load.mock.calls.length]).toEqual(['code 1', 1])
  await seconds(2)
  expect([shown(), load.mock.calls.length]).toEqual(['code 2', 2])
  expect(listenToGates).toHaveBeenLastCalledWith('code 2', expect.any(Function))
})

test("a code that can't be renewed disappears, and is requested again from time to time", async () => {
  await open()
  load.mockRejectedValue({ errMsg: 'request:fail' })
  await seconds(46)
  expect(shown()).toBeUndefined()
  const asked = load.mock.calls.length
  await seconds(30)
  expect(load.mock.calls.length).toBe(asked + 6)
  load.mockImplementation(async () => showIssued())
  await seconds(5)
  expect(shown()).toBeDefined()
})

test('a code disappears when its visit is over', async () => {
  visitEnd = '2027-03-10 12:00:20'
  await open()
  await seconds(17)
  expect([shown(), load.mock.calls.length]).toEqual(['code 1', 1])
  load.mockImplementation(async () => pass.drop())
  await seconds(3)
  expect(shown()).toBeUndefined()
})

test("a page that was hidden loads again and doesn't show the old code", async () => {
  await open()
  page.isShown = false
  await page.emit('hide')
  await seconds(600)
  expect(load).toHaveBeenCalledOnce()
  load.mockImplementation(() => new Promise(() => {}))
  page.isShown = true
  void page.emit('show')
  expect([shown(), load.mock.calls.length]).toEqual([undefined, 2])
})

test("a code that is only a few seconds old isn't renewed", async () => {
  await open()
  await seconds(3)
  await pass.refresh()
  expect(load).toHaveBeenCalledOnce()
  await seconds(1)
  await pass.refresh()
  expect(load).toHaveBeenCalledTimes(2)
})
