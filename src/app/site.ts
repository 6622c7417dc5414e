import { shallowRef } from 'vue'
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
import { POINTS_MODEL_LBS } from '@/environment/projects'
import { t } from '@/lang'
import { EventBus } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { followPages, isAppInFront, pagesSettled, pageStack, topPage, type Page } from '@/platform/pages'
import { whenIdle } from '@/platform/runtime'
import { isText } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { siteFields, useAppStore, type SiteFields } from '@/store/app'
import type { ApplicationConfiguration, Brand, Lbs } from '@/store/records'
import { useThemeStore } from '@/store/theme'
import { isCurrent } from './identities'
import { applySite, clearSite, keepSite, saveAgain, savedSite, SITE_OFFERS } from './savedSite'
import { configurationsOf, mergeConfigurations } from './siteFeatures'
import { PATIENCE, soon } from './soon'
import { trackingInit } from './tracking'
import { whileLoading } from './whileLoading'

/*
 * The current site. The app always works at one site. Opening another one takes several requests, and the user may
 * choose again meanwhile: the last choice wins. A site becomes current only when all its data is loaded. Until then, and
 * after a failure, the last site stays in the store and in storage. The very first site is an exception: the home shows
 * it earlier, and removes it if loading fails.
 *
 * The store knows the current site, and storage the site for the next start. A link can open another site for a visit,
 * which changes only the store.
 *
 * Each page stays at its site. A link can open a page at another one. When the user returns to the page below, the app
 * goes back to its site before the page notices. That takes no request, because the app remembers the sites that it has
 * left. So the current site is always that of the page on top, and a covered page loads nothing while the app is at
 * another site (`useQuestions`). Tab pages have no site of their own: they show the current one. If the user chooses a
 * site or signs in, all pages follow.
 */

const DEFAULT_LBS_ID = 'DEFAULT_LBS_ID'

/** The failure, if there was one, and whether the site is now the current one. */
export type Activation = [failure: unknown, ok: boolean]

/**
 * - chosen: the user has chosen the site
 * - kept: the next start opens it again
 * - visited: a link has opened it, until the app ends
 * - borrowed: a temporary site, until the user chooses one
 */
export type Stay = 'chosen' | 'kept' | 'visited' | 'borrowed'

interface Activating {
  id: string
  stay: Stay
  result: Promise<Activation>
  isOver: boolean
  /** The site is already shown with its stored data. */
  renews: boolean
  /** The page that was on top at that time. */
  page: Page | undefined
}

let latest: Activating | undefined

/**
 * True while the home shows the user's first site before all its data is there. Other pages must not use that site yet.
 */
let isPartial = false
const currentSite = () => (isPartial ? '' : useAppStore().lbsDefault.id)
/** Returns true if the site is the current one and no other site is loading. */
const staysAt = (id: string) => id === currentSite() && (!latest || latest.isOver || latest.id === id)

/**
 * Resolves when no other site is loading, or after the longest wait. Pages wait for that before they open, because they
 * would belong to the last site.
 */
export async function siteSettled(): Promise<void> {
  const end = Date.now() + PATIENCE
  while (latest && !latest.isOver && !latest.renews && Date.now() < end) {
    await Promise.race([latest.result, new Promise((resolve) => setTimeout(resolve, end - Date.now()))])
  }
}

/** Waits until the features of the current site are known. Returns false if there is no site. */
export async function siteReady(): Promise<boolean> {
  await siteSettled()
  if (useAppStore().currentLbsBuildings.length > 0) return true
  const [failure, isThere] = await initLbs()
  if (failure) throw failure
  return isThere
}

/**
 * Opens the stored site, else the user's default one. If a site is already loading or being visited, that one stays.
 * Never rejects.
 */
export async function initLbs(): Promise<Activation> {
  // When the app starts, it reads its opening link right after this call. This line lets it do that first.
  await Promise.resolve()
  const entered = await enteredSite()
  if (entered) return entered
  const savedId = savedSiteId()
  if (savedId) return activateSite(savedId)
  let failure: unknown
  const defaultSite = await getDefaultLbs().catch((reason: unknown) => void (failure = reason))
  // A link or the user may have chosen a site during the request.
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
  return useAppStore().isVisiting ? [undefined, true] : undefined
}

/** Sites of the points model can only be visited. */
const isOnlyVisited = (id: string) => POINTS_MODEL_LBS[stage].some(({ lbsId }) => lbsId === id)

/** The site for the next start. */
export function savedSiteId(): string | undefined {
  const id = storage.read(DEFAULT_LBS_ID, isText)
  return id && !isOnlyVisited(id) ? id : undefined
}

/** The site at which the home opens: that of a link, else the current one, else the stored one. */
export const siteToOpen = (linkedId?: string) =>
  isNamed(linkedId) ? linkedId : useAppStore().lbsDefault.id || savedSiteId()

