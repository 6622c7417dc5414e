import { shallowRef } from 'vue'
import { getPriceAPI } from '@/apis/repairOrders'
import { getCurrentLang, Lang, t } from '@/lang'

export interface PricedCategory {
  displayName: string
  code: string
  list: { name: string; chargeDetail: { item: string; price: string; currency: 'RMB' }[] }[]
}

/** What repairs cost at the current site, in the language that was current when it was activated. */
export const PRICE_CATETGORY = shallowRef<readonly PricedCategory[]>([])

/** Loads the prices of the site with this code; without one there are none. */
export async function loadRepairConstants(siteCode: string): Promise<void> {
  PRICE_CATETGORY.value = []
  if (!siteCode) return
  const prices = await getPriceAPI(siteCode)
  PRICE_CATETGORY.value = prices[getCurrentLang() === Lang.ZH ? 'zh-CN' : 'en-US'].map((category) => ({
    displayName: category.category,
    code: String(category.id),
    list: category.items.map(({ name, subItems }) => ({
      name,
      chargeDetail: subItems.map((item) => ({ item: item.name, price: item.value, currency: 'RMB' })),
    })),
  }))
}

const STATUS_TEXTS = {
  ACCEPTING: 'pages.packageRepair.list.accepting',
  DISPATCHED: 'pages.packageRepair.list.dispatched',
  TO_BE_PAID: 'pages.packageRepair.list.toBePaid',
  COMPLETED: 'pages.packageRepair.list.completed',
  CANCELLED: 'pages.packageRepair.list.cancelled',
} as const

export function getStatusText(status: string): string {
  return Object.hasOwn(STATUS_TEXTS, status)
    ? t(STATUS_TEXTS[status as keyof typeof STATUS_TEXTS])
    : 'UNKNOWN'
}
