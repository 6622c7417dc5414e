import type { LbsDetail } from '@/apis/hiveView'
import { RoleFormat, type Format } from '@/environment/formats'
import { isText, recordOf } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import type { ApplicationConfiguration, Lbs } from '@/store/records'
import { useThemeStore } from '@/store/theme'

/** The storage key for the features that the site offered last time. */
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

/** Returns true if the site of the next start offers the pass code. Only then this entry exists. */
export const hasSavedPassCode = () => storage.read('ACCESS_FORM') !== undefined

/** Shows the app for the stored site before the gateway has responded. Returns false if no site is stored. */
export function restoreSite(): boolean {
  const site = storage.read('DEFAULT_LBS', isSavedSite)
  if (!site || site.lbs.id !== storage.read('DEFAULT_LBS_ID')) return false
  applySite(site)
  useAppStore().applicationConfiguration = {
    ...storage.read(SITE_OFFERS, recordOf<ApplicationConfiguration>({})),
    accessPermitSwitch: hasSavedPassCode(),
  }
  return true
}

/** Sets everything that only depends on the site's record: the site in requests, and the app's appearance. */
export function applySite({ lbs, city, project }: SavedSite): void {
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

/** Restores the state before the first site. */
export function clearSite(): void {
  useAppStore().forgetSite()
  useThemeStore().$reset()
}
