/**
 * What the service that keeps an order says of it. Nothing: it hasn't been asked, doesn't answer, or has a word for it
 * that doesn't tell.
 */
export type OrderWord = 'unpaid' | 'paid' | 'failed'

/**
 * What this phone knows of the order's payment.
 *
 * - started: the payment app may have been opened, and hasn't said how it ended
 * - ok: it has taken the money
 * - paid: the order's service has said so
 */
export type PaymentEvent = 'started' | 'ok' | 'paid'

export type PaymentState = OrderWord | 'in-progress'

/**
 * The one rule for money. Only the service decides how a payment ended. Once the payment app has, or may have, taken
 * the money, an order that is still called unpaid is on its way: it can neither be paid again nor cancelled. The same
 * goes for a record that is older than the payment.
 */
export function paymentState(order?: OrderWord, event?: PaymentEvent): PaymentState {
  if (order === 'paid' || order === 'failed') return order
  if (event === 'paid' && !order) return 'paid'
  return event ? 'in-progress' : 'unpaid'
}
