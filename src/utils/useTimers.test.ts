import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useTimers } from './useTimers'

test('no timer runs after its component is gone, even if it is set later', () => {
  vi.useFakeTimers()
  const happened: string[] = []
  const scope = effectScope()
  const after = scope.run(useTimers)!
  after(100, () => happened.push('in time'))
  const stop = after(100, () => happened.push('stopped'))
  after(300, () => happened.push('too late'))
  stop()
  vi.advanceTimersByTime(200)
  scope.stop()
  after(0, () => happened.push('set too late'))
  vi.runAllTimers()
  vi.useRealTimers()
  expect(happened).toEqual(['in time'])
})
