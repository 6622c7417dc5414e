import { ref } from 'vue'
import { onPageHide, onPageShow, onPageUnload } from '@/platform/pages'

/** A younger code is as good as new. In milliseconds. */
const YOUNG = 4_000

/**
 * How old the code of a pass is, in milliseconds. While the page is in front the clock is looked at each second, since
 * phones hold the timers of what they don't show; `tick` is called then.
 */
export function useCodeAge(issuedAt: () => number | undefined, tick: () => void) {
  const age = ref(Infinity)
  let clock: ReturnType<typeof setInterval> | undefined

  /** When the clock was set back, nobody knows how old the code is. */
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
  for (const onLeave of [onPageHide, onPageUnload]) onLeave(() => clearInterval(clock))

  return {
    age,
    /** For a code that has just come. */
    watchAge,
    isYoung(): boolean {
      look()
      return age.value < YOUNG
    },
  }
}
