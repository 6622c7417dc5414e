import { expect, test } from 'vitest'
import type { RequestConfig } from './call'
import { judge } from './judge'

const envelope = (code: string) => ({ code, data: 1 })
const done = (body: unknown) => ({ is: 'success', body })
const refused = { is: 'failure', isShown: true }

test.each<[what: string, status: number, body: unknown, config: RequestConfig, verdict: object]>([
  ['good code', 200, envelope('000000'), {}, done(envelope('000000'))],
  ['bare record', 200, { count: 2 }, {}, done({ count: 2 })],
  ['bare list', 200, [], {}, done([])],
  ['no content', 204, '', {}, done({ statusCode: 204, data: '' })],
  ['bare count of 0', 200, 0, {}, done({ statusCode: 200, data: 0 })],
  ['other code', 200, envelope('400100'), {}, refused],
  ['other code, waived', 200, envelope('400100'), { skipCodeCheck: true }, done(envelope('400100'))],
  ['text', 200, 'ok', {}, refused],
  ['text, waived', 200, 'ok', { skipCodeCheck: true }, done('ok')],
  [
    'session gone',
    200,
    envelope('010009'),
    { skipCodeCheck: true },
    { is: 'failure', isShown: false, endsSession: true },
  ],
  ['session taken over', 200, envelope('300001'), { skipCodeCheck: true }, { ...refused, endsSession: true }],
  ['token expired', 200, envelope('300000'), { skipCodeCheck: true }, { is: 'expired' }],
  ['unauthorised', 401, '', {}, { is: 'expired' }],
  ['signed out', 200, envelope('000000'), { isLogout: true }, { is: 'success', endsSession: true }],
  ['sign-out refused', 200, envelope('400100'), { isLogout: true }, refused],
  ['server down', 503, '', { skipCodeCheck: true }, refused],
])('%s', (_, statusCode, data, config, verdict) => {
  expect(judge({ statusCode, data, header: {} }, config)).toMatchObject(verdict)
})
