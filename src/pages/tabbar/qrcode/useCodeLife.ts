import { computed, onScopeDispose, ref } from 'vue'

/** Seconds for which a code opens gates after it came. */
const LIFETIME = 300

/**
 * Counts the life of the shown code down by the clock, since phones hold the timers of what they don't show.
 * `onEnd` runs once for each code, and only while the count is watched.
 */
export function useCodeLife(onEnd: () => void) {
  const secondsLeft = ref(0)
  let end = 0
  let timer: ReturnType<typeof setInterval> | undefined

  function look(): void {
    secondsLeft.value = Math.max(0, Math.ceil((end - Date.now()) / 1000))
  }

  function pause(): void {
    clearInterval(timer)
  }

  /** Goes on with the code that is there. */
  function watch(): void {
    pause()
    look()
    if (secondsLeft.value === 0) return
    timer = setInterval(() => {
      look()
      if (secondsLeft.value > 0) return
      pause()
      onEnd()
    }, 1000)
  }

  onScopeDispose(pause)

  return {
    secondsLeft,
    isOver: computed(() => secondsLeft.value === 0),
    /** A new code has just come; nobody watches it yet. */
    begin(): void {
      end = Date.now() + LIFETIME * 1000
      look()
    },
    watch,
    pause,
  }
}
