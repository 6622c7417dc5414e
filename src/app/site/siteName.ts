import { getCurrentLang } from '@/lang'
import type { Lbs } from '@/store/records'

export function siteName({ name, englishName }: Pick<Lbs, 'name' | 'englishName'>): string {
  return getCurrentLang() === 'zh' ? name : englishName || name
}
