/*
 * Runs two access-control clients against a stubbed request layer, so each test decides what
 * `record` resolves to and checks how the client completes it.
 */
import { expect, test, vi } from 'vitest'
import { momentOf } from '@/utils/clock'
import { getVisitQrcode, inviteDetail } from './accessControl'
import { get, post } from './config/request'

vi.mock('./config/request', () => ({ get: { record: vi.fn() }, post: { record: vi.fn() } }))

const END = '2027-03-10 12:00:45'

// Each row gives the sent value and the expected one. In the last row the client arrives at NaN,
// which it must turn into undefined.
test.each([
  ['a number', momentOf(END), momentOf(END)],
  ['a number in a text', String(momentOf(END)), momentOf(END)],
  ['a time as a text', END, momentOf(END)],
  ['missing', undefined, undefined],
])("a visitor's code may end at %s", async (_, expireTime, end) => {
  vi.mocked(post.record).mockResolvedValue({ securedQrCode: 'picture', expireTime })
  const code = await getVisitQrcode({ visitorGroup: 'TEMP_VISITOR', visitId: '1' })
  expect(code.expireTime).toBe(end)
})

test('an invitation with few details about its visitors and floors can be shown', async () => {
  // Apart from the ids and the status, the clients must fill gaps with empty texts.
  const sent = { id: '1', inviteStatus: 0, visitors: [{ id: '2' }], inviteFloors: [{ floorId: '3' }] }
  vi.mocked(get.record).mockResolvedValue(sent)
  expect(await inviteDetail({ visitId: '1', visitorId: '' })).toMatchObject({
    tenantName: '',
    visitStartDate: '',
    visitors: [{ id: '2', visitorName: '', visitorPhone: '' }],
    inviteFloors: [{ floorId: '3', floorName: '', buildingName: '' }],
  })
})
