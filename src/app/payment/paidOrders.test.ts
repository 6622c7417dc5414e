import { beforeEach, expect, test, vi } from 'vitest'
import { getParkingOrderDetail } from '@/apis/monthlyParking'
import { askOrder, orderState } from './paidOrders'
import { beginPayment } from './paymentMarks'

vi.mock('@/apis/monthlyParking')

const says = (status: string) => vi.mocked(getParkingOrderDetail).mockResolvedValueOnce({ status } as never)

beforeEach(async () => {
  localStorage.clear()
  dispatchEvent(new StorageEvent('storage', { key: null }))
  beginPayment('parking', 'P1')!.markPaid()
  says('PAID')
  await askOrder('parking', 'P1')
})

test('a paid order stays paid while its service is down, until the service says otherwise', async () => {
  vi.mocked(getParkingOrderDetail).mockRejectedValueOnce(new Error())
  expect(await askOrder('parking', 'P1')).toBe('paid')
  says('TO_BE_PAID')
  await askOrder('parking', 'P1')
  expect(orderState('parking', 'P1', 'TO_BE_PAID')).toBe('unpaid')
})

test.each([
  ['TO_BE_PAID', 'in-progress'],
  ['CHANGING', 'paid'],
  ['REFUND_FAIL', 'paid'],
  ['A_NEW_ONE', 'paid'],
  ['CANCELLED', 'failed'],
])('a record of a paid card that says %s is %s', (status, state) => {
  expect(orderState('parking', 'P1', status)).toBe(state)
})
