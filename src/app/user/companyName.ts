import { getCurrentLang } from '@/lang'
import type { TenantDetail } from '@/store/records'

/** Returns the name under which a company is generally known. */
export function companyName({ simpleName, englishName, brandName }: TenantDetail['tenant']): string {
  return (getCurrentLang() === 'zh' ? simpleName : englishName) || brandName
}
