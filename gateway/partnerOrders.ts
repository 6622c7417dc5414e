import { newId } from './people'
import { openPaymentSession } from './payment'

/** Orders that partners keep themselves. They are unpaid until the payment service says otherwise. */
const paidOrders = new Map<string, boolean>()

export function openPartnerOrder(): { orderNo: string; sessionId: string } {
  const orderNo = newId()
  paidOrders.set(orderNo, false)
  return { orderNo, sessionId: openPaymentSession(orderNo, () => paidOrders.set(orderNo, true)) }
}

/** Nothing for an order that nobody knows. */
export const isPartnerOrderPaid = (orderNo: string) => paidOrders.get(orderNo)
