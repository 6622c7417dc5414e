import { afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { initLang, loadPack } from '@/lang'
import {
  dateFormatDate,
  dateFormatDateInterval,
  dateFormatDateIntervalWithinYear,
  dateFormatDateWithoutYear,
  dateFormatWithoutYear,
  dateFormatWithYear,
  dateFormatYearMonth,
  formatDateTimeAMPM,
  formatWorkdays,
  getDate,
  getTodayDate,
} from './dates'

beforeAll(() => Promise.all([loadPack('zh'), loadPack('en')]))

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2027, 11, 31, 9, 5, 7) })
})

afterEach(() => {
  vi.useRealTimers()
})

describe('dates follow the language', () => {
  const time = '2027-03-07 08:30:00'
  test.each([
    [dateFormatYearMonth, '2027年3月', 'Mar, 2027'],
    [dateFormatDateWithoutYear, '3月7日', 'Mar 7'],
    [dateFormatDate, '2027年3月7日', 'Mar 7, 2027'],
    [dateFormatWithoutYear, '3月7日 08:30', 'Mar 7, 08:30'],
    [dateFormatWithYear, '2027年3月7日 08:30', 'Mar 7, 2027 08:30'],
  ])('%o', async (format, chinese, english) => {
    await initLang('zh')
    expect(format(time)).toBe(chinese)
    await initLang('en')
    expect(format(time)).toBe(english)
  })

  test('intervals', async () => {
    await initLang('zh')
    expect(dateFormatDateInterval('2027-03-07', '2027-04-06')).toBe('2027年3月7日 至 2027年4月6日')
    expect(dateFormatDateIntervalWithinYear('2027-03-07', '2027-04-06')).toBe('2027年3月7日 至 4月6日')
    expect(dateFormatDateIntervalWithinYear('2027-01-02', '2028-01-01')).toBe('2027年1月2日 至 2028年1月1日')
    await initLang('en')
    expect(dateFormatDateInterval('2027-03-07', '2027-04-06')).toBe('Mar 7, 2027 to Apr 6, 2027')
  })
})

test('days are named relative to today, also over New Year', async () => {
  const dates = ['2027-12-31', '2028-01-01', '2028-01-03']
  await initLang('zh')
  expect(formatWorkdays(dates)).toEqual([
    { value: '2027-12-31', shortText: '12月31日', text: '12月31日 今天' },
    { value: '2028-01-01', shortText: '1月1日', text: '1月1日 明天' },
    { value: '2028-01-03', shortText: '1月3日', text: '1月3日 周一' },
  ])
  await initLang('en')
  expect(formatWorkdays(dates)[2]).toMatchObject({ shortText: 'Jan 3', text: 'Jan 3, Mon' })
})

test.each([
  ['2027-03-07 00:30:15', '2027-03-07 0:30 AM'],
  ['2027-03-07 09:05:00', '2027-03-07 9:05 AM'],
  ['2027-03-07 12:05:00', '2027-03-07 12:05 PM'],
  ['2027-03-07 13:00:00', '2027-03-07 1:00 PM'],
  ['', '-'],
])('%s on the 12-hour clock', (text, shown) => {
  expect(formatDateTimeAMPM(text)).toBe(shown)
})

test('today', () => {
  vi.setSystemTime(new Date(2027, 2, 7, 9, 5, 7))
  expect(getTodayDate()).toBe('2027-03-07')
  expect(getTodayDate(true)).toBe('2027-03-07 9:5:7')
  expect(getDate('birthdayStartDate')).toBe('1957-01-01')
})
