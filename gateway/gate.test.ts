import type { WebSocket } from 'ws'
import { afterEach, expect, test, vi } from 'vitest'
import { operator } from './operator'
import './accessControl'
import { issueCode, listenToGate, PASS_LIFETIME } from './gate'

afterEach(() => void vi.useRealTimers())

function phoneAt(channel: string): string[] {
  const heard: string[] = []
  listenToGate(channel, { on: () => {}, send: (text: string) => heard.push(text) } as unknown as WebSocket)
  return heard
}

const post = (path: string, form: Record<string, string>) =>
  operator.request(path, { method: 'POST', body: new URLSearchParams(form) })

test('a gate tells the phone that shows the code, and refuses one whose time is over', async () => {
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

test('a temporary visitor hears of the approval', async () => {
  const heard = phoneAt('temp-visitor?visitId=1')
  await post('/choices', { name: 'Temporary visits', value: 'PASS' })
  expect(heard).toEqual(['{"approvalStatus":"PASS"}'])
})
