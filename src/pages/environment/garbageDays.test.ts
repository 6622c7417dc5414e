import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { dateAs } from '@/utils/dates'
import { daysAround, englishMonth, latestDay } from './garbageDays'

test.each([
  ['2026-03-01', '2026-03-01'],
  ['2026-03-02', '2026-03-01'],
  ['2026-12-31', '2026-12-30'],
])('on %s the latest day is %s', (now, day) => {
  expect(latestDay(dayjs(now))).toBe(day)
})

test("a month has all its days, and English month names don't change the language of other dates", () => {
  expect(daysAround('2028-02-10')).toHaveLength(29)
  expect(daysAround('2026-12-31').at(-1)).toBe('2026-12-31')
  expect(englishMonth('2026-03-05', 'MMMM')).toBe('March')
  expect(dateAs('MMM', '2026-03-05')).toBe('3月')
})
