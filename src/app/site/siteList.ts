import type { City, CityEntry } from '@/apis/hiveView'
import { stage } from '@/environment'
import { TEST_BRAND_ID } from '@/environment/settings'
import type { Coordinates } from '@/platform/position'
import { useAppStore } from '@/store/app'
import type { Lbs } from '@/store/records'
import { amountOf } from '@/utils/money'
import { UNKNOWN } from '@/utils/unknown'

/*
 * How the project choosers, the search and the first start list sites. Cities and their sites keep the order of the
 * service.
 */

/** Sites for testing are hidden in the public stage only. */
export function isOffered({ brand }: Lbs): boolean {
  return stage !== 'prod' || brand.id !== TEST_BRAND_ID
}

// --- Distances -----------------------------------------------------------------------------------------------------

/** The user's position, if it is known. */
export function userPosition(): Coordinates | undefined {
  const { lat, lon } = useAppStore().positionForMe
  return lat && lon ? { latitude: lat, longitude: lon } : undefined
}

const EARTH_RADIUS = 6378.137
const DEGREE = Math.PI / 180

/** In metres with one decimal. A site without coordinates is infinitely far away. */
export function distanceTo({ lat, lng }: Pick<Lbs, 'lat' | 'lng'>, from: Coordinates): number {
  const [latitude, longitude] = [amountOf(lat), amountOf(lng)]
  if (latitude === undefined || longitude === undefined) return Infinity
  const halfChord =
    Math.sin(((latitude - from.latitude) * DEGREE) / 2) ** 2 +
    Math.cos(latitude * DEGREE) *
      Math.cos(from.latitude * DEGREE) *
      Math.sin(((longitude - from.longitude) * DEGREE) / 2) ** 2
  return Math.round(2 * Math.asin(Math.sqrt(halfChord)) * EARTH_RADIUS * 10_000) / 10
}

/** The distance as choosers show it: "1000m" for 999.5 m, "1.0km" for a whole kilometre. */
export function distanceLabel(metres: number): string {
  if (metres === Infinity) return UNKNOWN
  return metres < 1000 ? `${Math.round(metres)}m` : `${(metres / 1000).toFixed(1)}km`
}

/** Sorts sites by distance. The user's common sites come first, in the same order. */
export function byDistance(sites: readonly Lbs[], from: Coordinates, commonIds: readonly string[]): Lbs[] {
  const rank = ({ id }: Lbs) => (commonIds.includes(id) ? 0 : 1)
  return sites
    .map((site) => ({ site, distance: distanceTo(site, from) }))
    .sort((one, other) => rank(one.site) - rank(other.site) || one.distance - other.distance)
    .map(({ site }) => site)
}

// --- Cities --------------------------------------------------------------------------------------------------------

export interface CityGroup {
  city: City
  sites: Lbs[]
  /** False for further parts of a city that the service returns in several parts. */
  hasHeading: boolean
  /** The first city with its letter. The letters beside the list lead there. */
  opensLetter: boolean
}

export const letterOf = ({ pinyinAbbreviation }: City) => pinyinAbbreviation?.charAt(0) || '#'

/** Returns the cities that have sites, with their headings. */
function withHeadings(cities: readonly Pick<CityGroup, 'city' | 'sites'>[]): CityGroup[] {
  return cities
    .filter(({ sites }) => sites.length > 0)
    .map(({ city, sites }, index, groups) => {
      const before = groups[index - 1]?.city
      return {
        city,
        sites,
        hasHeading:
          !before || before.pinyinAbbreviation !== city.pinyinAbbreviation || before.name !== city.name,
        opensLetter: !before || letterOf(before) !== letterOf(city),
      }
    })
}

/** Returns the cities and sites for a chooser. Malls are left out: nobody works or lives there. */
export function listableCities(entries: readonly CityEntry[]): CityGroup[] {
  const isListed = (site: Lbs) => isOffered(site) && site.enable === 'ENABLE' && site.format !== 'RETAIL'
  return withHeadings(entries.map(({ city, lbs }) => ({ city, sites: lbs.filter(isListed) })))
}

/** Returns the cities with matching sites only. */
export function filterCities(
  groups: readonly CityGroup[],
  fits: (site: Lbs, city: City) => boolean,
): CityGroup[] {
  return withHeadings(
    groups.map(({ city, sites }) => ({ city, sites: sites.filter((site) => fits(site, city)) })),
  )
}

/** Returns the cities that have sites, grouped for a city picker. */
export function citiesByLetter(entries: readonly CityEntry[]): { letter: string; cities: City[] }[] {
  const groups = new Map<string, City[]>()
  for (const { city, lbs } of entries) {
    if (lbs.length > 0) groups.set(letterOf(city), [...(groups.get(letterOf(city)) ?? []), city])
  }
  return [...groups].map(([letter, cities]) => ({ letter, cities }))
}
