import { openPaymentSession } from '../services/payment'
import { newId } from './stamps'

/** Orders that partners store themselves. They are unpaid until the payment service reports a payment. */
const paidOrders = new Map<string, boolean>()

export function openPartnerOrder(): { orderNo: string; sessionId: string } {
  const orderNo = newId()
  paidOrders.set(orderNo, false)
  return { orderNo, sessionId: openPaymentSession(orderNo, () => paidOrders.set(orderNo, true)) }
}

/** Returns undefined for an unknown order. */
export const isPartnerOrderPaid = (orderNo: string) => paidOrders.get(orderNo)
