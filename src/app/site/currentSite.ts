import { failureText, ignoreFailure } from '@/apis/config/failures'
import { getParkingList } from '@/apis/parkingSlot'
import { getAuthList, getDefaultLbs, updateDefaultLbs as mayBeSaved } from '@/apis/profile'
import { t } from '@/lang'
import { EventBus } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { followPages, isAppInFront, mountedPages, pagesSettled, topPage, type Page } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { siteFields, useAppStore, type SiteFields } from '@/store/app'
import { trackingInit } from '../reports/tracking'
import { PATIENCE, soon } from '../soon'
import { isCurrent } from '../user/identities'
import { whileLoading } from '../whileLoading'
import {
  bringAllAtNextStart,
  bringAllPages,
  bringLater,
  bringPage,
  isOnTop,
  pageBelowLink,
  siteOf,
  sitesIn,
  userAt,
} from './pageSites'
import {
  applySite,
  clearSite,
  currentSite,
  isOnlyVisited,
  keepSite,
  keepSiteAgain,
  savedSiteId,
} from './savedSite'
import { knownSites, loadSite } from './siteData'

/*
 * The current site. The app always works at one site. Opening another one takes several requests, and the user may
 * choose again meanwhile: the last choice wins. A site becomes current only when all its data is loaded. Until then, and
 * after a failure, the last site stays in the store and in storage. The very first site is an exception: the home shows
 * it earlier, and removes it if loading fails.
 *
 * The store knows the current site, and storage the site for the next start. A link can open another site for a visit,
 * which changes only the store.
 *
 * Each page has a site (`pageSites.ts`), and the current one is always that of the page on top. A link can open a page at
 * another site. When the user returns to the page below, the app goes back to its site before the page notices. That takes
 * no request, because the app remembers the sites that it has loaded.
 *
 * A page can open a site for itself, which takes some time. If the user follows a link to another page meanwhile, nothing
 * changes there: the site opens when they return.
 */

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
  /** The page that needs the site. Without one, the site is for the whole app. */
  page: Page | undefined
  result: Promise<Activation>
  isOver: boolean
}

let latest: Activating | undefined
const isHere = (page?: Page) => !page || isOnTop(page)
/** Sites that are loading for a page below don't count. */
const loading = () => (latest && !latest.isOver && isHere(latest.page) ? latest : undefined)
/** The same without the current site, whose data may be loaded again. */
const loadingOther = () => (loading()?.id === currentSite() ? undefined : loading())
const staysAt = (id: string) => id === currentSite() && !loadingOther()

/**
 * Resolves when no other site is loading, or after the longest wait. Pages wait for that before they open, because they
 * would belong to the last site.
 */
