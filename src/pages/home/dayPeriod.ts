import { ref, type Ref } from 'vue'
import { onPageShow } from '@/platform/pages'
import { gatewayTime } from '@/utils/clock'
import { useTimers } from '@/utils/useTimers'

export type DayPeriod = 'morning' | 'afternoon' | 'night'

/** Morning begins at 6, afternoon at 12 and night at 18, by the time where the phone is. */
export function dayPeriodAt(time: Date): DayPeriod {
  const hour = time.getHours()
  if (hour < 6 || hour >= 18) return 'night'
  return hour < 12 ? 'morning' : 'afternoon'
}

/** Milliseconds until the next period begins. */
export function timeToNextPeriod(time: Date): number {
  const next = new Date(time)
  // Hour 30 is 6 o'clock of the next day.
  next.setHours(
    [6, 12, 18, 30].find((hour) => hour > time.getHours())!,
    0,
    0,
    0,
  )
  return next.getTime() - time.getTime()
}

const SHORTEST_WAIT = 1000

/** The period of the day, for as long as the page's component stands. */
export function useDayPeriod(): Ref<DayPeriod> {
  const period = ref(dayPeriodAt(new Date(gatewayTime())))
  const after = useTimers()
  let stopTimer = () => {}

  function follow(): void {
    const now = new Date(gatewayTime())
    period.value = dayPeriodAt(now)
    stopTimer()
    stopTimer = after(Math.max(timeToNextPeriod(now), SHORTEST_WAIT), follow)
  }

  // Phones hold the timers of hidden apps.
  onPageShow(follow)
  return period
}
