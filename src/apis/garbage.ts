import type { garbageClassify } from '@/constants/garbage'
import { amountOf } from '@/utils/money'
import { get } from './config/request'

const GARBAGE = '/robot-integration/v1/garbage'

/** In kg. */
export type GarbageWeights = Partial<Record<garbageClassify, number>>

/** Where nothing was thrown away there may be nothing to tell. */
const weigh = (weights: GarbageWeights | null): GarbageWeights =>
  Object.fromEntries(Object.entries(weights ?? {}).map(([kind, weight]) => [kind, amountOf(weight)]))

/** What a company threw away in a month, "YYYY-MM". */
export async function getRefuseClassifyMonthly(query: { recordMonth: string; tenantIds: string }) {
  return weigh(await get.optional<GarbageWeights>(`${GARBAGE}/monthly`, query))
}

/** What a company threw away on a day, "YYYY-MM-DD". */
export async function getRefuseClassifyDaily(query: { dailyTime: string; tenantIds: string }) {
  return weigh(await get.optional<GarbageWeights>(`${GARBAGE}/daily`, query))
}
