import { describe, expect, test } from 'vitest'
import type { BillPaymentOrder, PricedBill } from '@/apis/billing'
import {
  advanceOf,
  canCancel,
  canPay,
  clockText,
  counterFeeOf,
  draftOrder,
  invoiceable,
  secondsLeft,
} from './billOrder'

const bill = (amt: number, isBilling = '1') => ({ amt, isBilling }) as PricedBill
const order = (change: Partial<BillPaymentOrder>) =>
  ({ ...draftOrder([bill(250)]), id: '1', createTime: '2027-03-01 10:00:00', ...change }) as BillPaymentOrder
const counterFee = { billPayModule: 'CASHIER_FEE', feeName: 'Keys', isAdvanceBilling: '1', amt: 30 } as const

test('the amount of an order is the exact sum of its bills', () => {
  expect(draftOrder([bill(0.1), bill(0.2), bill(0.3)]).amt).toBe(0.6)
})

test('only bills that can have an invoice count for its amount', () => {
  const advance = advanceOf(order({ advanceAmount: 100, paymentCate: 'A003' }), true)
  const fee = counterFeeOf(order(counterFee))
  const unpriced = { category: '', amt: undefined, isBilling: '1' } as const
  expect(invoiceable([bill(0.1), bill(0.2), bill(7, '0'), bill(7, '2'), unpriced, advance!, fee!])).toBe(
    130.3,
  )
  expect(invoiceable([advanceOf(order({ advanceAmount: 100, paymentCate: 'A004' }), false)!])).toBe(0)
  expect(advanceOf(order({ advanceAmount: 100, paymentCate: 'A new one' }), true)?.category).toBe('UNKNOWN')
  expect(advanceOf(order({}), true)).toBeUndefined()
  expect(counterFeeOf(order({}))).toBeUndefined()
})

test.each<[what: string, change: Partial<BillPaymentOrder>, pay: boolean, cancel: boolean]>([
  ['is not made yet', { id: '' }, true, false],
  ['is unpaid', {}, true, true],
  ['was made at the counter', counterFee, true, false],
  [
    'was made at the counter and couldn’t be paid automatically',
    { ...counterFee, paymentStatus: 'DIRECT_DEBIT_FAILED' },
    true,
    false,
  ],
  ['couldn’t be paid automatically', { paymentStatus: 'DIRECT_DEBIT_FAILED' }, false, false],
  ['is being paid automatically', { ...counterFee, paymentStatus: 'DIRECT_DEBIT_PAYING' }, false, false],
  ['was paid automatically', { ...counterFee, paymentStatus: 'DIRECT_DEBIT_PAID' }, false, false],
  ['has expired', { ...counterFee, paymentStatus: 'TIME_OUT' }, false, false],
  ['was cancelled', { paymentStatus: 'CANCEL' }, false, false],
  ['was paid', { paymentStatus: 'PAID' }, false, false],
  ['has no amount', { amt: undefined }, false, true],
])('what the user can do with an order that %s', (_, change, pay, cancel) => {
  expect([canPay(order(change)), canCancel(order(change))]).toEqual([pay, cancel])
})

describe('the remaining time', () => {
  const at = (time: string, change: Partial<BillPaymentOrder> = {}) =>
    clockText(secondsLeft(order(change), new Date(`2027-03-${time}`).getTime()))

  test.each([
    ['01T09:59:30', '15:00'],
    ['01T10:00:11', '14:49'],
    ['01T10:14:59', '00:01'],
    ['01T10:16:00', '00:00'],
  ])('of an order of bills at %s is %s', (time, left) => expect(at(time)).toBe(left))

  test.each([
    ['01T10:00:01', '47:59:59'],
    ['03T08:00:01', '1:59:59'],
    ['03T09:00:01', '59:59'],
    ['03T10:00:00', '00:00'],
  ])('of a counter fee at %s is %s', (time, left) => expect(at(time, counterFee)).toBe(left))

  test('of a paid order is 00:00', () => expect(at('01T10:00:11', { paymentStatus: 'PAID' })).toBe('00:00'))
})
