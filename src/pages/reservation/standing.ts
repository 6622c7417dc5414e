import type { BenefitDetail } from '@/apis/itemLease'

/** What the member can do with an item: reserve it, pay the deposit of a reservation, or return something first. */
export type Standing = 'free' | 'deposit due' | 'limit reached'

export function standingOf(item?: Pick<BenefitDetail, 'orderStatus' | 'enableOrder'>): Standing | undefined {
  if (!item) return undefined
  if (item.orderStatus === 'PAYING') return 'deposit due'
  return !item.enableOrder && !item.orderStatus ? 'limit reached' : 'free'
}
