import { failureText } from '@/apis/config/failures'
import {
  getBrandDetailV2,
  getBuildingDataByIds,
  getLbsDetailAPI,
  getLbsListByProjectId,
  type BuildingDetail,
  type LbsDetail,
} from '@/apis/hiveView'
import { getParkingList } from '@/apis/parkingSlot'
import { tevGetAutoPointsEntryVerify } from '@/apis/points'
import { getAuthList, getDefaultLbs, updateDefaultLbs as mayBeSaved } from '@/apis/profile'
import { stage } from '@/environment'
import { POINTS_MODEL_LBS, RUVO_MODEL_LBS, ZEO_MODEL_LBS } from '@/environment/projects'
import { t } from '@/lang'
import { $emit } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { whenIdle } from '@/platform/runtime'
import { isText } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import { noCommonTrackFields } from '@/store/ofUser'
import type { ApplicationConfiguration, Brand, CustomerIdentity, Lbs } from '@/store/records'
import { isCurrent } from './identities'
import { dressFor, SITE_OFFERS, undress } from './savedSite'
import { addAppShortcuts, removeAllAppShortcuts } from './shortcuts'
import { PATIENCE, soon } from './soon'
import { trackingInit } from './tracking'
import { whileLoading } from './whileLoading'

/*
 * The app always works in one site. Making another one current takes several questions to the gateway, and the user
 * may choose again meanwhile: the site activated last wins. A site becomes current as a whole, when all answers are
 * there; until then, and when one fails, the site before stays in the store and in storage. Only the very first one
 * shows at home earlier, and is taken back when it fails.
 */

const DEFAULT_LBS_ID = 'DEFAULT_LBS_ID'
const DEFAULT_LBS = 'DEFAULT_LBS'
const ACCESS_FORM = 'ACCESS_FORM'

/** What stopped the activation, if anything, and whether the site is now current. */
export type Activation = [failure: unknown, ok: boolean]

/**
 * - chosen: the user picked the site
 * - kept: the next start opens it again
 * - visited: a link led there, and this run of the app stays there
 * - borrowed: only to have one, until the user has a site of his own
 */
type Stay = 'chosen' | 'kept' | 'visited' | 'borrowed'

interface Activating {
  id: string
  stay: Stay
  result: Promise<Activation>
  isOver: boolean
  /** The app shows the site already, as it was the last time. */
  renews: boolean
}

let latest: Activating | undefined

/** The home shows a first site whose answers aren't all there. Nothing else may take it for the current one. */
let isHalf = false
const currentSite = () => (isHalf ? '' : useAppStore().lbsDefault.id)
/** Returns true if the site is the current one and no other site is loading. */
const staysAt = (id: string) => id === currentSite() && (!latest || latest.isOver || latest.id === id)

/** Resolves when no other site is on its way: a page that opened before would belong to the former one. */
export async function siteSettled(): Promise<void> {
  const end = Date.now() + PATIENCE
  while (latest && !latest.isOver && !latest.renews && Date.now() < end) {
    await Promise.race([latest.result, new Promise((resolve) => setTimeout(resolve, end - Date.now()))])
  }
}

/** Waits until it is known what the current site offers. Answers whether there is a site. */
export async function siteReady(): Promise<boolean> {
  await siteSettled()
  if (useAppStore().currentLbsBuildings.length > 0) return true
  const [failure, isThere] = await initLbs()
  if (failure) throw failure
  return isThere
}

let visitedId = ''
const isVisiting = () => visitedId !== '' && visitedId === useAppStore().lbsDefault.id

/**
 * Activates the site that was current last, else the user's default one. A site that is just being entered, or that is
 * visited, comes before both. Never rejects.
 */
