import type { LbsDetail } from '@/apis/hiveView'
import { stage } from '@/environment'
import { RoleFormat, type Format } from '@/environment/formats'
import { DLWA_MODEL, MBTR_MODEL, MUTA_MODEL, POINTS_MODEL_LBS, TALNE_MODEL } from '@/environment/projects'
import { isText, recordOf } from '@/platform/shapes'
import { storage, tabStorage } from '@/platform/storage'
import { useAppStore, type SiteFields } from '@/store/app'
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

/** Sites of the points model can only be visited. */
export const isOnlyVisited = (id: string) => POINTS_MODEL_LBS[stage].some(({ lbsId }) => lbsId === id)

/** The site for the next start. */
export function savedSiteId(): string | undefined {
  const id = storage.read('DEFAULT_LBS_ID', isText)
  return id && !isOnlyVisited(id) ? id : undefined
}

/** The stored id, and when the user last chose a site, in any tab. */
const stored = () => [storage.read('DEFAULT_LBS_ID', isText), storage.read('SITE_CHOSEN', isText)].join(' ')

/** What this tab has found or stored, also before a reload. */
const KNOWN = 'SAVED_SITE'
let known = tabStorage.read(KNOWN) ?? stored()

function save(values: Partial<Record<(typeof KEYS)[number], unknown>>): void {
  for (const key of KEYS) storage.write(key, values[key])
  known = stored()
  tabStorage.write(KNOWN, known)
  if (hasSavedPassCode()) addAppShortcuts()
  else removeAllAppShortcuts()
}

/** Stores what the next start shows of a site before the gateway has responded. */
export function keepSite(site: SiteFields, isChosen = false): void {
  const { lbsId, lbsDefault: lbs, lbsCity: city, projectName: name } = site
  const { applicationConfiguration, isMBTR, isMUTA, isTALNE } = site
  if (isChosen) storage.write('SITE_CHOSEN', String(Date.now()))
  save({
    DEFAULT_LBS_ID: lbsId,
    DEFAULT_LBS: { lbs, city, project: { name } },
    [SITE_OFFERS]: applicationConfiguration,
    ACCESS_FORM: applicationConfiguration.accessPermitSwitch ? { isMBTR, isMUTA, isTALNE } : undefined,
  })
}

/**
 * Stores the site again that was stored before a link led elsewhere. Without `site`, only its id: this tab hasn't loaded the
 * site since it started. A site that the user has chosen in another tab stays.
 */
export function keepSiteAgain(id: string, site?: SiteFields): void {
  if (known !== stored() || id === (storage.read('DEFAULT_LBS_ID', isText) ?? '')) return
  if (site) keepSite(site)
  else save({ DEFAULT_LBS_ID: id || undefined })
}

/** Shows the app for the stored site before the gateway has responded. Returns false if no site is stored. */
export function restoreSite(): boolean {
  const site = storage.read('DEFAULT_LBS', isSavedSite)
  if (!site || site.lbs.id !== storage.read('DEFAULT_LBS_ID')) return false
  applySite({
    ...fieldsOf(site),
    applicationConfiguration: {
      ...storage.read(SITE_OFFERS, recordOf<ApplicationConfiguration>({})),
      accessPermitSwitch: hasSavedPassCode(),
    },
  })
  return true
}

/** What only depends on the site's record: the site in requests, and the app's appearance. */
export function fieldsOf({ lbs, city, project }: SavedSite) {
  const isIn = (model: readonly string[]) => model.includes(lbs.projectId)
  return {
    lbsId: lbs.id,
    lbsDefault: lbs,
    lbsCity: city,
    lbsName: lbs.name,
    brandId: lbs.brand.id,
    brandName: lbs.brand.name,
    projectName: project.name,
    isMBTR: isIn(MBTR_MODEL),
    isMUTA: isIn(MUTA_MODEL),
    isTALNE: isIn(TALNE_MODEL),
    isDLWA: isIn(DLWA_MODEL),
    currentFormat: RoleFormat[lbs.format as Format],
  }
}

/** The id of the current site. Empty until all data of the first one is there. */
export const currentSite = () => (useAppStore().isPartial ? '' : useAppStore().lbsDefault.id)

/** Makes a site the current one. */
export function applySite(site: Partial<SiteFields> & Pick<SiteFields, 'lbsDefault'>): void {
  useAppStore().setSite(site)
  useThemeStore().updateTheme(site.lbsDefault)
}

/** Restores the state before the first site. */
export function clearSite(): void {
  useAppStore().setSite()
  useThemeStore().$reset()
}
