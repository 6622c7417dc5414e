import dayjs from 'dayjs'
import type { Lang } from '@/lang'
import { dateWithLang } from '@/utils/dates'

/**
 * The years, months and days from one date to another, for wheels that stand at these rows. A row below the end of its
 * list counts as the last one.
 */
export function dateColumns(first: string, last: string, [yearRow = 0, monthRow = 0]: readonly number[]) {
  const [start, end] = [dayjs(first), dayjs(last)]
  const year = Math.min(start.year() + yearRow, end.year())
  const firstMonth = year === start.year() ? start.month() : 0
  const lastMonth = year === end.year() ? end.month() : 11
  const month = dayjs(new Date(year, Math.min(firstMonth + monthRow, lastMonth)))
  const firstDay = month.isSame(start, 'month') ? start.date() : 1
  const lastDay = month.isSame(end, 'month') ? end.date() : month.daysInMonth()
  return [
    column(start.year(), end.year(), { zh: 'YYYY年', en: 'YYYY' }, (value) => new Date(value, 0)),
    column(firstMonth, lastMonth, { zh: 'M月', en: 'MMM' }, (value) => new Date(year, value)),
    column(firstDay, lastDay, { zh: 'D日', en: 'D' }, (value) => new Date(year, month.month(), value)),
  ]
}

function column(from: number, to: number, label: Record<Lang, string>, dateOf: (value: number) => Date) {
  return Array.from({ length: to - from + 1 }, (_, row) => {
    const value = from + row
    return { value, text: dateWithLang(label, dateOf(value)) }
  })
}

/** Where the wheels stand for a date. */
export function rowsOf(date: string, first: string): number[] {
  const [day, start] = [dayjs(date), dayjs(first)]
  return [
    day.year() - start.year(),
    day.month() - (day.isSame(start, 'year') ? start.month() : 0),
    day.date() - (day.isSame(start, 'month') ? start.date() : 1),
  ]
}
