import { expect, test } from 'vitest'
import type { ApplicationDetail, ApplicationOrder } from '@/apis/customizedProcess'
import { actionOf, remarkOf, timeOfStatus } from './status'

type Case = Partial<Omit<ApplicationDetail, 'orderInfo'>> & { orderInfo?: Partial<ApplicationOrder> }
const application = (rest: Case) => ({ genOrder: true, updateTime: 'changed', ...rest }) as ApplicationDetail
const unpaid = { orderStatus: 'WAIT' } as const

test.each<[string | undefined, Case]>([
  ['recall', { status: 'WAIT', isRevoke: true }],
  [undefined, { status: 'PASS', isRevoke: false }],
  ['pay', { status: 'PASS', orderInfo: unpaid }],
  ['recall', { status: 'APPROVING', isRevoke: true, orderInfo: unpaid }],
  [undefined, { status: 'REJECT', orderInfo: unpaid }],
  [undefined, { status: 'REVOKE', orderInfo: unpaid }],
  [undefined, { status: 'PASS', genOrder: false, orderInfo: unpaid }],
  ['invoice', { status: 'PASS', orderInfo: { orderStatus: 'PAID', paymentOnline: true } }],
  [undefined, { status: 'PASS', orderInfo: { orderStatus: 'PAID', paymentOnline: false } }],
])('the applicant can %s', (action, rest) => {
  expect(actionOf(application(rest))).toBe(action)
})

test.each<[string, string, Case]>([
  ['fine', 'decided', { status: 'PASS' }],
  ['me', 'changed', { status: 'REVOKE', revokePerson: 'me' }],
  ['incomplete', 'changed', { status: 'RETURN', returnReason: 'incomplete' }],
  ['', 'changed', { status: 'PASS', approvalRecords: [] }],
])('the status shows the remark "%s" and the time "%s"', (remark, time, rest) => {
  const record = { nodeName: '', approved: true, approvalDes: 'fine', approveTime: 'decided' }
  const filed = application({ approvalRecords: [record], ...rest })
  expect([remarkOf(filed), timeOfStatus(filed)]).toEqual([remark, time])
})
