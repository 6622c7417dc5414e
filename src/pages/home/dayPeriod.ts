import { ref, type Ref } from 'vue'
import { onPageShow } from '@/platform/pages'
import { gatewayTime } from '@/utils/clock'
import { useTimers } from '@/utils/useTimers'

export type DayPeriod = 'morning' | 'afternoon' | 'night'

/** Morning begins at 6, afternoon at 12 and night at 18, in the phone's time zone. */
export function dayPeriodAt(time: Date): DayPeriod {
  const hour = time.getHours()
  if (hour < 6 || hour >= 18) return 'night'
  return hour < 12 ? 'morning' : 'afternoon'
}

/** Returns the milliseconds until the next period. */
export function timeToNextPeriod(time: Date): number {
  const next = new Date(time)
  // Hour 30 is 6 o'clock on the next day.
  next.setHours(
    [6, 12, 18, 30].find((hour) => hour > time.getHours())!,
    0,
    0,
    0,
  )
  return next.getTime() - time.getTime()
}

const SHORTEST_WAIT = 1000

/** Returns the current period, and keeps it up to date while the component is mounted. */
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

  // Phones pause timers while the app is in the background.
  onPageShow(follow)
  return period
}