/** Links that were built without a site contain "undefined". */
const isNamed = (id = '') => id !== '' && id !== 'undefined'

/**
 * How a site is opened for a visit. If the user has stored another site, that one stays stored: the next start should
 * show the user's own pass.
 */
export function stayOfVisit(id?: string): Stay {
  const own = savedSiteId()
  return own && own !== id ? 'visited' : 'kept'
}

/** Returns from a visit to the stored site, or opens it if there is none. */
export async function returnToSavedSite(): Promise<void> {
  const id = savedSiteId()
  if (id && !enterAgain(id)) await whileLoading(activateSite(id))
}

/** For pages whose address may contain a site. Does nothing if it contains none, or the current one. Never rejects. */
export async function activateLinkedSite(id = '', stay: Stay = 'kept'): Promise<Activation> {
  if (!isNamed(id)) return [undefined, false]
  return staysAt(id) ? [undefined, true] : activateSite(id, stay)
}

/** For links that open the app. Their site becomes current before their page opens, but the page on top keeps its own. */
export async function visitLinkedSite(id?: string): Promise<void> {
  const page = topPage.value
  if (page) keepSiteOf(page)
  await activateLinkedSite(id, 'visited')
  await pagesSettled()
  if (page && page === topPage.value) returnToSiteOf(page)
}

/**
 * For pages that belong to the site in their link. Rejects if that site can't be opened, so that they don't open for
 * another one. Without a site in the link, or with an unknown one, the current site stays.
 */
export async function enterLinkedSite(id?: string, stay?: Stay): Promise<void> {
  const [failure, isThere] = await activateLinkedSite(id, stay)
  if (failure) throw failure
  // A later link has chosen another site. A retry on this page loads its own site again.
  if (isThere && id !== currentSite()) throw new Error(t('apis.request.error'))
}

/**
 * Makes a site the current one. If loading fails, tells the user why. An unknown site changes nothing. Never rejects.
 */
export function activateSite(id: string, wish: Stay = 'kept'): Promise<Activation> {
  const stay = isOnlyVisited(id) ? 'visited' : wish
  if (latest && !latest.isOver && latest.id === id && latest.stay === stay) return latest.result
  const isLatest = () => latest === activating
  const renews = id === currentSite()
  const result = activate(id, stay, isLatest)
  const activating: Activating = { id, stay, isOver: false, renews, page: topPage.value, result }
  latest = activating
  void activating.result.then(() => (activating.isOver = true))
  return activating.result
}

async function activate(id: string, stay: Stay, isLatest: () => boolean): Promise<Activation> {
  try {
    const site = await loadSite(id, isLatest)
    // If another site was chosen meanwhile, returns the result of that one.
    if (!isLatest()) return await latest!.result
    if (!site) {
      discardPartialSite()
      return [undefined, false]
    }
    if (stay === 'chosen') coveredPages.value = new WeakMap()
    leaveSite()
    enterSite(site)
    useAppStore().isVisiting = stay === 'visited'
    if (stay === 'chosen' || stay === 'kept') keepSite(site.detail)
    trackingInit()
    if (stay === 'chosen') EventBus.emit('onLbsHasBeenSelected')
    EventBus.emit('LBS_CHANGE', id)
    if (stay === 'chosen') followsSignIn &&= await mayBeSaved(id)
    return [undefined, true]
  } catch (failure) {
    if (!isLatest()) return latest!.result
    discardPartialSite()
    showToast({ title: failureText(failure) })
    return [failure, false]
  }
}

function discardPartialSite(): void {
  if (isPartial) clearSite()
  isPartial = false
}

interface SiteRecords {
  detail: LbsDetail
  brand: Brand
  /** The project's sites that can be entered. */
  sites: Lbs[]
  buildings: BuildingDetail[]
  /** All features that the site offers. */
  offers: ApplicationConfiguration
}

