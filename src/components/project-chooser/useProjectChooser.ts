import { computed, reactive, ref } from 'vue'
import { getLbsCity, type City, type CityEntry } from '@/apis/hiveView'
import { getLbsCommon } from '@/apis/profile'
import { useLoad, type Load } from '@/app/page/useLoad'
import { locateUser } from '@/app/project/location'
import { commitProject } from '@/app/project/projectCommit'
import { lbsTrackObj, type TrackFactory } from '@/app/reports/tracking'
import { useNavigation } from '@/app/routing/navigation'
import { activateSite } from '@/app/site/currentSite'
import {
  byDistance,
  citiesByLetter,
  distanceLabel,
  distanceTo,
  filterCities,
  isOffered,
  listableCities,
  userPosition,
} from '@/app/site/siteList'
import { soon } from '@/app/soon'
import type { Format } from '@/environment/formats'
import { t } from '@/lang'
import { hideLoading, showLoading, showToast } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import type { Lbs } from '@/store/records'
import { TRACKED_FORMATS } from './trackedFormats'

const TABS: { formats: Format[]; trackedAs: string }[] = [
  { formats: ['OFFICE', 'APARTMENT', 'RESIDENCE'], trackedAs: '全部' },
  { formats: ['OFFICE'], trackedAs: '办公楼' },
  { formats: ['APARTMENT', 'RESIDENCE'], trackedAs: '公寓' },
]

interface Portfolio {
  entries: CityEntry[]
  /** The ids of the sites where the user is most often. */
  commonIds: string[]
}

export type ProjectChooser = ReturnType<typeof useProjectChooser>

/** The logic that the chooser page and the popup of the home tab share. */
export function useProjectChooser(kind: 'page' | 'popup') {
  const store = useAppStore()
  const { navigateTo } = useNavigation()

  // --- The list -------------------------------------------------------------------------------------------------

  const portfolio: Load<Portfolio> = useLoad(async () => {
    try {
      // If the ids take longer than `soon` waits, they aren't used: the list would move under the user's finger.
      let commonIds: string[] = []
      const [entries] = await Promise.all([
        getLbsCity({}),
        store.isLogin && soon(getLbsCommon(), (ids) => (commonIds = ids)),
      ])
      return entries.length === 0 && portfolio.data ? portfolio.data : { entries, commonIds }
    } catch (failure) {
      tracker.track('noAnswer')
      throw failure
    }
  })

  const tab = ref(0)
  const position = computed(userPosition)
  const cities = computed(() => listableCities(portfolio.data?.entries ?? []))

  const isCommon = ({ id }: Lbs) => portfolio.data?.commonIds.includes(id) ?? false
  const hasFormat = ({ format }: Lbs) => TABS[tab.value]!.formats.some((allowed) => allowed === format)
  const isInCity = ({ id }: City) => !store.locationCity.id || store.locationCity.id === id

  /** The sites of the chosen format and city. */
  const fitting = computed(() =>
    filterCities(cities.value, (site, city) => hasFormat(site) && isInCity(city)),
  )
  /** All these sites, the nearest first, once the user's position is known. */
  const nearby = computed(
    () =>
      position.value &&
      byDistance(
        fitting.value.flatMap(({ sites }) => sites),
        position.value,
        portfolio.data?.commonIds ?? [],
      ),
  )
  /** Without a position: first the user's common sites in all cities, then the others by city. */
  const common = computed(() =>
    filterCities(cities.value, (site) => hasFormat(site) && isCommon(site)).flatMap(({ sites }) => sites),
  )
  const others = computed(() => filterCities(fitting.value, (site) => !isCommon(site)))

  function selectTab(index: number): void {
    tab.value = index
    // The tracking events of this chooser and of the search contain this value.
    storage.write('is_filter', index === 0 ? 0 : 1)
  }

  // --- Tracking -------------------------------------------------------------------------------------------------

  let tracker: TrackFactory

  function open(): void {
    tracker = lbsTrackObj({ name: '', id: '' }).lbsTrackObject
    selectTab(tab.value)
    void portfolio.load()
  }

  function trackSite(site: Lbs, tag: string, rank: number): void {
    const group = cities.value.find(({ sites }) => sites.some(({ id }) => id === site.id))
    tracker.track('act', {
      lbs_name: site.name,
      lbs_id: site.id,
      district: group?.city.name ?? '',
      format: TRACKED_FORMATS[site.format],
      tag,
      rank,
      scene: 1,
      is_filter: storage.read('is_filter'),
      ...(kind === 'popup' && {
        filter_district: store.locationCity.name || '全部',
        filter_format: TABS[tab.value]!.trackedAs,
      }),
    })
  }

  // --- Actions -----------------------------------------------------------------------------------------------------

  function pick(site: Lbs, index: number): void {
    trackSite(site, isCommon(site) ? '常用' : '', index + 1)
    void commitProject(site, kind)
  }

  function search(): void {
    tracker.track(101, { is_filter: storage.read('is_filter') })
    void navigateTo('project/search-project', {
      filter_format: kind === 'popup' ? TABS[tab.value]!.trackedAs : undefined,
    })
  }

  let isLocating = false

  async function locate(): Promise<void> {
    if (isLocating) return
    isLocating = true
    showLoading(t('permission.location.loading'))
    const answer = await locateUser()
    isLocating = false
    hideLoading()
    if (typeof answer === 'string') {
      if (answer) showToast({ title: answer })
      tracker.track(103, { desc: answer })
      return
    }
    store.positionForMe = { lat: answer.latitude, lon: answer.longitude, cityCode: '' }
    if (position.value) return
    showToast({ title: t('pages.tabbar.general.chooseProject.locationError') })
    if (!store.lbsDefault.id) await visitDefaultSite()
  }

  /** A user without a position and without a project visits the service's default site. */
  async function visitDefaultSite(): Promise<void> {
    const sites = portfolio.data?.entries.flatMap(({ lbs }) => lbs) ?? []
    const site = sites.find((offer) => offer.defaultFlag && offer.enable === 'ENABLE' && isOffered(offer))
    if (site) await activateSite(site.id, 'borrowed')
  }

  return reactive({
    kind,
    portfolio,
    tab,
    position,
    nearby,
    common,
    others,
    hasNone: computed(() => fitting.value.length === 0),
    cityGroups: computed(() => citiesByLetter(portfolio.data?.entries ?? [])),
    isCommon,
    distanceOf: (site: Lbs) =>
      position.value
        ? distanceLabel(distanceTo(site, position.value))
        : t('pages.tabbar.general.chooseProject.toBePosition'),
    open,
    selectTab,
    pick,
    tapCurrent: () => trackSite(store.lbsDefault, '当前位置', 0),
    search,
    locate,
  })
}
