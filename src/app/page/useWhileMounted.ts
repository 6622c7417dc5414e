import { onScopeDispose } from 'vue'
import { Abandoned, ignoreFailure } from '@/apis/config/failures'

/**
 * Stops a function when its component is unmounted: with `const whileMounted = useWhileMounted()`, `await
 * whileMounted(promise)` never settles after that, so nothing that follows runs, and no failure is shown.
 */
export function useWhileMounted() {
  let isGone = false
  onScopeDispose(() => (isGone = true))

  return async function whileMounted<Answer>(answer: Promise<Answer>): Promise<Answer> {
    try {
      const given = await answer
      if (!isGone) return given
    } catch (failure) {
      if (!isGone) throw failure
      ignoreFailure(failure)
    }
    throw new Abandoned()
  }
}
