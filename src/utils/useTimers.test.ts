import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useTimers } from './useTimers'

test('nothing happens once the component is gone, also when it asks only then', () => {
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
  after(0, () => happened.push('asked too late'))
  vi.runAllTimers()
  vi.useRealTimers()
  expect(happened).toEqual(['in time'])
})
