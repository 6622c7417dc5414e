import type { garbageClassify } from '@/constants/garbage'
import { get } from './config/request'

const GARBAGE = '/robot-integration/v1/garbage'

/** In kg. */
export type GarbageWeights = Partial<Record<garbageClassify, number>>

/** What a company threw away in a month, "YYYY-MM". */
export async function getRefuseClassifyMonthly(query: { recordMonth: string; tenantIds: string }) {
  return get.record<GarbageWeights>(`${GARBAGE}/monthly`, query)
}

/** What a company threw away on a day, "YYYY-MM-DD". */
export async function getRefuseClassifyDaily(query: { dailyTime: string; tenantIds: string }) {
  return get.record<GarbageWeights>(`${GARBAGE}/daily`, query)
}
