import { expect, test } from 'vitest'
import { paymentState, type PaymentEvent, type PaymentState, type ServiceState } from './paymentState'

const silent = undefined
const nothing = undefined

test.each<[ServiceState | undefined, PaymentEvent | undefined, PaymentState]>([
  ['unpaid', nothing, 'unpaid'],
  ['unpaid', 'started', 'in-progress'],
  ['unpaid', 'ok', 'in-progress'],
  ['unpaid', 'paid', 'in-progress'],
  [silent, nothing, 'unpaid'],
  [silent, 'started', 'in-progress'],
  [silent, 'ok', 'in-progress'],
  [silent, 'paid', 'paid'],
  ['paid', nothing, 'paid'],
  ['paid', 'started', 'paid'],
  ['paid', 'ok', 'paid'],
  ['failed', nothing, 'failed'],
  ['failed', 'started', 'failed'],
  ['failed', 'ok', 'failed'],
  ['failed', 'paid', 'failed'],
])('the service says %s, the phone knows %s: the payment is %s', (order, event, state) => {
  expect(paymentState(order, event)).toBe(state)
})
