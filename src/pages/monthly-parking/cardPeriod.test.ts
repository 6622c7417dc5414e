import { afterEach, expect, test, vi } from 'vitest'
import { periodRules } from './cardForm'
import {
  getNextMonthCorrespondingDate,
  nextMonthLastDateByDate,
  renewedPeriod,
  wholeDays,
} from './cardPeriod'

afterEach(() => vi.useRealTimers())

test.each([
  ['2025-01-01', '2025-01-31'],
  ['2025-01-15', '2025-02-14'],
  ['2025-01-30', '2025-02-27'],
  ['2024-01-30', '2024-02-28'],
  ['2025-01-31', '2025-03-01'],
  ['2024,01,31', '2024-03-01'],
  ['2025-03-31', '2025-04-29'],
  ['2025-12-31', '2026-01-30'],
])('a month from %s lasts until %s', (start, end) => {
  expect(getNextMonthCorrespondingDate(start)).toBe(end)
})

test.each([
  ['2024-02-01', '2024-02-29'],
  ['2025-01-31', '2025-02-28'],
  ['2025,12,05', '2026-01-31'],
])('if cards end with a month, a card from %s lasts until %s', (start, end) => {
  expect(nextMonthLastDateByDate(start)).toBe(end)
})

test.each([
  ['188', '2025-03-31 23:59:59', '2025-03-20', '2025-04-01', '2025-04-30'],
  ['188', '2025-03-14 23:59:59', '2025-04-20', '2025-03-15', '2025-04-30'],
  ['192', '2025-03-31 23:59:59', '2025-03-20', '2025-04-01', '2025-04-30'],
  ['192', '2025-03-31 23:59:59', '2025-02-20', '2025-04-01', '2025-04-30'],
  ['192', '2025-03-31 23:59:59', '2025-04-10', '2025-04-10', '2025-05-09'],
  ['192', '2025-01-30 23:59:59', '2025-01-20', '2025-01-31', '2025-03-01'],
  ['100', '2025-03-31 23:59:59', '2025-03-20', '', ''],
])(
  'in project %s, a card until %s that is renewed on %s gets the period from %s to %s',
  (project, oldEnd, today, ...period) => {
    vi.useFakeTimers({ now: new Date(`${today}T12:00:00`) })
    expect(Object.values(renewedPeriod(project, oldEnd))).toEqual(period)
  },
)

test.each([
  ['100', '2026-12-31', false],
  ['100', '2027-01-01', true],
  // Here cards may start in the past.
  ['188', '2026-12-31', true],
])('on 1 January, in project %s a card from %s can be sent: %s', (project, start, canBeSent) => {
  vi.useFakeTimers({ now: new Date('2027-01-01T09:00:00+08:00') })
  const period = { start, end: '2027-01-31' }
  expect(periodRules(() => project).every(([, isGood]) => isGood(period))).toBe(canBeSent)
})

test('a card is valid until the end of its last day', () => {
  expect(wholeDays({ start: '2025-04-01', end: '2025-04-30' }).endTime).toBe('2025-04-30 23:59:59')
})
