import type { City, CityEntry } from '@/apis/hiveView'
import { stage } from '@/environment'
import { TEST_BRAND_ID } from '@/environment/settings'
import type { Coordinates } from '@/platform/position'
import { useAppStore } from '@/store/app'
import type { Lbs } from '@/store/records'
import { amountOf } from '@/utils/money'
import { UNKNOWN } from '@/utils/unknown'

/*
 * How the project choosers, the search and the first run list sites. Cities and the sites in them keep the order in
 * which the service sends them.
 */

/** Test sites are there for everyone but the public. */
export function isOffered({ brand }: Lbs): boolean {
  return stage !== 'prod' || brand.id !== TEST_BRAND_ID
}

// --- Distances ----------------------------------------------------------------------------------------------

/** Where the user was found, if he was. */
export function userPosition(): Coordinates | undefined {
  const { lat, lon } = useAppStore().positionForMe
  return lat && lon ? { latitude: lat, longitude: lon } : undefined
}

const EARTH_RADIUS = 6378.137
const DEGREE = Math.PI / 180

/** Metres, to a tenth. A site without coordinates lies infinitely far away. */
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

/** As the choosers write it: "1000m" is a rounded 999.5 m, "1.0km" a whole kilometre. */
export function distanceLabel(metres: number): string {
  if (metres === Infinity) return UNKNOWN
  return metres < 1000 ? `${Math.round(metres)}m` : `${(metres / 1000).toFixed(1)}km`
}

/** The nearest first; ahead of them the sites that the user is at most often, in the same order. */
export function byDistance(sites: readonly Lbs[], from: Coordinates, commonIds: readonly string[]): Lbs[] {
  const rank = ({ id }: Lbs) => (commonIds.includes(id) ? 0 : 1)
  return sites
    .map((site) => ({ site, distance: distanceTo(site, from) }))
    .sort((one, other) => rank(one.site) - rank(other.site) || one.distance - other.distance)
    .map(({ site }) => site)
}

// --- Cities -------------------------------------------------------------------------------------------------

export interface CityGroup {
  city: City
  sites: Lbs[]
  /** Cities that the service sends in several parts get one heading. */
  hasHeading: boolean
  /** The first city of its letter, to which the letters beside the list lead. */
  opensLetter: boolean
}

export const letterOf = ({ pinyinAbbreviation }: City) => pinyinAbbreviation?.charAt(0) || '#'

/** The cities that have any sites, each below the heading that it needs after the one before. */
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

/** The cities with the sites that a chooser lists. Malls are no place to work in or live in. */
export function listableCities(entries: readonly CityEntry[]): CityGroup[] {
  const isListed = (site: Lbs) => isOffered(site) && site.enable === 'ENABLE' && site.format !== 'RETAIL'
  return withHeadings(entries.map(({ city, lbs }) => ({ city, sites: lbs.filter(isListed) })))
}

/** The cities with those of their sites that fit. */
export function filterCities(
  groups: readonly CityGroup[],
  fits: (site: Lbs, city: City) => boolean,
): CityGroup[] {
  return withHeadings(
    groups.map(({ city, sites }) => ({ city, sites: sites.filter((site) => fits(site, city)) })),
  )
}

/** The cities that have sites, in the groups of a city picker. */
export function citiesByLetter(entries: readonly CityEntry[]): { letter: string; cities: City[] }[] {
  const groups = new Map<string, City[]>()
  for (const { city, lbs } of entries) {
    if (lbs.length > 0) groups.set(letterOf(city), [...(groups.get(letterOf(city)) ?? []), city])
  }
  return [...groups].map(([letter, cities]) => ({ letter, cities }))
}
