import type { LbsDetail } from '@/apis/hiveView'
import { RoleFormat, type Format } from '@/environment/formats'
import { isText, recordOf } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import type { ApplicationConfiguration, Lbs } from '@/store/records'
import { useThemeStore } from '@/store/theme'

/** What the site of the last time offered then. */
export const SITE_OFFERS = 'SITE_OFFERS'

type SavedSite = Pick<LbsDetail, 'lbs' | 'city' | 'project'>

const isSavedSite = recordOf<SavedSite>({
  lbs: recordOf<Lbs>({
    id: isText,
    name: isText,
    projectId: isText,
    format: (value): value is Lbs['format'] => isText(value),
    brand: recordOf<Lbs['brand']>({ id: isText }),
  }),
  city: recordOf<LbsDetail['city']>({ name: isText }),
  project: recordOf<LbsDetail['project']>({ name: isText }),
})

/** Whether the site of the next start offers the pass code. Only such a one has left this behind. */
export const hasSavedPassCode = () => storage.read('ACCESS_FORM') !== undefined

/**
 * Dresses the app for the site that was current last, before the gateway says what it offers today. Answers whether
 * there is one.
 */
export function restoreSite(): boolean {
  const site = storage.read('DEFAULT_LBS', isSavedSite)
  if (!site || site.lbs.id !== storage.read('DEFAULT_LBS_ID')) return false
  dressFor(site)
  useAppStore().applicationConfiguration = {
    ...storage.read(SITE_OFFERS, recordOf<ApplicationConfiguration>({})),
    accessPermitSwitch: hasSavedPassCode(),
  }
  return true
}

/** What the record of a site alone decides: who the calls are for, and how the app looks. */
export function dressFor({ lbs, city, project }: SavedSite): void {
  const store = useAppStore()
  store.setLbsId(lbs.id)
  store.lbsDefault = lbs
  store.lbsCity = city
  store.lbsName = lbs.name
  store.brandId = lbs.brand.id
  store.brandName = lbs.brand.name
  store.projectName = project.name
  store.setProjectFlag(lbs.projectId)
  store.currentFormat = RoleFormat[lbs.format as Format]
  useThemeStore().updateTheme(lbs)
}

/** The app as it was before its first site. */
export function undress(): void {
  useAppStore().forgetSite()
  useThemeStore().$reset()
}
