import { getLbsCity } from '@/apis/hiveView'
import type { Coordinates } from '@/platform/position'
import { useAppStore } from '@/store/app'
import type { Lbs } from '@/store/records'
import { locateUser } from './location'
import { activateSite } from './site'
import { distanceTo, listableCities } from './siteList'

/**
 * For pages that need a current site before the user has chosen one: takes the nearest, or the default one where
 * the phone can't be located. The next start doesn't know of it.
 */
export async function enterNearestSite(): Promise<void> {
  const store = useAppStore()
  if (store.lbsId) return
  store.isLoadLocation = true
  const position = await locateUser()
  const cities = await getLbsCity({}).catch(() => undefined)
  const sites = listableCities(cities?.data ?? []).flatMap((city) => city.sites)
  const isLocated = typeof position === 'object' && position.latitude !== 0
  const site = isLocated ? nearestOf(sites, position)?.site : sites.find(({ defaultFlag }) => defaultFlag)
  // A sign-in that was completed meanwhile has brought a site of its own.
  if (site && !store.lbsId) await activateSite(site.id, 'visited')
}

/** The first of those that lie nearest. A site without coordinates lies nowhere. */
export function nearestOf(
  sites: readonly Lbs[],
  from: Coordinates,
): { site: Lbs; distance: number } | undefined {
  return sites
    .map((site) => ({ site, distance: distanceTo(site, from) }))
    .filter(({ distance }) => !Number.isNaN(distance))
    .sort((one, other) => one.distance - other.distance)[0]
}
