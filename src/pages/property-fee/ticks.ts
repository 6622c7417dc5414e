import type { PricedBill, PropertyBill } from '@/apis/billing'

/** What is partly paid, or has no amount yet, can only be settled at the counter. */
export const isPayable = (bill: PropertyBill): bill is PricedBill =>
  bill.paymentStatus !== 'PART_PAID' && bill.amt !== undefined

/** The ids to tick among bills that have just come: those ticked before, or, when none of them is left, all. */
export function ticksFor(bills: readonly PropertyBill[], ticked: ReadonlySet<string>): ReadonlySet<string> {
  const payable = bills.filter(isPayable).map(({ id }) => id)
  const remembered = payable.filter((id) => ticked.has(id))
  return new Set(remembered.length > 0 ? remembered : payable)
}
