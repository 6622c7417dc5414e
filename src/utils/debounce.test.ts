import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { debounce } from './debounce'

beforeEach(() => {
  vi.useFakeTimers()
})

afterEach(() => {
  vi.useRealTimers()
})

test('acts once after the last call, with its arguments', () => {
  const action = vi.fn()
  const search = debounce(action, 250)
  search('a')
  vi.advanceTimersByTime(100)
  search('ab')
  vi.advanceTimersByTime(100)
  search('abc')
  vi.advanceTimersByTime(249)
  expect(action).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(action.mock.calls).toEqual([['abc']])
})
