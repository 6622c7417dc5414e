import { getLbsCity } from '@/apis/hiveView'
import type { Coordinates } from '@/platform/position'
import { useAppStore } from '@/store/app'
import type { Lbs } from '@/store/records'
import { locateUser } from './location'
import { activateSite } from './site'
import { distanceTo, listableCities } from './siteList'

/**
 * For pages that need a current site before the user has chosen one: takes the default one at once, and the nearest when
 * the user lets himself be located, which he may think about for long. The next start doesn't know of it.
 */
export async function enterNearestSite(): Promise<void> {
  const store = useAppStore()
  if (store.lbsId) return
  const sites = listableCities(await getLbsCity({})).flatMap((city) => city.sites)
  const standard = sites.find(({ defaultFlag }) => defaultFlag) ?? sites[0]
  if (!standard || store.lbsId) return
  await activateSite(standard.id, 'borrowed')
  void moveToNearest(sites, standard)
}

async function moveToNearest(sites: readonly Lbs[], from: Lbs): Promise<void> {
  const store = useAppStore()
  store.isLoadLocation = true
  const position = await locateUser()
  const isLocated = typeof position === 'object' && position.latitude !== 0
  const nearest = isLocated ? nearestOf(sites, position)?.site : undefined
  // A sign-in that was completed meanwhile has brought a site of its own.
  const isStillThere = store.lbsId === from.id && !store.isLogin
  if (nearest && nearest.id !== from.id && isStillThere) await activateSite(nearest.id, 'borrowed')
}

/** The first of those that lie nearest. A site without coordinates lies nowhere. */
export function nearestOf(
  sites: readonly Lbs[],
  from: Coordinates,
): { site: Lbs; distance: number } | undefined {
  return sites
    .map((site) => ({ site, distance: distanceTo(site, from) }))
    .filter(({ distance }) => distance < Infinity)
    .sort((one, other) => one.distance - other.distance)[0]
}
