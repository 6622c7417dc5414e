import { onScopeDispose, watch } from 'vue'
import { usePage } from '@/platform/pages'

const FIRST_PAUSE = 3000
const LONGEST_PAUSE = 60_000

/**
 * Repeats a request at growing intervals, as long as it is needed and the page is shown. When the user returns to the
 * page, the intervals start again.
 */
export function useAskingAgain(isNeeded: () => boolean, ask: () => Promise<unknown>): void {
  const page = usePage()
  let timer: ReturnType<typeof setTimeout> | undefined

  function begin(pause = FIRST_PAUSE): void {
    clearTimeout(timer)
    if (!isNeeded() || !page.isShown) return
    timer = setTimeout(() => void ask().finally(() => begin(Math.min(pause * 1.6, LONGEST_PAUSE))), pause)
  }

  watch(isNeeded, () => begin(), { immediate: true })
  const stops = [page.on('show', () => begin()), page.on('hide', () => clearTimeout(timer))]
  onScopeDispose(() => {
    clearTimeout(timer)
    for (const stop of stops) stop()
  })
}
