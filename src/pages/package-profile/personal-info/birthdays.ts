import dayjs from 'dayjs'

/** How many months of a year and days of a month, counted from 0, have begun and so can hold a birthday. */
export function monthsAndDays(year: number, month: number): [months: number, days: number] {
  const today = dayjs()
  const lastDayOf = (unit: 'year' | 'month') => {
    const end = dayjs(new Date(year, month)).endOf(unit)
    return end.isBefore(today) ? end : today
  }
  return [lastDayOf('year').month() + 1, lastDayOf('month').date()]
}
