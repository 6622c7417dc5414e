import dayjs from 'dayjs'

/** "byDay": from one moment to another. "byDate": the same hours on each day of a range. */
export type RangeMethod = 'byDay' | 'byDate'

/** Moments are "YYYY-MM-DD HH:mm". */
export interface TimeRangeValue {
  startTime: string
  endTime: string
  /** For "byDate": the first and the last day, "YYYY-MM-DD". Only the hours of start and end count. */
  rangeTime?: string[]
}

export function formatRange({ startTime, endTime, rangeTime }: TimeRangeValue): string {
  if (!startTime || !endTime) return ''
  if (!rangeTime) return `${startTime} - ${endTime}`
  return `${rangeTime.join(' - ')} ${hours(startTime)}-${hours(endTime)}`
}

export const hours = (moment: string) => dayjs(moment).format('HH:mm')
