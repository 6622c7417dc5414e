import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { createMergeOrderV2, type PricedBill } from '@/apis/billing'
import { chooseBills } from './chosenBills'
import { useBillOrder } from './useBillOrder'

const { redirectTo } = vi.hoisted(() => ({ redirectTo: vi.fn() }))
vi.mock('@/app/routing/navigation', () => ({ useNavigation: () => ({ redirectTo }) }))
vi.mock('@/apis/billing')

test("an order isn't made again if there was no response, even when the payment records couldn't be opened", async () => {
  setActivePinia(createPinia())
  chooseBills([{ billNo: 'bill-1', amt: 1, buildingId: 'b-1', roomId: 'r-1' } as PricedBill])
  vi.mocked(createMergeOrderV2).mockRejectedValue({ errMsg: 'request:fail timeout' })
  redirectTo.mockResolvedValue(false)

  let order!: ReturnType<typeof useBillOrder>
  createApp({
    setup() {
      order = useBillOrder({ pageType: 'order' })
      return () => null
    },
  }).mount(document.createElement('div'))
  expect([await order.openSession(), await order.openSession()]).toEqual([false, false])
  expect(createMergeOrderV2).toHaveBeenCalledOnce()
  expect(redirectTo.mock.calls).toEqual([
    ['billPaymentRecord', { buildingId: 'b-1', roomId: 'r-1' }],
    ['billPaymentRecord', { buildingId: 'b-1', roomId: 'r-1' }],
  ])
})
