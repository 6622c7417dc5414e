import { onScopeDispose } from 'vue'
import { lastEvent, leaveTrace } from '@/app/paymentTraces'
import { waitForWord } from './waitForWord'

/**
 * - paid, failed: so says the partner's service
 * - open: the money may be on its way, and nobody has said how it ended
 */
export type PaymentEnd = 'paid' | 'failed' | 'open'

interface Setup {
  /** By which a payment that is under way is known again after a restart. */
  type: string
  id: string
  /** Opens the payment app. Rejects when the order was not paid. */
  pay(): Promise<unknown>
  /** Asks the partner's service, which may not have decided yet. Without it the payment app's word counts. */
  ask?(): Promise<'paid' | 'failed' | undefined>
  /** Nothing was paid: the user backed out, or it wasn't possible. */
  onRefused(failure: unknown): unknown
  onEnd(end: PaymentEnd): unknown
}

/**
 * Pays an order that a partner's site has handed over: no second time after a restart, and by the rule that only the
 * partner's service tells how it ended. Nothing of it goes on once the page is gone.
 */
export function usePartnerPayment({ type, id, pay, ask, onRefused, onEnd }: Setup): void {
  let isOver = false
  onScopeDispose(() => (isOver = true))
  const wait = waitForWord()

  async function run(): Promise<void> {
    const isUnderWay = lastEvent(type, id) !== undefined
    if (!isUnderWay) {
      leaveTrace(type, id, 'started')
      try {
        await pay()
      } catch (failure) {
        leaveTrace(type, id)
        if (!isOver) await onRefused(failure)
        return
      }
      leaveTrace(type, id, 'ok')
    }
    const end = ask ? ((await wait(ask)) ?? 'open') : isUnderWay ? 'open' : 'paid'
    if (end !== 'open' || !ask) leaveTrace(type, id)
    if (!isOver) await onEnd(end)
  }

  void run()
}
