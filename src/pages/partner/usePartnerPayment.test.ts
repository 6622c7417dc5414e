import { createPinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { showModal } from '@/app/modal'
import { pageKey } from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import { usePartnerPayment, type PartnerPayment } from './usePartnerPayment'

const { state } = vi.hoisted(() => ({ state: { isHere: true } }))
vi.mock('@/app/routing/navigation', () => ({ useNavigation: () => ({ isHere: () => state.isHere }) }))
vi.mock('@/app/modal', () => ({ showModal: vi.fn(async () => 'confirm') }))

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  state.isHere = true
})
afterEach(() => void vi.useRealTimers())

const calls = () => ({ pay: vi.fn(async () => {}), onEnd: vi.fn(), onRefused: vi.fn(), leave: vi.fn() })

function openPage(setup: Partial<Parameters<typeof usePartnerPayment>[0]>) {
  let payment!: PartnerPayment
  const page = new Page('/', { path: '', title: '' }, {})
  page.isShown = true
  const app = createApp({
    setup() {
      payment = usePartnerPayment({ type: 'activity', id: 'order', ...calls(), ...setup })
      return () => null
    },
  })
  app.use(createPinia()).provide(pageKey, page).mount(document.createElement('div'))
  return { payment, page, close: () => app.unmount() }
}

test('after the payment app has reported "paid", the page waits for the service and never pays again', async () => {
  const { onEnd } = calls()
  const ask = vi
    .fn<() => Promise<'paid' | undefined>>()
    .mockResolvedValueOnce(undefined)
    .mockRejectedValueOnce(new Error())
    .mockResolvedValueOnce(undefined)
    .mockResolvedValue('paid')
  const { payment } = openPage({ ask, onEnd })
  await vi.advanceTimersByTimeAsync(3500)
  expect([payment.status, onEnd.mock.calls.length]).toEqual(['confirming', 0])
  await vi.advanceTimersByTimeAsync(10_000)
  expect(onEnd).toHaveBeenCalledExactlyOnceWith('paid')

  // An old page of the site asks for the payment again.
  const pay = vi.fn(async () => {})
  openPage({ pay, ask, onEnd })
  await vi.advanceTimersByTimeAsync(0)
  expect([pay.mock.calls.length, onEnd.mock.calls.length]).toEqual([0, 2])
})

test('a page that reloads during a payment asks the service, then the user, and never pays by itself', async () => {
  const pay = vi.fn(() => new Promise(() => {}))
  const order = { pay, ask: async () => undefined }
  openPage(order).close()
  const { payment } = openPage(order)
  await vi.advanceTimersByTimeAsync(20_000)
  expect([payment.status, pay.mock.calls.length]).toEqual(['silent', 1])
  void payment.payAgain()
  await vi.advanceTimersByTimeAsync(0)
  expect(showModal).toHaveBeenCalledOnce()
  expect(pay).toHaveBeenCalledTimes(2)
})

test('a cancelled payment can be repeated; a page that the user has left shows nothing', async () => {
  const pay = vi.fn(async () => Promise.reject(new Error('cancel')))
  const { onRefused } = calls()
  state.isHere = false
  openPage({ pay, onRefused })
  await vi.advanceTimersByTimeAsync(3000)
  expect(onRefused).not.toHaveBeenCalled()
  state.isHere = true
  openPage({ pay, onRefused })
  await vi.advanceTimersByTimeAsync(3000)
  expect(pay).toHaveBeenCalledTimes(2)
  expect(onRefused).toHaveBeenCalledOnce()
})

test('an order that is refused because it is already paid counts as paid', async () => {
  const { onEnd, onRefused } = calls()
  openPage({ pay: async () => Promise.reject(new Error('fail')), ask: async () => 'paid', onEnd, onRefused })
  await vi.advanceTimersByTimeAsync(0)
  expect(onEnd).toHaveBeenCalledExactlyOnceWith('paid')
  expect(onRefused).not.toHaveBeenCalled()
})

test.each([
  ['paid', 0, 1],
  ['failed', 1, 0],
] as const)(
  'before the payment app opens, the service says "%s": only an earlier payment on another phone prevents this one',
  async (state, payments, ends) => {
    const pay = vi.fn(() => new Promise(() => {}))
    const { onEnd } = calls()
    openPage({ pay, ask: async () => state, onEnd })
    await vi.advanceTimersByTimeAsync(0)
    expect([pay.mock.calls.length, onEnd.mock.calls.length]).toEqual([payments, ends])
  },
)

test("without a service to ask, the payment app decides; if it doesn't answer, the user is asked immediately", async () => {
  const { pay, onEnd } = calls()
  const silent = vi.fn(() => new Promise(() => {}))
  openPage({ pay, onEnd, id: 'order-3' })
  openPage({ pay: silent, onEnd, id: 'order-4' })
  await vi.advanceTimersByTimeAsync(0)
  openPage({ pay, onEnd, id: 'order-3' })
  const { payment } = openPage({ pay: silent, onEnd, id: 'order-4' })
  await vi.advanceTimersByTimeAsync(0)
  expect([pay, silent].map((app) => app.mock.calls.length)).toEqual([1, 1])
  expect(onEnd.mock.calls.flat()).toEqual(['paid', 'paid'])
  expect(payment.status).toBe('silent')
})

test('the payment app may answer after its page has closed', async () => {
  let answer = () => {}
  const { pay, onEnd } = calls()
  const first = openPage({ pay: () => new Promise<void>((resolve) => (answer = resolve)) })
  first.close()
  const { payment } = openPage({ pay, onEnd })
  await vi.advanceTimersByTimeAsync(0)
  expect(payment.status).toBe('silent')
  answer()
  await vi.advanceTimersByTimeAsync(0)
  expect(onEnd).toHaveBeenCalledExactlyOnceWith('paid')
  expect(pay).not.toHaveBeenCalled()
})

test('without an order there is nothing to pay', () => {
  const { pay } = calls()
  expect(openPage({ pay, id: '' }).payment.status).toBe('none')
  expect(pay).not.toHaveBeenCalled()
})
