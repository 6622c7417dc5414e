import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { isFree, visitDays } from './visitTimes'

const firstFree = (now: string) => {
  const [day] = visitDays(dayjs(now))
  return `${day!.date} ${day!.windows.find(({ hasPassed }) => !hasPassed)!.time}`
}

test.each([
  ['00:10', '2027-03-07 09:00-11:00'],
  ['08:30', '2027-03-07 09:00-11:00'],
  ['08:31', '2027-03-07 10:00-12:00'],
  ['10:20', '2027-03-07 11:00-13:00'],
  ['16:30', '2027-03-07 17:00-19:00'],
  ['16:31', '2027-03-08 09:00-11:00'],
])('at %s the first free window is %s', (time, window) => {
  expect(firstFree(`2027-03-07 ${time}`)).toBe(window)
})

test('a window that passes while the page is open is no longer free', () => {
  const visit = { date: '2027-12-31', time: '10:00-12:00' }
  expect(isFree(visit, visitDays(dayjs('2027-12-31 09:30')))).toBe(true)
  expect(isFree(visit, visitDays(dayjs('2027-12-31 09:31')))).toBe(false)
  expect(isFree(visit, visitDays(dayjs('2028-01-01 08:00')))).toBe(false)
})

test('at most three days are offered, also at the turn of the year', () => {
  expect(visitDays(dayjs('2027-12-30 12:00')).map(({ date }) => date)).toEqual([
    '2027-12-30',
    '2027-12-31',
    '2028-01-01',
  ])
})
