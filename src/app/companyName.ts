import { getCurrentLang } from '@/lang'
import type { TenantDetail } from '@/store/records'

/** The name under which people know a company. */
export function companyName({ simpleName, englishName, brandName }: TenantDetail['tenant']): string {
  return (getCurrentLang() === 'zh' ? simpleName : englishName) || brandName
}
