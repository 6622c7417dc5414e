import dayjs from 'dayjs'

/** "byDay": from one moment to another. "byDate": the same hours on every day of a range. */
export type RangeMethod = 'byDay' | 'byDate'

/** Moments are "YYYY-MM-DD HH:mm". */
export interface TimeRangeValue {
  startTime: string
  endTime: string
  /** By date: the first day and the last, "YYYY-MM-DD". Of start and end only the hours count. */
  rangeTime?: string[]
}

export function formatRange({ startTime, endTime, rangeTime }: TimeRangeValue): string {
  if (!startTime || !endTime) return ''
  if (!rangeTime) return `${startTime} - ${endTime}`
  return `${rangeTime.join(' - ')} ${hours(startTime)}-${hours(endTime)}`
}

export const hours = (moment: string) => dayjs(moment).format('HH:mm')
