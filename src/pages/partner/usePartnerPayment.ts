import { onScopeDispose } from 'vue'
import { takeFailureText } from '@/apis/config/failures'
import type { OrderWord } from '@/app/paymentState'
import { lastEvent, leaveTrace, refreshTraces } from '@/app/paymentTraces'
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
  ask?(): Promise<OrderWord | undefined>
  /** Nothing was paid: the user backed out, or it wasn't possible. */
  onRefused(failure: unknown): unknown
  onEnd(end: PaymentEnd): unknown
}

/** A service that takes longer to answer says as little as one that is silent. */
const PATIENCE = 3000

/**
 * Pays an order that a partner's site has handed over: no second time after a restart, and by the rule that only the
 * partner's service tells how it ended. Nothing of it goes on once the page is gone.
 */
export function usePartnerPayment({ type, id, pay, ask, onRefused, onEnd }: Setup): void {
  let isOver = false
  onScopeDispose(() => (isOver = true))
  const wait = waitForWord()

  async function run(): Promise<void> {
    refreshTraces()
    const before = lastEvent(type, id)
    if (!before) {
      leaveTrace(type, id, 'started')
      try {
        await pay()
        leaveTrace(type, id, 'ok')
      } catch (failure) {
        leaveTrace(type, id)
        const isPaid = await wasPaidBefore()
        if (!isOver) await (isPaid ? onEnd('paid') : onRefused(failure))
        return
      }
    }
    const end = ask ? ((await wait(ask)) ?? 'open') : before === 'started' ? 'open' : 'paid'
    if (ask && end !== 'open') leaveTrace(type, id)
    if (!isOver) await onEnd(end)
  }

  /** Back at an old page of the site, users ask for what they have paid already. */
  async function wasPaidBefore(): Promise<boolean> {
    const silence = new Promise((resolve) => setTimeout(resolve, PATIENCE))
    return (await Promise.race([ask?.().catch(takeFailureText), silence])) === 'paid'
  }

  void run()
}
