import type { PricedBill, PropertyBill } from '@/apis/billing'

/** Bills that are partly paid or have no amount yet can only be settled at the counter. */
export const isPayable = (bill: PropertyBill): bill is PricedBill =>
  bill.paymentStatus !== 'PART_PAID' && bill.amt !== undefined

/** Returns the ids to select after bills were loaded: those selected before or, if none of them is left, all. */
export function ticksFor(bills: readonly PropertyBill[], ticked: ReadonlySet<string>): ReadonlySet<string> {
  const payable = bills.filter(isPayable).map(({ id }) => id)
  const remembered = payable.filter((id) => ticked.has(id))
  return new Set(remembered.length > 0 ? remembered : payable)
}
