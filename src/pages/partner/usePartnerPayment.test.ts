import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { usePartnerPayment } from './usePartnerPayment'

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
})
afterEach(() => void vi.useRealTimers())

const calls = () => ({ pay: vi.fn(async () => {}), onEnd: vi.fn(), onRefused: vi.fn() })
const inPage = (setup: Partial<Parameters<typeof usePartnerPayment>[0]>) => {
  const page = effectScope()
  page.run(() => usePartnerPayment({ type: 'activity', id: crypto.randomUUID(), ...calls(), ...setup }))
  return page
}

test('after the payment app said "paid", silence, failures and "unpaid" decide nothing', async () => {
  const { pay, onEnd } = calls()
  const ask = vi
    .fn<() => Promise<'paid' | undefined>>()
    .mockRejectedValueOnce(new Error())
    .mockResolvedValueOnce(undefined)
    .mockResolvedValue('paid')
  inPage({ pay, ask, onEnd })
  await vi.advanceTimersByTimeAsync(7000)
  expect(onEnd).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(3000)
  expect(onEnd).toHaveBeenCalledExactlyOnceWith('paid')
})

test('a page that opens anew while it pays asks for the outcome, not for money', async () => {
  const { pay, onEnd } = calls()
  const order = { id: 'order-1', ask: async () => undefined }
  inPage({ pay, ...order }).stop()
  await vi.advanceTimersByTimeAsync(10_000)
  inPage({ pay, onEnd, ...order })
  await vi.advanceTimersByTimeAsync(910_000)
  expect(pay).toHaveBeenCalledOnce()
  expect(onEnd).toHaveBeenCalledExactlyOnceWith('open')
})

test('a payment that was given up can be tried again; a page that is gone says nothing', async () => {
  const pay = vi.fn(async () => Promise.reject(new Error('cancel')))
  const { onRefused } = calls()
  const page = inPage({ pay, onRefused, id: 'order-2' })
  page.stop()
  await vi.advanceTimersByTimeAsync(0)
  expect(onRefused).not.toHaveBeenCalled()
  inPage({ pay, onRefused, id: 'order-2' })
  await vi.advanceTimersByTimeAsync(0)
  expect(pay).toHaveBeenCalledTimes(2)
  expect(onRefused).toHaveBeenCalledOnce()
})

test('an order that is refused because it is paid already is paid', async () => {
  const { onEnd, onRefused } = calls()
  inPage({ pay: async () => Promise.reject(new Error('fail')), ask: async () => 'paid', onEnd, onRefused })
  await vi.advanceTimersByTimeAsync(0)
  expect(onEnd).toHaveBeenCalledExactlyOnceWith('paid')
  expect(onRefused).not.toHaveBeenCalled()
})

test('without a service to ask, an order is paid when the payment app said so, and else open, but never paid twice', async () => {
  const { pay, onEnd } = calls()
  const silent = vi.fn(() => new Promise(() => {}))
  inPage({ pay, onEnd, id: 'order-3' })
  inPage({ pay: silent, onEnd, id: 'order-4' })
  await vi.advanceTimersByTimeAsync(0)
  inPage({ pay, onEnd, id: 'order-3' })
  inPage({ pay: silent, onEnd, id: 'order-4' })
  await vi.advanceTimersByTimeAsync(0)
  expect([pay, silent].map((app) => app.mock.calls.length)).toEqual([1, 1])
  expect(onEnd.mock.calls.flat()).toEqual(['paid', 'paid', 'open'])
})
