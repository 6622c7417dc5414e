import { getPriceAPI, type PriceCategory } from '@/apis/repair'
import { MBTR_MODEL } from '@/environment/projects'
import { getCurrentLang } from '@/lang'
import { useAppStore } from '@/store/app'
import { formatMoney, leadingAmount } from '@/utils/money'
import { UNKNOWN } from '@/utils/unknown'

/** Only the flagship project publishes its prices. */
export const hasPrices = (projectId: string) => MBTR_MODEL.some((id) => id === projectId)

/** Returns the prices at the current site, in the current language. */
export async function getPrices(): Promise<PriceCategory[]> {
  const { code, projectId } = useAppStore().lbsDefault
  if (!code || !hasPrices(projectId)) return []
  const prices = await getPriceAPI(code)
  return prices[getCurrentLang() === 'zh' ? 'zh-CN' : 'en-US'] ?? []
}

/** A price that begins with a number is in yuan. Its unit is left out. */
export function priceText(price: string | number = UNKNOWN): string {
  const amount = leadingAmount(String(price))
  return Number.isNaN(amount) ? String(price) : formatMoney(amount)
}

/** Prices are loaded again when one of these changes. */
export const aboutPrices = () => `${getCurrentLang()} ${useAppStore().lbsId}`
