import type { WebSocket } from 'ws'
import { afterEach, expect, test, vi } from 'vitest'
import { operator } from './operator'
import { issueCode, listenToGate, PASS_LIFETIME } from './gate'

afterEach(() => void vi.useRealTimers())

function phoneAt(channel: string): string[] {
  const heard: string[] = []
  listenToGate(channel, { on: () => {}, send: (text: string) => heard.push(text) } as unknown as WebSocket)
  return heard
}

const post = (path: string, form: Record<string, string>) =>
  operator.request(path, { method: 'POST', body: new URLSearchParams(form) })

test('a gate notifies the phone that shows the code, and refuses an expired one', async () => {
  vi.useFakeTimers()
  const code = issueCode('林予安').codeBase64
  const heard = phoneAt(`result?qrcode=${code}`)
  const other = phoneAt('result?qrcode=other')
  await post('/gate', { code, verdict: 'accepted', message: '请进' })
  vi.advanceTimersByTime(PASS_LIFETIME)
  await post('/gate', { code, verdict: 'accepted', message: '' })
  expect(heard).toEqual(['{"isValid":true,"tipMsg":"请进"}', '{"isValid":false,"tipMsg":""}'])
  expect(other).toEqual([])
})

test('the function that counts entries decides at the gate', async () => {
  let entriesLeft = 1
  const code = issueCode('许知远', { isLetIn: () => entriesLeft-- > 0 }).codeBase64
  const heard = phoneAt(`result?qrcode=${code}`)
  for (const verdict of ['refused', 'accepted', 'accepted']) await post('/gate', { code, verdict })
  expect(heard.map((text) => JSON.parse(text).isValid)).toEqual([false, true, false])
})
