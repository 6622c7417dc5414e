import dayjs from 'dayjs'
import { DLWA_PROJECT, MONTH_BY_MONTH_PROJECT } from '@/environment/settings'
import { chinaTime } from '@/utils/dates'

/* How long a parking card is valid. All dates are written "YYYY-MM-DD". Some services use commas instead of hyphens. */

const day = (date: string) => dayjs(date.replaceAll(',', '-'))
const written = (date: dayjs.Dayjs) => date.format('YYYY-MM-DD')

/** Returns the last day of a month that starts on this day: the day before the same day of the next month. */
export function getNextMonthCorrespondingDate(date: string): string {
  const start = day(date)
  const isJanuaryThirtyFirst = start.month() === 0 && start.date() === 31
  return written(isJanuaryThirtyFirst ? start.add(1, 'day').add(1, 'month') : addAMonthAndSubtractADay(start))
}

const addAMonthAndSubtractADay = (start: dayjs.Dayjs) => start.add(1, 'month').subtract(1, 'day')

/** Returns the end of the month if the start is its first day, else the end of the next month. */
export function nextMonthLastDateByDate(date: string): string {
  const start = day(date)
  return written((start.date() === 1 ? start : start.add(1, 'month')).endOf('month'))
}

export interface PeriodRule {
  /** Returns the first possible end for a start, which is also the default. */
  endOf(start: string): string
  firstStart(): string
  /** Only the last days of months can be chosen as the end. */
  endsWithMonth: boolean
}

export const LAST_DATE = '2099-12-31'

export function periodRule(projectId: string): PeriodRule {
  return projectId === DLWA_PROJECT
    ? { endOf: nextMonthLastDateByDate, firstStart: () => '1990-01-01', endsWithMonth: true }
    : { endOf: getNextMonthCorrespondingDate, firstStart: () => written(chinaTime()), endsWithMonth: false }
}

/** Returns the default period of a renewal. It is empty in most projects, where the user chooses it. */
export function renewedPeriod(projectId: string, oldEnd: string): { start: string; end: string } {
  if (!oldEnd) return { start: '', end: '' }
  const hasExpired = !day(oldEnd).isAfter(chinaTime())
  const dayAfter = written(day(oldEnd).add(1, 'day'))
  const start = {
    [DLWA_PROJECT]: dayAfter,
    [MONTH_BY_MONTH_PROJECT]: hasExpired ? written(chinaTime()) : dayAfter,
  }[projectId]
  return start ? { start, end: periodRule(projectId).endOf(start) } : { start: '', end: '' }
}

/** Returns the period as the service expects it: from the first moment of the start to the last second of the end. */
export const wholeDays = ({ start, end }: { start: string; end: string }) => ({
  startTime: `${start} 00:00:00`,
  endTime: `${end} 23:59:59`,
})
