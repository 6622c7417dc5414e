/**
 * What the order's service says about the payment. Undefined if it hasn't been asked, doesn't respond, or returns an
 * unknown status.
 */
export type ServiceState = 'unpaid' | 'paid' | 'failed'

/**
 * What this phone knows about the payment.
 *
 * - started: the payment app may have opened, and hasn't returned a result
 * - ok: the payment app has received the money
 * - paid: the order's service has confirmed it
 */
export type PaymentEvent = 'started' | 'ok' | 'paid'

export type PaymentState = ServiceState | 'in-progress'

/**
 * Combines both into the state of a payment. Only the order's service decides whether an order is paid. If the payment
 * app has received the money, or may have, an order that the service still calls unpaid is in progress: it can't be paid
 * again or cancelled. The same applies to a record that is older than the payment.
 */
export function paymentState(order?: ServiceState, event?: PaymentEvent): PaymentState {
  if (order === 'paid' || order === 'failed') return order
  if (event === 'paid' && !order) return 'paid'
  return event ? 'in-progress' : 'unpaid'
}
