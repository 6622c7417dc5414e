import { onScopeDispose, ref, shallowRef } from 'vue'
import { getLbsCity, type CityEntry } from '@/apis/hiveView'
import { getLbsCommon } from '@/apis/profile'
import { byDistance, isOffered, userPosition } from '@/app/siteList'
import { getCurrentLang, t } from '@/lang'
import { hideLoading, showLoading } from '@/platform/messages'
import { useAppStore } from '@/store/app'
import type { Lbs } from '@/store/records'

export interface Found {
  /** The cities with a matching site, as the service sent them. */
  cities: CityEntry[]
  /** Those of the sites that can be entered, in the order to show them. */
  sites: Lbs[]
  commonIds: string[]
}

const NOTHING: Found = { cities: [], sites: [], commonIds: [] }

/** Finds sites by name. Only the latest search counts; a late answer is dropped. */
export function useSiteSearch() {
  const store = useAppStore()
  const found = shallowRef(NOTHING)
  const isSearching = ref(false)
  let latest = 0

  function end(): void {
    if (isSearching.value) hideLoading()
    isSearching.value = false
  }

  /** Answers what was found, or nothing when another search has begun since. Rejects when the search failed. */
  async function search(text: string): Promise<Found | undefined> {
    const number = (latest += 1)
    if (!text) {
      end()
      return (found.value = NOTHING)
    }
    isSearching.value = true
    showLoading(t('apis.request.loading'))
    try {
      const answer = await find(text)
      if (number !== latest) return undefined
      return (found.value = answer)
    } catch (failure) {
      if (number === latest) throw failure
      return undefined
    } finally {
      if (number === latest) end()
    }
  }

  async function find(text: string): Promise<Found> {
    const { data } = await getLbsCity(
      getCurrentLang() === 'zh' ? { lbsName: text } : { lbsEnglishName: text },
    )
    const cities = data?.filter(({ lbs }) => lbs) ?? []
    const commonIds = (cities.length > 0 && store.isLogin && (await getLbsCommon())) || []
    const sites = cities
      .flatMap(({ lbs = [] }) => lbs)
      .filter((site) => isOffered(site) && site.format !== 'RETAIL' && site.enable === 'ENABLE')
    const position = userPosition()
    return { cities, sites: position ? byDistance(sites, position, commonIds) : sites, commonIds }
  }

  onScopeDispose(() => {
    latest = -1
    end()
  })
  return { found, isSearching, search }
}

/** As the search writes it: "1000m", "1km", "1.5km". */
export function searchDistanceLabel(metres: number): string {
  return metres > 1000 ? `${Math.round(metres / 100) / 10}km` : `${Math.round(metres)}m`
}