export async function initLbs(): Promise<Activation> {
  // The app starts with this question, and reads the link that opened it right after.
  await Promise.resolve()
  const entered = await enteredSite()
  if (entered) return entered
  const savedId = savedSiteId()
  if (savedId) return activateSite(savedId)
  let failure: unknown
  const defaultSite = await getDefaultLbs().catch((reason: unknown) => void (failure = reason))
  // While the service was asked, a link or the user himself may have chosen a site.
  const enteredMeanwhile = await enteredSite()
  if (enteredMeanwhile) return enteredMeanwhile
  const id = savedSiteId() ?? defaultSite?.lbsId
  return id ? activateSite(id) : [failure, false]
}

async function enteredSite(): Promise<Activation | undefined> {
  if (latest && !latest.isOver) {
    const { stay, result } = latest
    if (stay !== 'visited' || (await result)[1]) return result
  }
  return isVisiting() ? [undefined, true] : undefined
}

/** Sites of the points model are visited, never stayed in. */
const isOnlyVisited = (id: string) => POINTS_MODEL_LBS[stage].some(({ lbsId }) => lbsId === id)

/** The site that the next start opens. */
export function savedSiteId(): string | undefined {
  const id = storage.read(DEFAULT_LBS_ID, isText)
  return id && !isOnlyVisited(id) ? id : undefined
}

/** The site that the home opens at: the one that a link names, else the current one, else that of the last time. */
export const siteToOpen = (linkedId?: string) =>
  isNamed(linkedId) ? linkedId : useAppStore().lbsDefault.id || savedSiteId()

/** Whoever builds a link without knowing the site writes "undefined". */
const isNamed = (id = '') => id !== '' && id !== 'undefined'

/**
 * How the app goes along to the site of a visit. Where the phone has kept another one, the next start opens that again:
 * the user's own pass is there.
 */
export function stayOfVisit(id?: string): Stay {
  const own = savedSiteId()
  return own && own !== id ? 'visited' : 'kept'
}

/** Leads back from a visit, or to the first site, for what belongs to the site of the next start. */
export async function returnToSavedSite(): Promise<void> {
  const id = savedSiteId()
  if (id && !staysAt(id)) await whileLoading(activateSite(id))
}

/**
 * For pages whose address may name the site they belong to. Nothing changes when it names none, or the current one.
 * Never rejects.
 */
export async function activateLinkedSite(id = '', stay: Stay = 'kept'): Promise<Activation> {
  if (!isNamed(id)) return [undefined, false]
  return staysAt(id) ? [undefined, true] : activateSite(id, stay)
}

/**
 * The same for pages that belong to the linked site: they don't open for another one when it can't be had. Whose link
 * names none, or one that nobody knows, is served where he is.
 */
export async function enterLinkedSite(id?: string, stay?: Stay): Promise<void> {
  const [failure, isThere] = await activateLinkedSite(id, stay)
  if (failure) throw failure
  // A later link has chosen another site. A retry on this page loads its own site again.
  if (isThere && id !== currentSite()) throw new Error(t('apis.request.error'))
}

/** Makes a site current, or tells the user why it can't be. Never rejects. */
export function activateSite(id: string, wish: Stay = 'kept'): Promise<Activation> {
  const stay = isOnlyVisited(id) ? 'visited' : wish
  if (latest && !latest.isOver && latest.id === id && latest.stay === stay) return latest.result
  const isLatest = () => latest === activating
  const renews = id === currentSite()
  const activating: Activating = { id, stay, isOver: false, renews, result: activate(id, stay, isLatest) }
  latest = activating
  void activating.result.then(() => (activating.isOver = true))
  return activating.result
}

async function activate(id: string, stay: Stay, isLatest: () => boolean): Promise<Activation> {
  try {
    const site = await loadSite(id, isLatest)
    // An activation that was overtaken ends as the one that overtook it.
    if (!isLatest()) return await latest!.result
    if (!site) {
      takeBackHalf()
      return [undefined, false]
    }
    enterSite(site)
    visitedId = stay === 'visited' ? id : ''
    if (stay === 'chosen' || stay === 'kept') keepSite(site.detail)
    trackingInit()
    if (stay === 'chosen') $emit('onLbsHasBeenSelected')
    $emit('LBS_CHANGE', id)
    if (stay === 'chosen') followsSignIn &&= await mayBeSaved(id)
    return [undefined, true]
  } catch (failure) {
    if (!isLatest()) return latest!.result
    takeBackHalf()
    showToast({ title: failureText(failure) })
    return [failure, false]
  }
}

