import dayjs from 'dayjs'
import type { LinkedList, WheelEntry } from '@/components/linked-picker/linkedLists'
import type { Lang } from '@/lang'
import { dateWithLang } from '@/utils/dates'

/** The dates that the wheels for year, month and day offer, as "YYYY-MM-DD". */
export interface DateSpan {
  first: string
  last: string
  /** Offers only the last day of each month. */
  monthEnds?: boolean
}

export function dateLists({ first, last, monthEnds }: DateSpan): LinkedList<number>[] {
  const [start, end] = [dayjs(first), dayjs(last)]
  return [
    {
      name: 'components.names.year',
      at: () =>
        entries(start.year(), end.year(), { zh: 'YYYY年', en: 'YYYY' }, (value) => new Date(value, 0)),
    },
    {
      name: 'components.names.month',
      at([year = 0]) {
        const from = year === start.year() ? start.month() : 0
        const to = year === end.year() ? end.month() : 11
        return entries(from, to, { zh: 'M月', en: 'MMM' }, (value) => new Date(year, value))
      },
    },
    {
      name: 'components.names.day',
      at([year = 0, month = 0]) {
        const shown = dayjs(new Date(year, month))
        const to = shown.isSame(end, 'month') ? end.date() : shown.daysInMonth()
        const from = monthEnds ? to : shown.isSame(start, 'month') ? start.date() : 1
        return entries(from, to, { zh: 'D日', en: 'D' }, (value) => new Date(year, month, value))
      },
    },
  ]
}

function entries(
  from: number,
  to: number,
  label: Record<Lang, string>,
  dateOf: (value: number) => Date,
): WheelEntry<number>[] {
  return Array.from({ length: to - from + 1 }, (_, row) => {
    const value = from + row
    return { value, text: dateWithLang(label, dateOf(value)) }
  })
}

/** Returns the positions of the wheels for a date, or for the nearest one that is offered. */
export function valuesOf(date: string, { first, last }: DateSpan): number[] {
  const day = dayjs(date < first ? first : date > last ? last : date)
  return [day.year(), day.month(), day.date()]
}

export function dateFrom([year = 0, month = 0, day = 1]: readonly number[]): string {
  return dayjs(new Date(year, month, day)).format('YYYY-MM-DD')
}
