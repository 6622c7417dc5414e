import type { LbsDetail } from '@/apis/hiveView'
import { RoleFormat, type Format } from '@/environment/formats'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import { useThemeStore } from '@/store/theme'

/**
 * Dresses the app for the site that was current last, before the gateway says what it offers today. Answers whether
 * there is one.
 */
export function restoreSite(): boolean {
  const id = storage.read<string>('DEFAULT_LBS_ID')
  const { lbs, city } = storage.read<Partial<LbsDetail>>('DEFAULT_LBS') ?? {}
  if (!id || lbs?.id !== id || !city) return false
  dressFor({ lbs, city })
  // Only a site that offers the pass code has left this behind.
  useAppStore().applicationConfiguration = { accessPermitSwitch: storage.read('ACCESS_FORM') !== undefined }
  return true
}

/** What the record of a site alone decides: who the calls are for, and how the app looks. */
export function dressFor({ lbs, city }: Pick<LbsDetail, 'lbs' | 'city'>): void {
  const store = useAppStore()
  store.setLbsId(lbs.id)
  store.lbsDefault = lbs
  store.lbsCity = city
  store.lbsName = lbs.name
  store.brandId = lbs.brand.id
  store.brandName = lbs.brand.name
  store.setProjectFlag(lbs.projectId)
  store.currentFormat = RoleFormat[lbs.format as Format]
  useThemeStore().updateTheme(lbs)
}
