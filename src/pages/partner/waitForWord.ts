import { onScopeDispose } from 'vue'
import { takeFailureText } from '@/apis/config/failures'
import type { OrderWord } from '@/app/paymentState'

type Word = Exclude<OrderWord, 'unpaid'>

const PAUSE = 3000
const LONGEST_WAIT = 900_000

/**
 * Asks an order's service until it has decided, for a quarter of an hour at most. An answer that fails, is empty or says
 * "unpaid" decides nothing. Ends with its page, and then says nothing.
 */
export function waitForWord() {
  let isOver = false
  onScopeDispose(() => (isOver = true))

  return async function wait(ask: () => Promise<OrderWord | undefined>): Promise<Word | undefined> {
    const start = Date.now()
    while (!isOver && Date.now() - start < LONGEST_WAIT) {
      await new Promise((resolve) => setTimeout(resolve, PAUSE))
      const word = isOver ? undefined : await ask().catch(takeFailureText)
      if (word === 'paid' || word === 'failed') return word
    }
    return undefined
  }
}
