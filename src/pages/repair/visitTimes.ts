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

/** Today, tomorrow and the day after, as far as somebody can still come. Past half an hour counts as the next hour. */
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

/** Whether somebody can still come then. */
export function isFree({ date, time }: Visit, days = visitDays()): boolean {
  const windows = days.find((day) => day.date === date)?.windows ?? []
  return windows.some((window) => window.time === time && !window.hasPassed)
}
