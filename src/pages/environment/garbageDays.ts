import dayjs from 'dayjs'
import { chinaTime } from '@/utils/dates'

export const DAY = 'YYYY-MM-DD'

/** Returns the last complete day of this month. On the first day of a month, returns that day. */
export function latestDay(now = chinaTime()): string {
  return (now.date() === 1 ? now : now.subtract(1, 'day')).format(DAY)
}

/** Returns all days of the month that contains a day. */
export function daysAround(day: string): string[] {
  const first = dayjs(day).startOf('month')
  return Array.from({ length: first.daysInMonth() }, (_, index) => first.add(index, 'day').format(DAY))
}

/** Returns the English name of the month, in any language of the app. */
export const englishMonth = (day: string, pattern: 'MMM' | 'MMMM') => dayjs(day).locale('en').format(pattern)
