import type { PropertyBill } from '@/apis/billing'

/** What is partly paid can only be settled at the counter. */
export const isPayable = ({ paymentStatus }: Pick<PropertyBill, 'paymentStatus'>) =>
  paymentStatus !== 'PART_PAID'

/** The ids to tick among bills that have just come: those ticked before, or, when none of them is left, all. */
export function ticksFor(bills: readonly PropertyBill[], ticked: ReadonlySet<string>): ReadonlySet<string> {
  const payable = bills.filter(isPayable).map(({ id }) => id)
  const remembered = payable.filter((id) => ticked.has(id))
  return new Set(remembered.length > 0 ? remembered : payable)
}
