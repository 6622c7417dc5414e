import { expect, test, vi } from 'vitest'
import type { FlexibleSpaceOrder } from '@/apis/flexibleSpace'
import { actionsOf, canCancel, paidAmount, periodOf, stepsOf } from './spaceOrder'

vi.setSystemTime('2027-03-10T10:30:00')

const desk = { type: 'HOT_DESK' } as FlexibleSpaceOrder['itemInfo']

function order(rest: Partial<FlexibleSpaceOrder>): FlexibleSpaceOrder {
  const base = { status: 'PAID', userType: 'C', itemInfo: desk, reserveStartTime: '2027-03-10 14:00:00' }
  return { ...base, totalFee: 50, ...rest } as FlexibleSpaceOrder
}

test.each([
  ['today', {}, ['pass']],
  ['tomorrow', { reserveStartTime: '2027-03-11 09:00:00' }, []],
  ['not paid', { status: 'TO_BE_PAID' }, []],
  ['completed', { status: 'COMPLETED' }, ['rate']],
  ['completed and rated', { status: 'COMPLETED', isEvaluated: true }, ['seeRating']],
  ['made by a company for its employees', { userType: 'B', status: 'COMPLETED' }, ['rate', 'invitation']],
] as const)('the buttons for a booking that is %s', (_, rest, actions) => {
  expect(actionsOf(order(rest as Partial<FlexibleSpaceOrder>))).toEqual(actions)
})

test.each([
  ['zero before the payment', { status: 'TO_BE_PAID' }, 0],
  ['the whole fee, also if the time of the payment is unknown', {}, 50],
  ['the whole fee of a cancelled order', { status: 'CANCELLED', paymentTime: '2027-03-09 08:00:00' }, 50],
  [
    'zero if coupons were used',
    { paymentTime: '2027-03-09 08:00:00', couponPaymentInfo: { couponAmount: 1 } },
    0,
  ],
] as const)('the paid amount is %s', (_, rest, amount) => {
  expect(paidAmount(order(rest))).toBe(amount)
})

test('an order with an unknown status isn’t shown as unpaid, nor as today’s', () => {
  const unknown = order({ status: 'BRAND_NEW' as never, reserveStartTime: '' })
  expect(stepsOf(unknown)[0]?.status).toBe('BRAND_NEW')
  expect(periodOf(unknown)).toBe('-')
})

test('a booking that is in use still shows when it was paid', () => {
  const inUse = order({ realtimeStatus: 'IN_USE', paymentTime: '2027-03-09 08:00:00' })
  expect(stepsOf(inUse).map(({ time }) => time)).toEqual([undefined, '2027-03-09 08:00:00', undefined])
})

test('only the user who made a booking can cancel it, until it begins', () => {
  expect(canCancel(order({}))).toBe(true)
  expect(canCancel(order({ userType: 'B' }))).toBe(false)
  expect(canCancel(order({ status: 'IN_USE' }))).toBe(false)
})
