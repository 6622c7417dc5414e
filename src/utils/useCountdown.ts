import { onScopeDispose, ref } from 'vue'

/** Counts seconds down to nothing, by the clock: a phone that sleeps meanwhile doesn't make it longer. */
export function useCountdown(seconds = 0) {
  const secondsLeft = ref(0)
  let end = 0
  let timer: ReturnType<typeof setInterval> | undefined

  function update(): void {
    secondsLeft.value = Math.max(0, Math.ceil((end - Date.now()) / 1000))
    if (secondsLeft.value === 0) clearInterval(timer)
  }

  function startUntil(time: number): void {
    end = time
    clearInterval(timer)
    timer = setInterval(update, 1000)
    update()
  }

  onScopeDispose(() => clearInterval(timer))

  return {
    secondsLeft,
    start: () => startUntil(Date.now() + seconds * 1000),
    startUntil,
    stop(): void {
      end = 0
      update()
    },
  }
}