async function loadSite(id: string, isLatest: () => boolean): Promise<SiteRecords | undefined> {
  const [detail] = await getLbsDetailAPI({ lbsId: id, needCity: 1 })
  if (!detail) return undefined
  // At the very first start, the home shows this site before all its data is there, as soon as the tab bar works. All
  // other pages wait for the rest.
  whenIdle(() => {
    if (currentSite() || !isLatest() || latest?.isOver) return
    isPartial = true
    applySite(detail)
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

function enterSite({ detail, brand, sites, buildings, offers }: SiteRecords): void {
  const store = useAppStore()
  isPartial = false
  applySite(detail)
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

/**
 * Until the points service responds, the site offers what it did last time. A late response counts from the next start:
 * it would move the entries of the home and the account tab under the user's finger.
 */
async function offersAutoPoints(id: string): Promise<boolean> {
  const { lbsDefault, applicationConfiguration } = useAppStore()
  let isOffered = (lbsDefault.id === id && applicationConfiguration.autoPointsSwitch) ?? false
  await soon(tevGetAutoPointsEntryVerify(id), ({ open = false }) => {
    isOffered = open
    // Storage holds the offers of the site that the next start opens.
    if (currentSite() !== id || savedSiteId() !== id) return
    storage.write(SITE_OFFERS, { ...useAppStore().applicationConfiguration, autoPointsSwitch: open })
  })
  return isOffered
}

// --- Going back to a site -------------------------------------------------------------------------------------------

/** The sites that the app has left, as they were. */
const formerSites = new Map<string, SiteFields>()
const leaveSite = () => formerSites.set(useAppStore().lbsId, siteFields())

/** Goes back to a site without a request. Returns false if the app hasn't been there since it started. */
function enterAgain(id: string): boolean {
  if (staysAt(id)) return true
  const isHere = id === currentSite()
  const site = isHere ? siteFields() : formerSites.get(id)
  if (!site) return false
  // A site that is still loading belongs to a page that the user has left.
  latest = latest && { ...latest, isOver: true, result: Promise.resolve([undefined, true]) }
  if (!isHere) {
    leaveSite()
    useAppStore().setSite(site)
    useThemeStore().updateTheme(site.lbsDefault)
    trackingInit()
    EventBus.emit('LBS_CHANGE', id)
  }
  // Right after the start, only the stored part of the site is known. The other site has ended its loading.
  if (!site.brandDefault.id) void activateSite(id)
  return true
}

/** The sites of covered pages, and what the next start would have opened. */
const coveredPages = shallowRef(new WeakMap<Page, { siteId: string; saved: ReturnType<typeof savedSite> }>())

/** Returns true while the app is at another site than a covered page. */
export function isElsewhere(page: Page): boolean {
  const { lbsId } = useAppStore()
  return (coveredPages.value.get(page)?.siteId ?? lbsId) !== lbsId
}

/** Lets a covered page follow the app to the current site. */
export const bringHere = (page: Page) => coveredPages.value.delete(page)

/** From now on, the app returns to a page's site together with the page. */
export function keepSitesOfPages(): void {
  followPages((page, isShown) => {
    if (isShown) returnToSiteOf(page)
    // A page that is only in the background with the app may still open its own site.
    else if (isAppInFront()) keepSiteOf(page)
  })
}

/** If the page's own site is still loading, the page follows the app to it. */
function keepSiteOf(page: Page): void {
  const siteId = currentSite()
  if (page.options.tab || coveredPages.value.has(page) || !siteId || !staysAt(siteId)) return
  coveredPages.value.set(page, { siteId, saved: savedSite() })
}

function returnToSiteOf(page: Page): void {
  const before = coveredPages.value.get(page)
  // The user may leave the app for a moment while a link's site is loading.
  if (!before || (latest?.page === page && !latest.isOver && !latest.renews)) return
  const isAway = isElsewhere(page)
  coveredPages.value.delete(page)
  enterAgain(before.siteId)
  if (isAway) saveAgain(before.saved)
}

// --- Signing in ----------------------------------------------------------------------------------------------------

/** False if the user has chosen a site while signed out. Then the next sign-in doesn't change it. */
let followsSignIn = true

/**
 * Opens the site that the service has stored for the user who has signed in. With `mayStay`, the current site stays if
 * the user belongs there.
 */
export async function changeLbsAfterLogin(lbsId: string, mayStay: boolean): Promise<void> {
  if (!lbsId || !followsSignIn || useAppStore().isVisiting) return
  coveredPages.value = new WeakMap()
  if (lbsId !== currentSite() && !(mayStay && (await belongsHere()))) {
    void activateSite(lbsId)
    await siteSettled()
  }
  // All pages have followed the app. They stay here, even if the link of the page on top leads elsewhere again.
  for (const page of pageStack()) if (page !== topPage.value) keepSiteOf(page)
}

/**
 * Returns true if the user has a valid identity at the current site, or nothing in its project but a parking space.
 * Returns false if the services can't tell in time.
 */
async function belongsHere(): Promise<boolean> {
  const { id, projectId } = useAppStore().lbsDefault
  const ask = async () => {
    const identities = (await getAuthList())
      .filter(isCurrent)
      .filter((known) => known.projectId === projectId)
    if (identities.length > 0) return identities.some(({ lbsId }) => lbsId === id)
    return (await getParkingList()).some((space) => space.projectId === projectId)
  }
  let isHere = false
  await soon(ask(), (answer) => (isHere = answer))
  return isHere
}

/** Stores that site for the next start, when the app restarts for another user. */
export function changeLbsAtNextStart(lbsId: string): void {
  if (followsSignIn) storage.write(DEFAULT_LBS_ID, lbsId)
}