function takeBackHalf(): void {
  if (isHalf) undress()
  isHalf = false
}

interface SiteRecords {
  detail: LbsDetail
  brand: Brand
  /** Those of the project that can be entered. */
  sites: Lbs[]
  buildings: BuildingDetail[]
  /** What the site offers, all in all. */
  offers: ApplicationConfiguration
}

async function loadSite(id: string, isLatest: () => boolean): Promise<SiteRecords | undefined> {
  const [detail] = await getLbsDetailAPI({ lbsId: id, needCity: 1 })
  if (!detail) return undefined
  // Where no site was before, the home shows this one already, though not before its tab bar takes taps. All other pages
  // wait until it is whole.
  whenIdle(() => {
    if (currentSite() || !isLatest() || latest?.isOver) return
    isHalf = true
    dressFor(detail)
  })
  const { brand, projectId } = detail.lbs
  const buildingIds = [...new Set(detail.buildings.flatMap((building) => building.id || []))]
  const hasBuildings = buildingIds.length > 0
  const [[known], sites, buildings, hasAutoPoints] = await Promise.all([
    getBrandDetailV2({ brandId: brand.id, needProtocolAndPrivacyPolicy: false }),
    getLbsListByProjectId({ projectId }),
    hasBuildings ? getBuildingDataByIds({ buildingIds, onlyBuilding: '0' }) : [],
    hasBuildings && offersAutoPoints(id),
  ])
  if (!known?.brand.id) throw new Error(t('apis.request.error'))
  return {
    detail,
    brand: known.brand,
    sites: sites
      .map(({ lbs }) => lbs)
      .filter((lbs) => lbs.projectId === projectId && lbs.enable === 'ENABLE'),
    buildings,
    offers: mergeConfigurations(configurationsOf(buildings), hasAutoPoints),
  }
}

const configurationsOf = (buildings: readonly BuildingDetail[]) =>
  buildings.flatMap(({ applicationConfiguration = [] }) => applicationConfiguration)

/** For the next start, without the long list of buildings. */
function keepSite({ buildings, ...site }: LbsDetail): void {
  storage.write(DEFAULT_LBS, site)
  storage.write(DEFAULT_LBS_ID, site.lbs.id)
  const { applicationConfiguration, isMBTR, isMUTA, isTALNE } = useAppStore()
  storage.write(SITE_OFFERS, applicationConfiguration)
  if (applicationConfiguration.accessPermitSwitch) {
    storage.write(ACCESS_FORM, { isMBTR, isMUTA, isTALNE })
    addAppShortcuts()
  } else {
    storage.remove(ACCESS_FORM)
    removeAllAppShortcuts()
  }
}

function enterSite({ detail, brand, sites, buildings, offers }: SiteRecords): void {
  const store = useAppStore()
  isHalf = false
  dressFor(detail)
  store.brandDefault = brand
  store.showChangeLbs = sites.length > 1
  store.currentProjectLbsList = sites.map((site) => ({
    brandId: site.brand.id,
    lbsId: site.id,
    format: site.format,
  }))

  store.applicationConfiguration = offers
  store.buildingApplicationConfigurations = configurationsOf(buildings)
  store.currentLbsBuildings = buildings.flatMap(({ building, applicationConfiguration }) =>
    applicationConfiguration ? building : [],
  )
}

/** Until the points service responds, the site offers what it did last time. */
async function offersAutoPoints(id: string): Promise<boolean> {
  const store = useAppStore()
  const isThere = () => store.lbsDefault.id === id
  let isOffered = (isThere() && store.applicationConfiguration.autoPointsSwitch) ?? false
  await soon(tevGetAutoPointsEntryVerify(id), ({ open = false }) => {
    isOffered = open
    if (currentSite() !== id) return
    store.applicationConfiguration.autoPointsSwitch = open
    // The next start reads it from storage.
    storage.write(SITE_OFFERS, store.applicationConfiguration)
  })
  return isOffered
}

