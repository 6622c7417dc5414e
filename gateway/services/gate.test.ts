import type { WebSocket } from 'ws'
import { afterEach, expect, test, vi } from 'vitest'
import { operator } from '../operator/operator'
import { issueCode, listenToGate, PASS_LIFETIME } from './gate'

afterEach(() => void vi.useRealTimers())

function phoneAt(channel: string): string[] {
  const received: string[] = []
  listenToGate(channel, { on: () => {}, send: (text: string) => received.push(text) } as unknown as WebSocket)
  return received
}

const post = (path: string, form: Record<string, string>) =>
  operator.request(path, { method: 'POST', body: new URLSearchParams(form) })

test('a gate notifies the phone that shows the code, and refuses an expired one', async () => {
  vi.useFakeTimers()
  const code = issueCode('林予安').codeBase64
  const received = phoneAt(`result?qrcode=${code}`)
  const other = phoneAt('result?qrcode=other')
  await post('/gate', { code, verdict: 'accepted', message: '请进' })
  vi.advanceTimersByTime(PASS_LIFETIME)
  await post('/gate', { code, verdict: 'accepted', message: '' })
  expect(received).toEqual(['{"isValid":true,"tipMsg":"请进"}', '{"isValid":false,"tipMsg":""}'])
  expect(other).toEqual([])
})

test('a code can limit how often it opens gates', async () => {
  let entriesLeft = 1
  const code = issueCode('许知远', { isLetIn: () => entriesLeft-- > 0 }).codeBase64
  const received = phoneAt(`result?qrcode=${code}`)
  for (const verdict of ['refused', 'accepted', 'accepted']) await post('/gate', { code, verdict })
  expect(received.map((text) => JSON.parse(text).isValid)).toEqual([false, true, false])
})
