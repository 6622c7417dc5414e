import { getLbsCity, type CityEntry } from '@/apis/hiveView'
import { isText } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import type { Lbs } from '@/store/records'

const KEY = 'retailLbsId'

/** The mall of the site's project in the same city, where its members earn and spend points. */
export function mallOf(cities: readonly CityEntry[], siteId: string | undefined): Lbs | undefined {
  for (const { lbs: sites = [] } of cities) {
    const site = sites.find(({ id }) => id === siteId)
    if (site) {
      return sites.find(({ projectId, format }) => projectId === site.projectId && format === 'RETAIL')
    }
  }
  return undefined
}

/** Asks for the current site's mall. Points pages and mini programs read its id later. */
export async function loadMall(): Promise<Lbs | undefined> {
  const store = useAppStore()
  const mall = mallOf(await getLbsCity({}), store.lbsDefault.id)
  store.retailLbsId = mall?.id ?? ''
  storage.write(KEY, store.retailLbsId)
  return mall
}

/** The mall's id, from the last time that it was asked for; empty without one. */
export const mallId = () => storage.read(KEY, isText) ?? ''
