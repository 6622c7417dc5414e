import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { monthsAndDays } from './birthdays'

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2027, 2, 5, 9) })
})

afterEach(() => {
  vi.useRealTimers()
})

test.each([
  ['February of a leap year', 1996, 1, [12, 29]],
  ['last month', 2027, 1, [3, 28]],
  ['this month', 2027, 2, [3, 5]],
  ['a month to come, left over from another year', 2027, 11, [3, 5]],
])('%s', (_, year, month, expected) => {
  expect(monthsAndDays(year, month)).toEqual(expected)
})
