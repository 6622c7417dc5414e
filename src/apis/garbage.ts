import type { garbageClassify } from '@/constants/garbage'
import { amountOf } from '@/utils/money'
import { get } from './config/request'

const GARBAGE = '/robot-integration/v1/garbage'

/** In kg. */
export type GarbageWeights = Partial<Record<garbageClassify, number>>

/** The service may return nothing for a day without garbage. */
const weigh = (weights: GarbageWeights | null): GarbageWeights =>
  Object.fromEntries(Object.entries(weights ?? {}).map(([kind, weight]) => [kind, amountOf(weight)]))

/** The garbage of a company in a month, "YYYY-MM". */
export async function getRefuseClassifyMonthly(query: { recordMonth: string; tenantIds: string }) {
  return weigh(await get.optional<GarbageWeights>(`${GARBAGE}/monthly`, query))
}

/** The garbage of a company on a day, "YYYY-MM-DD". */
export async function getRefuseClassifyDaily(query: { dailyTime: string; tenantIds: string }) {
  return weigh(await get.optional<GarbageWeights>(`${GARBAGE}/daily`, query))
}
