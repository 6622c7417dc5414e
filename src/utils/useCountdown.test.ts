import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useCountdown } from './useCountdown'

beforeEach(() => void vi.useFakeTimers({ now: Date.parse('2027-03-10T12:00:00Z') }))
afterEach(() => void vi.useRealTimers())

test.each([
  ['nothing happens', 0, 50],
  ['the clock is set back an hour', -3600_000, 50],
  ['the phone sleeps for half a minute', 30_000, 20],
  ['the phone sleeps for an hour', 3600_000, 0],
])('ten seconds after the start, when %s', (_, leap, left) => {
  const { secondsLeft, start } = effectScope().run(() => useCountdown(60))!
  start()
  expect(secondsLeft.value).toBe(60)
  vi.setSystemTime(Date.now() + leap)
  vi.advanceTimersByTime(10_000)
  expect(secondsLeft.value).toBe(left)
})
