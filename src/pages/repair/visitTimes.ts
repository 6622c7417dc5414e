import { chinaTime } from '@/utils/dates'

/** A window of two hours in which somebody may come. */
export interface VisitWindow {
  /** "09:00-11:00" */
  time: string
  hasPassed: boolean
}

export interface VisitDay {
  /** "YYYY-MM-DD" */
  date: string
  windows: VisitWindow[]
}

export interface Visit {
  date: string
  time: string
}

const FIRST_HOUR = 9
const LAST_HOUR = 17
const clock = (hour: number) => `${String(hour).padStart(2, '0')}:00`

/**
 * Returns today and the next two days, without a day whose windows have all passed. From the 31st minute on, the next
 * hour counts as passed, too.
 */
export function visitDays(now = chinaTime()): VisitDay[] {
  const hour = now.hour() + (now.minute() > 30 ? 1 : 0)
  return [0, 1, 2]
    .map((offset) => ({
      date: now.add(offset, 'day').format('YYYY-MM-DD'),
      windows: Array.from({ length: LAST_HOUR - FIRST_HOUR + 1 }, (_, index) => FIRST_HOUR + index).map(
        (start) => ({
          time: `${clock(start)}-${clock(start + 2)}`,
          hasPassed: offset === 0 && start <= hour,
        }),
      ),
    }))
    .filter(({ windows }) => windows.some(({ hasPassed }) => !hasPassed))
}

/** Returns true if the window can still be chosen. */
export function isFree({ date, time }: Visit, days = visitDays()): boolean {
  const windows = days.find((day) => day.date === date)?.windows ?? []
  return windows.some((window) => window.time === time && !window.hasPassed)
}
