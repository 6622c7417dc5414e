import { shallowRef } from 'vue'
import { getPriceAPI } from '@/apis/repair'
import { getCurrentLang, Lang, t } from '@/lang'

export interface PricedCategory {
  displayName: string
  code: string
  list: { name: string; chargeDetail: { item: string; price: string; currency: 'RMB' }[] }[]
}

/** What repairs cost at the current site, in the language that was current when it was activated. */
export const PRICE_CATEGORY = shallowRef<readonly PricedCategory[]>([])

let latestCode = ''

/** Loads the prices of the site with this code. Without an answer there are none. */
export async function loadRepairConstants(siteCode: string): Promise<void> {
  PRICE_CATEGORY.value = []
  latestCode = siteCode
  if (!siteCode) return
  const prices = await getPriceAPI(siteCode).catch(() => undefined)
  if (siteCode !== latestCode) return
  const categories = prices?.[getCurrentLang() === Lang.ZH ? 'zh-CN' : 'en-US'] ?? []
  PRICE_CATEGORY.value = categories.map((category) => ({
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
