import { onScopeDispose, ref } from 'vue'
import { stopwatch } from './clock'

/** Counts seconds down to 0. Time during which the phone sleeps counts, too. */
export function useCountdown(seconds = 0) {
  const secondsLeft = ref(0)
  let timer: ReturnType<typeof setInterval> | undefined

  /** In milliseconds. */
  function startFor(duration: number): void {
    const passed = stopwatch()
    const update = () => {
      secondsLeft.value = Math.max(0, Math.ceil((duration - passed()) / 1000))
      if (secondsLeft.value === 0) clearInterval(timer)
    }
    clearInterval(timer)
    timer = setInterval(update, 1000)
    update()
  }

  const stop = () => startFor(0)
  onScopeDispose(() => clearInterval(timer))

  return { secondsLeft, start: () => startFor(seconds * 1000), startFor, stop }
}
