import { getBrandDetailV2, getLbsCity } from '@/apis/hiveView'
import type { Coordinates } from '@/platform/position'
import { useAppStore } from '@/store/app'
import type { Brand, Lbs } from '@/store/records'
import { activateSite } from '../site/currentSite'
import { savedSiteId } from '../site/savedSite'
import { distanceTo, listableCities } from '../site/siteList'
import { locateUser } from './location'

/**
 * For pages that need a site before the user has chosen one. Opens the default site, and later the nearest one if the
 * user allows locating them. Neither is stored for the next start.
 */
export async function enterNearestSite(): Promise<void> {
  const store = useAppStore()
  if (store.lbsId) return
  const sites = await offeredSites()
  const standard = standardOf(sites)
  if (!standard || store.lbsId) return
  const [, isThere] = await activateSite(standard.id, 'borrowed')
  if (isThere) void moveToNearest(sites, standard)
}

const offeredSites = async () => listableCities(await getLbsCity({})).flatMap((city) => city.sites)
const standardOf = (sites: readonly Lbs[]) => sites.find(({ defaultFlag }) => defaultFlag) ?? sites[0]

/** Loads only the brand of the site that the app would open, for when the site itself can't be loaded. */
export async function brandOfFirstSite(): Promise<Brand | undefined> {
  const brandId = useAppStore().brandId || (await firstSite())?.brand.id
  if (!brandId) return undefined
  const [entry] = await getBrandDetailV2({ brandId, needProtocolAndPrivacyPolicy: false })
  return entry?.brand
}

async function firstSite(): Promise<Lbs | undefined> {
  const sites = await offeredSites()
  return sites.find(({ id }) => id === savedSiteId()) ?? standardOf(sites)
}

async function moveToNearest(sites: readonly Lbs[], from: Lbs): Promise<void> {
  const store = useAppStore()
  store.isLoadLocation = true
  const position = await locateUser()
  const isLocated = typeof position === 'object' && position.latitude !== 0
  const nearest = isLocated ? nearestOf(sites, position)?.site : undefined
  // The user may have signed in meanwhile, which opens their own site.
  const isStillThere = store.lbsId === from.id && !store.isLogin
  if (nearest && nearest.id !== from.id && isStillThere) await activateSite(nearest.id, 'borrowed')
}

/** Returns the nearest site. Sites without coordinates are left out. */
export function nearestOf(
  sites: readonly Lbs[],
  from: Coordinates,
): { site: Lbs; distance: number } | undefined {
  return sites
    .map((site) => ({ site, distance: distanceTo(site, from) }))
    .filter(({ distance }) => distance < Infinity)
    .sort((one, other) => one.distance - other.distance)[0]
}
