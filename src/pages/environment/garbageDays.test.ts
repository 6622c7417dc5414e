import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { setDateLocale } from '@/utils/dates'
import { daysAround, englishMonth, latestDay } from './garbageDays'

test.each([
  ['2026-03-01', '2026-03-01'],
  ['2026-03-02', '2026-03-01'],
  ['2026-12-31', '2026-12-30'],
])('on %s the latest day is %s', (now, day) => {
  expect(latestDay(dayjs(now))).toBe(day)
})

test('a month has all its days, and an English name that changes no other page', () => {
  setDateLocale('zh')
  expect(daysAround('2028-02-10')).toHaveLength(29)
  expect(daysAround('2026-12-31').at(-1)).toBe('2026-12-31')
  expect(englishMonth('2026-03-05', 'MMMM')).toBe('March')
  expect(dayjs('2026-03-05').format('MMM')).toBe('3月')
})
