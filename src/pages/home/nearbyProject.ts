import type { CityEntry } from '@/apis/hiveView'
import { nearestOf } from '@/app/project/nearestSite'
import { isOffered } from '@/app/site/siteList'
import { MOST_FAR_DISTANCE } from '@/environment/firstRun'
import type { Coordinates } from '@/platform/position'
import type { Project } from '@/store/records'

/** Returns the project of the nearest site if it is close enough. Malls and closed sites count, too. */
export function nearbyProject(cities: readonly CityEntry[], from: Coordinates): Project | undefined {
  const sites = cities.flatMap(({ lbs = [] }) => lbs).filter(isOffered)
  const nearest = nearestOf(sites, from)
  if (!nearest || nearest.distance >= MOST_FAR_DISTANCE) return undefined
  return cities.flatMap(({ centers }) => centers).find(({ id }) => id === nearest.site.projectId)
}
