import { expect, test } from 'vitest'
import { dayPeriodAt, timeToNextPeriod } from './dayPeriod'

const HOUR = 3_600_000

test.each([
  ['05:59:59', 'night', 1000],
  ['06:00:00', 'morning', 6 * HOUR],
  ['11:59:59.500', 'morning', 500],
  ['12:00:00', 'afternoon', 6 * HOUR],
  ['18:00:00', 'night', 12 * HOUR],
  ['03:00:00', 'night', 3 * HOUR],
])('%s is %s, for another %d ms', (time, period, left) => {
  const moment = new Date(`2026-03-01T${time}`)
  expect(dayPeriodAt(moment)).toBe(period)
  expect(timeToNextPeriod(moment)).toBe(left)
})
