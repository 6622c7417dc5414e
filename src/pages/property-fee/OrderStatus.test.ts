import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, shallowRef } from 'vue'
import type { BillPaymentOrder } from '@/apis/billing'
import OrderStatus from './OrderStatus.vue'

test('when the time to pay is over, the order is loaded again once', async () => {
  vi.useFakeTimers({ now: new Date('2027-03-01T10:14:58') })
  const order = shallowRef({
    paymentStatus: 'TO_BE_PAID',
    createTime: '2027-03-01 10:00:00',
  } as BillPaymentOrder)
  const timeOver = vi.fn(() => (order.value = { ...order.value }))
  const root = document.createElement('div')
  const app = createApp(() => h(OrderStatus, { order: order.value, onTimeOver: timeOver }))
  app.mount(root)
  expect(root.querySelector('[role=timer]')?.textContent).toContain('00:02')

  vi.advanceTimersByTime(10_000)
  await nextTick()
  vi.advanceTimersByTime(10_000)
  expect(timeOver).toHaveBeenCalledOnce()
  expect(root.querySelector('[role=timer]')).toBeNull()
  app.unmount()
  vi.useRealTimers()
})
