import dayjs from 'dayjs'
import { chinaTime } from '@/utils/dates'

export const DAY = 'YYYY-MM-DD'

/** The latest whole day of this month; on its first day there is none yet, and that day has to do. */
export function latestDay(now = chinaTime()): string {
  return (now.date() === 1 ? now : now.subtract(1, 'day')).format(DAY)
}

/** The days of the month in which a day lies. */
export function daysAround(day: string): string[] {
  const first = dayjs(day).startOf('month')
  return Array.from({ length: first.daysInMonth() }, (_, index) => first.add(index, 'day').format(DAY))
}

/** Months are named in English here, whatever the app's language. */
export const englishMonth = (day: string, pattern: 'MMM' | 'MMMM') => dayjs(day).locale('en').format(pattern)
