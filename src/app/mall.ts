import { getLbsCity, type CityEntry } from '@/apis/hiveView'
import { useAppStore } from '@/store/app'
import type { Lbs } from '@/store/records'

/** The mall of the site's project in the same city, where its members earn and spend points. */
export function mallOf(cities: readonly CityEntry[], siteId: string | undefined): Lbs | undefined {
  for (const { lbs: sites } of cities) {
    const site = sites.find(({ id }) => id === siteId)
    if (site) {
      return sites.find(({ projectId, format }) => projectId === site.projectId && format === 'RETAIL')
    }
  }
  return undefined
}

/** Asks for the current site's mall. */
export async function loadMall(): Promise<Lbs | undefined> {
  return mallOf(await getLbsCity({}), useAppStore().lbsDefault.id)
}
