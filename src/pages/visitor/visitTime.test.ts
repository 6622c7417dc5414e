import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { initLang } from '@/lang'
import { rowsOf, timeColumns, visitStart } from './visitTime'

beforeEach(() => initLang('zh'))
afterEach(() => void vi.useRealTimers())

const at = (time: string) => vi.useFakeTimers({ now: new Date(`2027-03-10T${time}`) })
const today = '2027-03-10'

const offered = (date: string, rows: number[]) =>
  timeColumns(date, rows)
    .slice(1)
    .map((column) => column.map(({ value }) => value).join(' '))

const LATE = '20 21 22 23'

test.each([
  ['19:59', [1, 0], [LATE, '00 15 30 45']],
  ['20:20', [1, 0], [LATE, '30 45']],
  ['20:20', [1, 1], [LATE, '00 15 30 45']],
  ['20:50', [1, 0], ['21 22 23', '00 15 30 45']],
  ['23:30', [1, 7], ['23', '45']],
  ['20:20', [0, 0], ['', '']],
])('today at %s the wheels at %j have the times still to come', (time, rows, expected) => {
  at(time)
  expect(offered(today, rows)).toEqual(expected)
})

test('from 23:45 on there is no time to appoint today, but there is on other days', () => {
  at('23:45')
  expect(timeColumns(today, [1]).map(({ length }) => length)).toEqual([1, 0, 0])
  expect(timeColumns('2027-03-11', [1]).map(({ length }) => length)).toEqual([2, 24, 4])
})

test('the wheels stand at the chosen time, or at the next when it has passed', () => {
  at('20:20')
  expect(['21:15', '20:45', '20:15', 'now', ''].map((time) => rowsOf(today, time))).toEqual([
    [1, 1, 1],
    [1, 0, 1],
    [1, 0, 0],
    [0, 0, 0],
    [0, 0, 0],
  ])
})

test.each([
  ['15:04:50', '', `${today} 15:05:10`],
  ['15:04:50', '16:15', `${today} 16:15:00`],
  ['23:59:39', 'now', `${today} 23:59:59`],
  ['23:59:40', 'now', undefined],
  ['23:59:40', '09:00', undefined],
])('at %s a visit for "%s" begins at %s', (time, chosen, start) => {
  at(time)
  expect(visitStart(today, chosen)).toBe(start)
})
