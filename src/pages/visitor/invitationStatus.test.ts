import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { InvitationStatus } from '@/apis/accessControl'
import { initLang } from '@/lang'
import { offersFor, statusOf } from './invitationStatus'

beforeEach(async () => {
  await initLang('zh')
  vi.useFakeTimers({ now: new Date('2027-03-10T12:00:00') })
})
afterEach(() => void vi.useRealTimers())

test.each<[status: InvitationStatus, day: string, text: string, canCancel: boolean, canShare: boolean]>([
  [0, '2027-03-10', '待访问', true, true],
  [0, '2027-03-09', '待访问', false, false],
  [1, '2027-03-10', '已完成', false, false],
  [3, '2027-03-10', '已取消', false, false],
  ['PENDING_REVIEW', '2027-03-11', '待审核', true, false],
  ['EFFECTIVE', '2027-03-11', '已生效', true, true],
  ['UN_EFFECTIVE', '2027-03-11', '已失效', false, false],
])(
  'an invitation with the status %s for %s is shown as "%s"',
  (inviteStatus, day, text, canCancel, canShare) => {
    expect(statusOf(inviteStatus).text).toBe(text)
    expect(offersFor({ inviteStatus, visitStartDate: `${day} 09:00:00` })).toEqual({ canCancel, canShare })
  },
)

test('a visitor has their own text for a finished visit', () => {
  expect([statusOf(1, true).text, statusOf(4, true).text]).toEqual(['已到访', '已取消'])
})
