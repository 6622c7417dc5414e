import { expect, test } from 'vitest'
import { afterGuestChoice, afterSignIn, type Caller } from './signInReturn'

const params = '{"page":"list","query":"{\\"id\\":1}","lbsId":"1002"}'

test.each<[caller: Caller, own: Caller, signedIn?: object, guest?: object]>([
  [
    { from: 'eventH5', url: '/a?b', id: '7' },
    {},
    { page: 'partner/events', fields: { fromPage: 'SHARE', url: '/a?b', id: '7' } },
    { page: 'partner/events', fields: { fromPage: 'SHARE', url: '/a?b', id: '7' } },
  ],
  [
    { from: 'TParking', format: 'OFFICE', fromPage: 'home' },
    { from: 'TParking', format: 'OFFICE', fromPage: 'home' },
    { page: 'partner/parking-fee', fields: { format: 'OFFICE', fromPage: 'home' } },
    { page: 'partner/parking-fee', fields: { format: 'OFFICE', fromPage: 'home', loginCount: 1 } },
  ],
  [
    { from: 'TParking', format: 'OFFICE', lbsId: '1002' },
    {},
    { page: 'partner/parking-fee', fields: { lbsId: '1002' } },
    { page: 'partner/parking-fee', fields: { format: 'OFFICE', lbsId: '1002', loginCount: 1 } },
  ],
  [
    { fromPage: 'feedbackH5', params },
    {},
    { page: 'partner/feedback', fields: { page: 'list', query: '{"id":1}', lbsId: '1002' } },
    { page: 'partner/feedback', fields: { page: 'list', query: '{"id":1}', lbsId: '1002' } },
  ],
  [
    { from: 'zephraSpaceH5', spaceType: 'ROOM', lbsId: '1002' },
    {},
    { page: 'partner/spaces', fields: { spaceType: 'ROOM', lbsId: '1002' } },
    { page: 'partner/spaces', fields: { spaceType: 'ROOM', lbsId: '1002' } },
  ],
  [
    { from: 'service', format: 'login' },
    { from: 'service', format: 'login' },
    undefined,
    { page: 'partner/monthly-parking', fields: {} },
  ],
  [{ from: 'specialOfferH5' }, {}, undefined, undefined],
  [{ fromPage: 'eventH5', params }, {}, undefined, undefined],
])('a signed-in user and a guest return to the right pages from %o', (caller, own, signedIn, guest) => {
  expect(afterSignIn(caller, own)).toEqual(signedIn)
  expect(afterGuestChoice(caller)).toEqual(guest)
})

test('the questionnaires open whatever an earlier visit has stored; for a guest, above the sign-in page', () => {
  const destination = { page: 'partner/questionnaire', fields: { type: 'my' } }
  expect(afterSignIn({}, { from: 'questionnaire' })).toEqual(destination)
  expect(afterGuestChoice({ from: 'questionnaire' })).toEqual({ ...destination, isPushed: true })
})

test("the caller's fields must be valid", () => {
  expect(() => afterSignIn({ fromPage: 'leaseH5', params: '{"page' }, {})).toThrow()
})
