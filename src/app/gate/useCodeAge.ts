import { ref } from 'vue'
import { onPageLeave, onPageShow } from '@/platform/pages'

/** In milliseconds. A younger code isn't refreshed. */
const YOUNG = 4_000

/**
 * The age of a pass code in milliseconds. While the page is shown, the clock is read every second, because phones pause
 * the timers of hidden pages. Calls `tick` each time.
 */
export function useCodeAge(issuedAt: () => number | undefined, tick: () => void) {
  const age = ref(Infinity)
  let clock: ReturnType<typeof setInterval> | undefined

  /** If the phone's clock was set back, the age is unknown. */
  function look(): void {
    const passed = Date.now() - (issuedAt() ?? 0)
    age.value = passed < 0 ? Infinity : passed
  }

  function watchAge(): void {
    clearInterval(clock)
    look()
    clock = setInterval(() => {
      look()
      tick()
    }, 1000)
  }

  onPageShow(watchAge)
  onPageLeave(() => clearInterval(clock))

  return {
    age,
    /** Called for a new code. */
    watchAge,
    isYoung(): boolean {
      look()
      return age.value < YOUNG
    },
  }
}
