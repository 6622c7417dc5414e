import { onScopeDispose } from 'vue'
import { Abandoned, takeFailureText } from '@/apis/config/failures'

/**
 * For a part of a page that takes long over something: `const whileMounted = useWhileMounted()`, then
 * `await whileMounted(answer)`. Once the part is gone nothing goes on, and nobody hears how it ended.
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
      takeFailureText(failure)
    }
    throw new Abandoned()
  }
}