/** A site offers what any of its buildings offers; of texts the first one counts. */
export function mergeConfigurations(
  configurations: readonly ApplicationConfiguration[],
  hasAutoPoints: boolean,
): ApplicationConfiguration {
  const merged: Record<string, unknown> = {}
  for (const configuration of configurations) {
    for (const [key, value] of Object.entries(configuration)) {
      // Green points are earned by recycling, so a building without it has none to give.
      const isOffered = key !== 'enableGreenIntegral' || Boolean(configuration.robotRecoverySwitch)
      if (key === 'accessForm' && value === 'MBTR') merged[key] = value
      else merged[key] ||= isOffered && value
    }
    merged.autoPointsSwitch = hasAutoPoints
  }
  return merged
}

// --- Signing in ---------------------------------------------------------------------------------------------

/** A site that was chosen while signed out outlasts the next sign-in. */
let followsSignIn = true

/** A sign-in names the site that the service knows the user by. Who signed in for the sake of a visit stays there. */
export async function changeLbsAfterLogin(lbsId: string, mayStay: boolean): Promise<void> {
  if (!lbsId || !followsSignIn || isVisiting() || lbsId === currentSite()) return
  if (mayStay && (await belongsHere())) return
  void activateSite(lbsId)
  await siteSettled()
}

/**
 * Returns true if the user has a valid identity at the current site, or no identity at all but a parking space in its
 * project. Returns false if the services can't tell in time.
 */
async function belongsHere(): Promise<boolean> {
  const { id, projectId } = useAppStore().lbsDefault
  const ask = async () => {
    const identities = (await getAuthList()).filter(isCurrent)
    if (identities.length > 0) return identities.some(({ lbsId }) => lbsId === id)
    return (await getParkingList()).some((space) => space.projectId === projectId)
  }
  let isHere = false
  await soon(ask(), (answer) => (isHere = answer))
  return isHere
}

/** The same for a user with whom the app starts anew. */
export function changeLbsAtNextStart(lbsId: string): void {
  if (followsSignIn) storage.write(DEFAULT_LBS_ID, lbsId)
}

// --- Analytics fields ----------------------------------------------------------------------------------------

const POSITIONS: Record<string, string> = { 1: '一般员工', 2: '总监级', 3: '总经理级' }
const POSITIONS_OF_HR: Record<string, string> = { 1: 'HR', 2: '行政人员', 3: '其他人员' }

/** Computes the analytics fields that tell who the user is at the current site. */
export async function executeCommonFieldsTrackObj(known?: CustomerIdentity[]): Promise<void> {
  const store = useAppStore()
  if (!store.isLogin) {
    store.commonFieldsTrackObj = noCommonTrackFields()
    return
  }
  const identities = known ?? (await getAuthList())
  const siteId = store.lbsDefault.id
  const atSite = identities.filter(
    ({ lbsId, auditType, isExpired }) => lbsId === siteId && auditType === 'OFFICE' && !isExpired,
  )
  const isHrSite = [RUVO_MODEL_LBS, ZEO_MODEL_LBS].some((sites) => sites[stage].office === siteId)
  const labels = isHrSite ? POSITIONS_OF_HR : POSITIONS
  store.commonFieldsTrackObj = {
    buildingUnits: atSite.flatMap(({ buildingName }) => buildingName || []).join(','),
    companyNames: atSite.flatMap(({ companyName }) => companyName || []).join(','),
    projectName: atSite.find(({ projectName }) => projectName)?.projectName ?? '',
    position: atSite.map(({ position }) => labels[position] ?? '').join(','),
    isAuthMobile: 1,
    isAuthIdentity: atSite.length > 0 ? 1 : 0,
  }
}
