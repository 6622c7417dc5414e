import { getLbsCity, type CityEntry } from '@/apis/hiveView'
import { getLbsCommon } from '@/apis/profile'
import { byDistance, isOffered, userPosition } from '@/app/site/siteList'
import { soon } from '@/app/soon'
import { getCurrentLang } from '@/lang'
import { useAppStore } from '@/store/app'
import type { Lbs } from '@/store/records'
import { UNKNOWN } from '@/utils/unknown'

export interface Found {
  /** The cities with matching sites, as the service returned them. */
  cities: CityEntry[]
  /** The sites that can be entered, in the order in which they are shown. */
  sites: Lbs[]
  commonIds: string[]
}

/** Finds sites by a part of their name. */
export async function findSites(text: string): Promise<Found> {
  const entries = await getLbsCity(getCurrentLang() === 'zh' ? { lbsName: text } : { lbsEnglishName: text })
  const cities = entries.filter(({ lbs }) => lbs.length > 0)
  const mayHaveCommon = cities.length > 0 && useAppStore().isLogin
  let commonIds: string[] = []
  if (mayHaveCommon) await soon(getLbsCommon(), (ids) => (commonIds = ids))
  const sites = cities
    .flatMap(({ lbs }) => lbs)
    .filter((site) => isOffered(site) && site.format !== 'RETAIL' && site.enable === 'ENABLE')
  const position = userPosition()
  return { cities, sites: position ? byDistance(sites, position, commonIds) : sites, commonIds }
}

/** The distance as the search shows it: "1000m", "1km", "1.5km". */
export function searchDistanceLabel(metres: number): string {
  if (metres === Infinity) return UNKNOWN
  return metres > 1000 ? `${Math.round(metres / 100) / 10}km` : `${Math.round(metres)}m`
}
