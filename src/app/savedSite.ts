import type { LbsDetail } from '@/apis/hiveView'
import { RoleFormat, type Format } from '@/environment/formats'
import { isText, recordOf } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import type { ApplicationConfiguration, Lbs } from '@/store/records'
import { useThemeStore } from '@/store/theme'
import { addAppShortcuts, removeAllAppShortcuts } from './shortcuts'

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

const KEYS = ['DEFAULT_LBS_ID', 'DEFAULT_LBS', SITE_OFFERS, 'ACCESS_FORM'] as const
type Saved = Partial<Record<(typeof KEYS)[number], unknown>>

/** What this tab has found or stored for the next start. */
let saved: Saved = Object.fromEntries(KEYS.map((key) => [key, storage.read(key)]))
export const savedSite = () => saved

function save(values: Saved): void {
  saved = values
  for (const key of KEYS) storage.write(key, saved[key])
  if (hasSavedPassCode()) addAppShortcuts()
  else removeAllAppShortcuts()
}

/** Stores again what was stored before. A site that the user has chosen in another tab stays. */
export function saveAgain(values: Saved): void {
  if (saved !== values && saved.DEFAULT_LBS_ID === storage.read('DEFAULT_LBS_ID')) save(values)
}

/** Stores the current site for the next start, without its long list of buildings. */
export function keepSite({ buildings, ...site }: LbsDetail): void {
  const { applicationConfiguration, isMBTR, isMUTA, isTALNE } = useAppStore()
  save({
    DEFAULT_LBS_ID: site.lbs.id,
    DEFAULT_LBS: site,
    [SITE_OFFERS]: applicationConfiguration,
    ACCESS_FORM: applicationConfiguration.accessPermitSwitch ? { isMBTR, isMUTA, isTALNE } : undefined,
  })
}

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
  useAppStore().setSite()
  useThemeStore().$reset()
}
