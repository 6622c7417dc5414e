import { expect, test } from 'vitest'
import type { MonthParkingOrder } from '@/apis/monthlyParking'
import { approvalOf, numberOf, shortTenantName } from './review'

const types = { monthParkingType: 'FIXED', monthParkingPaymentType: 'ONLINE' } as const

test.each<[string, Partial<MonthParkingOrder>, string, object]>([
  ['a first card', { version: 0 }, 'order', types],
  ['a change', { version: 1 }, 'order', { approve: true }],
  ['a refund', { sceneType: 'REFUND' }, 'refund', { sceneType: 'REFUND' }],
  [
    'a refund of a changed card',
    { sceneType: 'REFUND', version: 1 },
    'refund',
    { sceneType: 'REFUND', approve: true },
  ],
])('%s is approved with the right order number and fields', (_, rest, number, approval) => {
  const order = { orderNo: 'order', refundOrderNo: 'refund', ...rest } as MonthParkingOrder
  expect(numberOf(order)).toBe(number)
  expect(approvalOf(order, types)).toEqual(approval)
})

test.each([
  ['A-B-C-D', 'A-C-D'],
  ['A-B', 'A-B'],
])('the tenant %s is shown as %s', (name, short) => {
  expect(shortTenantName(name)).toBe(short)
})
