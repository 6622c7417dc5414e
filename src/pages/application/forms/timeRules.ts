import dayjs from 'dayjs'
import { getCurrentLang } from '@/lang'
import { momentOf } from '@/utils/clock'
import { hours, type TimeRangeValue } from '../form/timeRange'

export const endsBeforeStart = ({ startTime, endTime }: TimeRangeValue) => startTime > endTime

/** The order of start and end doesn't matter. */
export const isLongerThan = (limitInHours: number, { startTime, endTime }: TimeRangeValue) =>
  Math.abs(momentOf(endTime) - momentOf(startTime)) > limitInHours * 3600_000

/** Returns a complaint that names the ranges which overlap with the one at this position, or undefined. */
export function overlapComplaint(
  ranges: readonly TimeRangeValue[],
  range: TimeRangeValue,
  position: number,
): string | undefined {
  const windows = Object.assign([...ranges], { [position]: range }).map(windowsOf)
  const overlapping = new Set<number>()
  windows.forEach((some, index) =>
    windows.slice(index + 1).forEach((others, distance) => {
      if (doOverlap(some, others)) overlapping.add(index).add(index + 1 + distance)
    }),
  )
  if (overlapping.size === 0) return undefined
  overlapping.delete(position)
  const numbers = [...overlapping].map((index) => index + 1)
  return getCurrentLang() === 'zh'
    ? `与第${numbers.join()}行时间段重复`
    : `This overlaps with time ${numbers.join(' and ')}`
}

type Window = [start: string, end: string]

/** Returns the single time windows of a range: one for each day if it has the same hours on several days. */
function windowsOf({ startTime, endTime, rangeTime }: TimeRangeValue): Window[] {
  if (!rangeTime) return [[startTime, endTime]]
  const [first, last] = rangeTime
  const days = Math.max(0, dayjs(last).diff(first, 'day') + 1)
  return Array.from({ length: days }, (_, index) => {
    const day = dayjs(first).add(index, 'day').format('YYYY-MM-DD')
    return [`${day} ${hours(startTime)}`, `${day} ${hours(endTime)}`]
  })
}

/** Adjacent windows don't overlap. Moments are texts that sort by time. */
const doOverlap = (some: Window[], others: Window[]) =>
  some.some(([start, end]) => others.some(([otherStart, otherEnd]) => start < otherEnd && otherStart < end))
