import { expect, test, vi } from 'vitest'
import type { Form } from './answer'
import { DEFAULT_CONFIG, type RequestConfig } from './call'
import { judge } from './judge'

vi.mock('@/lang', () => ({ t: () => '出错了' }))

const envelope = (code: string, data: unknown = null) => ({ code, data, message: 'success' })
const done = { is: 'success', answer: null }
const refused = { is: 'failure', isShown: true }

const verdictOn = (statusCode: number, data: unknown, form: Form, config: RequestConfig = {}) =>
  judge({ statusCode, data, header: {} }, { form, config: { ...DEFAULT_CONFIG, ...config } })

test.each<[what: string, status: number, body: unknown, config: RequestConfig, verdict: object]>([
  ['good code', 200, envelope('000000'), {}, done],
  ['no code', 200, { count: 2 }, {}, done],
  ['no content', 204, '', {}, done],
  ['other code', 200, envelope('400100'), {}, refused],
  ['other code, ignored', 200, envelope('400100'), { skipCodeCheck: true }, { ...refused, isShown: false }],
  [
    'session over',
    200,
    envelope('010009'),
    { skipCodeCheck: true },
    { is: 'failure', isShown: false, endsSession: true },
  ],
  ['session taken over', 200, envelope('300001'), { skipCodeCheck: true }, { ...refused, endsSession: true }],
  ['token expired', 200, envelope('300000'), { skipCodeCheck: true }, { is: 'expired' }],
  ['unauthorised', 401, '', {}, { is: 'expired' }],
  ['signed out', 200, envelope('000000'), { isLogout: true }, { ...done, endsSession: true }],
  ['sign-out refused', 200, envelope('400100'), { isLogout: true }, refused],
  ['server down', 503, '', { skipCodeCheck: true }, refused],
])('%s', (_, statusCode, data, config, verdict) => {
  expect(verdictOn(statusCode, data, 'done', config)).toMatchObject(verdict)
})

const page = { content: [1], last: false }
const noPage = { content: [], last: true }

test.each<[Form, body: unknown, answer: unknown]>([
  ['list', envelope('000000', [1]), [1]],
  ['list', [1], [1]],
  ['list', envelope('000000'), []],
  ['list', '', []],
  ['page', envelope('000000', page), page],
  ['page', { last: true, content: null }, noPage],
  ['page', envelope('000000'), noPage],
  ['record', envelope('000000', { id: 1 }), { id: '1' }],
  ['record', { data: 'its own' }, { data: 'its own' }],
  ['optional', envelope('000000'), null],
  ['optional', envelope('000000', false), null],
  ['optional', { data: 0, message: 'no member' }, null],
  ['made', envelope('000000', { orderNo: 7 }), { orderNo: '7' }],
  ['made', envelope('000000', 58), { id: '58' }],
  ['made', envelope('000000'), {}],
  ['value', 0, 0],
  ['value', envelope('000000', false), false],
  ['yes', envelope('000000', { id: 1 }), true],
  ['yes', envelope('000000'), false],
  ['reply', envelope('000000', 1), envelope('000000', 1)],
  [
    'list',
    [null, { lbs: null, roomIdSet: [7], floorName: 12, total: 3 }],
    [{ roomIdSet: ['7'], floorName: '12', total: 3 }],
  ],
  ['record', { orderNo: 12, customFields: { id: null } }, { orderNo: '12', customFields: { id: null } }],
  ['record', { at: '2027-01-01T01:00:00.000Z' }, { at: '2027-01-01 09:00:00' }],
  ['record', { at: '0000-00-00T00:00:00' }, { at: '0000-00-00T00:00:00' }],
])('a request for "%s" accepts the body %j', (form, body, answer) => {
  expect(verdictOn(200, body, form)).toMatchObject({ is: 'success', answer })
})

test.each<[Form, body: unknown]>([
  ['list', envelope('000000', { id: 1 })],
  ['page', [1]],
  ['record', envelope('000000')],
  ['record', [{ id: 1 }]],
  ['optional', 'ok'],
  ['value', envelope('000000')],
  ['reply', null],
])(
  'a request for "%s" fails with the body %j, and shows an error text instead of "success"',
  (form, body) => {
    expect(verdictOn(200, body, form)).toEqual({
      is: 'failure',
      isShown: true,
      failure: { statusCode: 200, message: '出错了' },
    })
  },
)

test('callers that request the whole response may check its code themselves', () => {
  const body = envelope('105006', 'why')
  expect(verdictOn(200, body, 'reply', { skipCodeCheck: true })).toMatchObject({ answer: body })
  expect(verdictOn(200, body, 'reply')).toMatchObject(refused)
})
