import { getLbsCity, type CityEntry } from '@/apis/hiveView'
import { useAppStore } from '@/store/app'
import type { Lbs } from '@/store/records'

/** Returns the mall in the same project and city as the site. Members earn and spend points there. */
export function mallOf(cities: readonly CityEntry[], siteId: string | undefined): Lbs | undefined {
  for (const { lbs: sites } of cities) {
    const site = sites.find(({ id }) => id === siteId)
    if (site) {
      return sites.find(({ projectId, format }) => projectId === site.projectId && format === 'RETAIL')
    }
  }
  return undefined
}

/** Loads the current site's mall. */
export async function loadMall(): Promise<Lbs | undefined> {
  const { id } = useAppStore().lbsDefault
  return mallOf(await getLbsCity({}), id)
}
