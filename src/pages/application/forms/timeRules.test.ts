import { expect, test } from 'vitest'
import type { TimeRangeValue } from '../form/timeRange'
import { isLongerThan, overlapComplaint } from './timeRules'

const byDay = (start: string, end: string): TimeRangeValue => ({
  startTime: `2027-01-04 ${start}`,
  endTime: `2027-01-04 ${end}`,
})
const byDate = (first: number, last: number, start: string, end: string): TimeRangeValue => ({
  ...byDay(start, end),
  rangeTime: [`2027-01-0${first}`, `2027-01-0${last}`],
})

test.each<[TimeRangeValue[], TimeRangeValue, position: number, others: string | undefined]>([
  // Adjacent ranges don't overlap.
  [[byDay('08:00', '12:00')], byDay('12:00', '14:00'), 1, undefined],
  [[byDay('08:00', '12:00')], byDay('11:30', '14:00'), 1, '1'],
  [[byDay('08:00', '10:00'), byDay('10:00', '12:00')], byDay('09:00', '11:00'), 2, '1,2'],
  [
    [byDay('08:00', '10:00'), byDay('12:00', '13:00'), byDay('10:00', '11:00')],
    byDay('09:00', '11:00'),
    1,
    '1,3',
  ],
  // A range doesn't overlap with the one that it replaces.
  [[byDay('08:00', '10:00')], byDay('08:00', '10:00'), 0, undefined],
  // "By date" ranges overlap if they share the same hours on the same day.
  [[byDate(1, 3, '08:00', '10:00')], byDate(3, 5, '09:00', '11:00'), 1, '1'],
  [[byDate(1, 3, '08:00', '10:00')], byDate(4, 5, '09:00', '11:00'), 1, undefined],
  [[byDate(1, 3, '08:00', '10:00')], byDate(2, 2, '10:00', '11:00'), 1, undefined],
])('in the list %j, the range %j at position %i overlaps with: %s', (ranges, range, position, others) => {
  expect(overlapComplaint(ranges, range, position)).toBe(others && `与第${others}行时间段重复`)
})

test("a range of exactly 24 hours isn't too long, whatever the order of start and end", () => {
  const [startTime, endTime] = ['2027-01-04 22:00', '2027-01-05 22:00']
  expect(isLongerThan(24, { startTime, endTime })).toBe(false)
  expect(isLongerThan(24, { startTime, endTime: '2027-01-05 22:30' })).toBe(true)
  expect(isLongerThan(24, { startTime: '2027-01-05 22:30', endTime: startTime })).toBe(true)
})
