import { expect, test } from 'vitest'
import type { RepairOrder } from '@/apis/repair'
import { beginPayment, settlePayment } from '@/app/payment/paymentMarks'
import { actionsInDetail, actionsInList } from './repairOrder'

const completed = {
  status: 'COMPLETED',
  paymentType: 'ONLINE_PAY',
  totalFee: 5,
  paidFee: 5,
  isSendJde: 1,
  isReviewed: true,
} as RepairOrder

test.each<[what: string, order: Partial<RepairOrder>, actions: string[]]>([
  ['waiting', { status: 'ACCEPTING' }, ['cancel']],
  ['in progress', { status: 'DISPATCHED' }, []],
  ['to be paid in the app', { status: 'TO_BE_PAID', isReviewed: false }, ['pay', 'review']],
  ['to be paid at the counter', { status: 'TO_BE_PAID', paymentType: 'OFFLINE_PAY' }, []],
  ['done and paid', {}, ['invoice']],
  ['not yet in the accounts', { isSendJde: 0 }, []],
  ['free of charge', { paidFee: 0 }, []],
])('the buttons in the list for an order that is %s', (_, order, actions) => {
  expect(actionsInList({ ...completed, ...order }, true)).toEqual(actions)
})

test('a requested invoice is shown whether or not the building issues invoices', () => {
  expect(actionsInList(completed, false)).toEqual([])
  expect(actionsInList({ ...completed, isAppliedInvoice: true }, false)).toEqual(['invoice'])
})

test.each<[what: string, order: Partial<RepairOrder>, actions: string[]]>([
  ['to be paid in the app', { status: 'TO_BE_PAID' }, ['review', 'pay']],
  ['reviewed with a comment only', { comment: '很好', rating: 0 }, ['invoice']],
  ['reviewed with a score only', { comment: '', rating: 3 }, ['invoice']],
  ['done and not reviewed', { paidFee: 0 }, ['review', 'invoice']],
])('the buttons on the page of an order that is %s', (_, order, actions) => {
  expect(actionsInDetail({ ...completed, ...order }, true)).toEqual(actions)
})

test("during a payment, lists don't offer to pay again, and the page of the order shows the payment", () => {
  const billed = { ...completed, orderNo: 'R1', status: 'TO_BE_PAID' } as const
  beginPayment('repair', 'R1')
  expect(actionsInList(billed, true)).toEqual([])
  expect(actionsInDetail(billed, true)).toContain('pay')
  settlePayment('repair', 'R1', 'unpaid')
  expect(actionsInList(billed, true)).toEqual(['pay'])
})
