import { getPriceAPI, type PriceCategory } from '@/apis/repair'
import { MBTR_MODEL } from '@/environment/projects'
import { getCurrentLang } from '@/lang'
import { useAppStore } from '@/store/app'

/** Only the flagship project publishes what repairs cost. */
export const hasPrices = (projectId: string) => MBTR_MODEL.some((id) => id === projectId)

/** What repairs cost at the current site, in the current language. */
export async function getPrices(): Promise<PriceCategory[]> {
  const { code, projectId } = useAppStore().lbsDefault
  if (!hasPrices(projectId)) return []
  const prices = await getPriceAPI(code)
  return prices[getCurrentLang() === 'zh' ? 'zh-CN' : 'en-US'] ?? []
}

/** A price that begins with a number is one in yuan; its unit is dropped. */
export function priceText(price: string): string {
  const amount = Number.parseFloat(price)
  return Number.isNaN(amount) ? price : `¥ ${amount.toFixed(2)}`
}

/** What they depend on. */
export const aboutPrices = () => [getCurrentLang(), useAppStore().lbsDefault.id]
