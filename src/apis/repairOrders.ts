import { path } from './config/path'
import { get, type ResponseEnvelope } from './config/request'
import type { ResultPage } from './config/resultPage'
import type { RepairEnums, RepairOrder } from './repair'

const REPAIR_ORDERS = '/repair/v1/c/repair/repair-orders'

export interface PriceCategory {
  id: number
  category: string
  items: { name: string; subItems: { name: string; value: string }[] }[]
}

/** A site's reference prices in each language. */
export type ReferencePrices = Record<'zh-CN' | 'en-US', PriceCategory[]>

export async function getPageAPI(query: { size: number; page: number; roomId: string[]; lbsId: string }) {
  return get<ResponseEnvelope<ResultPage<RepairOrder>>>(REPAIR_ORDERS, query)
}

export async function getRepairOrdersEnumsAPI() {
  return get<ResponseEnvelope<RepairEnums>>(`${REPAIR_ORDERS}/enums`)
}

/** The site goes by its code. */
export async function getPriceAPI(code: string) {
  return get<ReferencePrices>(
    path`/cms/v1/tev-property-repair-reference-quotations-by-locale?_locale=all&lbs.code=${code}`,
    undefined,
    { requireLogin: false, skipCodeCheck: true, isHandleError: false },
  )
}
