/** What the service that keeps an order says of it. Nothing: it hasn't been asked, or doesn't answer. */
export type OrderWord = 'unpaid' | 'paid' | 'failed'

/** What last happened to the order's payment on this phone. */
export type PaymentEvent = 'started' | 'ok' | 'cancelled' | 'failed'

export type PaymentState = OrderWord | 'in-progress'

/**
 * The one rule for money. Only the service decides how a payment ended. Once the payment app has, or may have, taken
 * the money, an order that is still called unpaid is on its way: it can neither be paid again nor cancelled.
 */
export function paymentState(order?: OrderWord, event?: PaymentEvent): PaymentState {
  if (order === 'paid' || order === 'failed') return order
  return event === 'started' || event === 'ok' ? 'in-progress' : 'unpaid'
}