export async function siteSettled(): Promise<void> {
  const end = Date.now() + PATIENCE
  for (let next = loadingOther(); next && Date.now() < end; next = loadingOther()) {
    await Promise.race([next.result, new Promise((resolve) => setTimeout(resolve, end - Date.now()))])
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
  const next = loading()
  if (next) {
    const { stay, result } = next
    if (stay !== 'visited' || (await result)[1]) return result
  }
  return useAppStore().isVisiting ? [undefined, true] : undefined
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

/** Returns from a visit to the stored site, or opens it if there is none. All pages follow. */
export async function returnToSavedSite(): Promise<void> {
  const id = savedSiteId()
  if (!id) return
  cancelLoading()
  if (!enterAgain(id)) await whileLoading(activateSite(id))
  mountedPages.value.forEach(bringPage)
}

/**
 * For pages whose address may contain a site. Does nothing if it contains none, or if the page is already there. Resolves
 * when the user is on the page, and only rejects if they have closed it.
 */
export async function activateLinkedSite(page: Page, id = '', stay: Stay = 'kept'): Promise<Activation> {
  const isLinked = isNamed(id)
  const isThere = isLinked && (isHere(page) ? staysAt(id) : id === siteOf(page))
  const result: Activation = isLinked && !isThere ? await activateSite(id, stay, page) : [undefined, isThere]
  await userAt(page)
  return result
}

/**
 * For pages that belong to the site in their link. Rejects if that site can't be opened, so that they don't open for
 * another one. Without a site in the link, or with an unknown one, the current site stays.
 */
export async function enterLinkedSite(page: Page, id?: string, stay?: Stay): Promise<void> {
  const [failure, isThere] = await activateLinkedSite(page, id, stay)
  if (failure) throw failure
  // The user has chosen another site. A retry on this page loads its own site again.
  if (isThere && id !== currentSite()) throw new Error(t('apis.request.error'))
}

/**
 * Makes a site the current one, for the whole app or only for a page. If loading fails, tells the user why. An unknown
 * site changes nothing. Never rejects.
 */
export function activateSite(id: string, wish: Stay = 'kept', page?: Page): Promise<Activation> {
  const stay = isOnlyVisited(id) ? 'visited' : wish
  if (latest?.isOver === false && latest.id === id && latest.stay === stay && latest.page === page) {
    return latest.result
  }
  const isWanted = () => !activating.isOver && (latest === activating || !isHere(latest?.page))
  const result = activate(id, stay, page, isWanted)
  const activating: Activating = { id, stay, page, isOver: false, result }
  latest = activating
  void activating.result.then(() => (activating.isOver = true))
  return activating.result
}

async function activate(
  id: string,
  stay: Stay,
  page: Page | undefined,
  isWanted: () => boolean,
): Promise<Activation> {
  const before = currentSite()
  try {
    const site = await loadSite(id, stay === 'visited', () => isHere(page) && isWanted())
    if (page && !isHere(page)) {
      // The user has followed a link to another page. The site opens when they return.
      if (site) bringLater(page, id, stay === 'visited')
      return [undefined, site !== undefined]
    }
    // If another site was chosen meanwhile, returns the result of that one.
    if (!isWanted()) return await latest!.result
    // The app has just started, and its first page has already opened the site in its own link.
    const isStart = !page && stay !== 'chosen' && ['', id].includes(before)
    if (isStart && currentSite() !== before) return [undefined, true]
    if (!site) {
      discardPartialSite()
      return [undefined, false]
    }
    enterSite(site)
    if (stay === 'chosen' || stay === 'kept') keepSite(site, stay === 'chosen')
    if (stay === 'chosen') bringAllPages()
    else if (topPage.value && isOnTop(topPage.value)) bringPage(topPage.value)
    trackingInit()
    if (stay === 'chosen') EventBus.emit('onLbsHasBeenSelected')
    EventBus.emit('LBS_CHANGE', id)
    if (stay === 'chosen') followsSignIn &&= await mayBeSaved(id)
    return [undefined, true]
  } catch (failure) {
    if (!isHere(page)) ignoreFailure(failure)
    else if (!isWanted()) return latest!.result
    else {
      discardPartialSite()
      showToast({ title: failureText(failure) })
    }
    return [failure, false]
  }
}

function discardPartialSite(): void {
  if (useAppStore().isPartial) clearSite()
}

function enterSite(site: SiteFields): void {
  if (currentSite() && currentSite() !== site.lbsId) knownSites.set(currentSite(), siteFields())
  applySite(site)
}

// --- Back to the site of a page ------------------------------------------------------------------------------------

/** From now on, the app returns to a page's site together with the page. */
export function keepSitesOfPages(): void {
  followPages((page, isShown) => {
    const isBelowLink = page === pageBelowLink.value
    if (isShown && !isBelowLink) returnToSiteOf(page)
    // The user may have chosen a site in another tab, for the next start.
    if (!isShown && !isBelowLink) bringPage(page)
    // The page of the link is there. Until then, the user may leave the app for a moment.
    if (!isShown && isAppInFront()) pageBelowLink.value = undefined
  })
}

function returnToSiteOf(page: Page): void {
  const [siteId, savedId] = sitesIn(page.note.value)
  if (siteId && enterAgain(siteId)) {
    keepSiteAgain(savedId, knownSites.get(savedId))
    // The user has left the page of a link before its site was loaded.
    cancelVisit()
  }
  bringPage(page)
}

function cancelLoading(): void {
  latest &&= { ...latest, page: undefined, isOver: true, result: Promise.resolve([undefined, true]) }
}

/** Stops loading the site of a link that has opened the app. */
function cancelVisit(): void {
  const next = loading()
  if (next && !next.page && next.stay === 'visited') cancelLoading()
}

/** Goes back to a site without a request. Returns false if the app hasn't loaded it since it started. */
function enterAgain(id: string): boolean {
  const site = id === currentSite() ? siteFields() : knownSites.get(id)
  if (!site) return false
  if (id !== currentSite()) {
    enterSite(site)
    trackingInit()
    EventBus.emit('LBS_CHANGE', id)
  }
  // Right after the start, only the stored part of the site is known. The other site has ended its loading.
  if (!site.brandDefault.id) void activateSite(id)
  return true
}

/**
 * Loads the site of a page that was open before a reload, so that the page opens there. Rejects if that fails: the page
 * would show the data of another site.
 */
export async function prepareSite(note: string): Promise<void> {
  const [siteId, savedId] = sitesIn(note)
  if (!siteId) return
  const isKnown = siteId === currentSite() || knownSites.has(siteId)
  if (!topPage.value) {
    // The app restarts at this page, which must not wait for long. The link that opened the app before no longer counts.
    cancelVisit()
    keepSiteAgain(savedId)
    const stay = siteId === savedSiteId() ? 'kept' : savedId ? 'visited' : 'borrowed'
    if (!isKnown) void activateSite(siteId, stay)
  } else if (!isKnown) {
    const isVisiting = savedId !== '' && savedId !== siteId
    await loadSite(siteId, isVisiting, () => false).catch((failure: unknown) => {
      // The app says that the page can't be opened.
      ignoreFailure(failure)
      throw failure
    })
  }
}

/** For links that open the app. Their site becomes current before their page opens, but the page on top keeps its own. */
export async function visitLinkedSite(id = ''): Promise<void> {
  const page = topPage.value
  pageBelowLink.value = page
  if (isNamed(id) && !staysAt(id)) await activateSite(id, 'visited')
  await pagesSettled()
  if (!page || pageBelowLink.value !== page) return
  // The link has opened no other page.
  pageBelowLink.value = undefined
  if (page.options.tab) bringPage(page)
  else returnToSiteOf(page)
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
  if (lbsId === currentSite() || (mayStay && (await belongsHere()))) return bringAllPages()
  void activateSite(lbsId).then(() => lbsId === currentSite() && bringAllPages())
  await siteSettled()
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
  let belongs = false
  await soon(ask(), (answer) => (belongs = answer))
  return belongs
}

/** Stores that site for the next start, when the app restarts for another user. */
export function changeLbsAtNextStart(lbsId: string): void {
  if (!followsSignIn) return
  storage.write('DEFAULT_LBS_ID', lbsId)
  bringAllAtNextStart(lbsId)
}
