import { computed, nextTick, ref, shallowRef, watch } from 'vue'
import { getPassagesListMBTR, switchAccessCode, type AccessCodeSwitch } from '@/apis/accessControl'
import { getBuilding } from '@/apis/hiveView'
import { getAuthList } from '@/apis/profile'
import { passTracker } from '@/app/gate/passTracker'
import type { Attempt } from '@/app/gate/useAttempts'
import { useNavigation } from '@/app/routing/navigation'
import { activateSite, siteReady, siteSettled } from '@/app/site/currentSite'
import { savedSiteId } from '@/app/site/savedSite'
import { soon } from '@/app/soon'
import { isVerified } from '@/app/user/identities'
import { onEvent } from '@/platform/events'
import { onPageHide, onPageShow, pageStack, usePage } from '@/platform/pages'
import { useAppStore } from '@/store/app'
import type { Building, CustomerIdentity, Passage, PassFloor } from '@/store/records'
import { buildingsInUse, floorsAboveGround, middleFloor, siteAfter } from './floors'
import { beginVisit, trackPlaces } from './passVisit'
import { usePassCode } from './usePassCode'

/** Reports are always in Chinese. */
const NO_PASS = { 1: '暂无身份认证信息，请认证后再试', 2: '通行码暂不可用，请联系贵司管理员咨询更多' }

/** Whether the user has a pass at the current site, which floors they can choose, and the code itself. */
export function usePass() {
  const page = usePage()
  const store = useAppStore()
  const { navigateTo, switchTab } = useNavigation()

  /** At some sites, the lifts read the code and take the user to one floor. */
  const isByFloor = computed(() => store.applicationConfiguration.accessForm === 'MBTR')
  const settings = shallowRef<AccessCodeSwitch>()
  const hasNoPass = ref(false)
  /** The reason why the user last had no pass. */
  const scene = ref<AccessCodeSwitch['scene']>()
  /** The user's verified identities at the site. */
  const identities = shallowRef<CustomerIdentity[]>([])

  const floors = shallowRef<(PassFloor | Passage)[]>([])
  const floor = shallowRef<PassFloor>()
  /** With super access: all buildings, and the one whose floors are listed. */
  const buildings = shallowRef<Building[]>([])
  const building = shallowRef<Building>()
  const hasNoFloors = ref(false)
  let floorsOf = new Map<string, PassFloor[]>()

  const { attempt, isIdle, renew, drop, renewIfOld, ...code } = usePassCode({
    floor,
    entrances: () => (isByFloor.value ? [] : inProject().map(({ buildingNumber }) => buildingNumber)),
    async hasPass({ isLatest }) {
      const { id: lbsId, projectId } = store.lbsDefault
      const decision = await switchAccessCode({ lbsId, projectId })
      return isLatest() && takeDecision(decision)
    },
  })

  function inProject(): CustomerIdentity[] {
    return identities.value.filter(({ projectId }) => projectId === store.lbsDefault.projectId)
  }

  // The data on the page belongs to one user at one site. At a cold start, the site may turn out to have other codes.
  watch([() => `${store.lbsDefault.id} ${isByFloor.value}`, () => store.isLogin], ([site], [formerSite]) => {
    drop()
    settings.value = undefined
    hasNoPass.value = false
    identities.value = []
    store.passageListAll = []
    floors.value = []
    floor.value = undefined
    buildings.value = []
    hasNoFloors.value = false
    // If the session ends during a request, its response already tells the user.
    if (page.isShown && (site !== formerSite || isIdle())) void attempt(open)
  })

  // The first requests are sent before the page is drawn.
  void attempt(open)

  let wasLeft = false
  /** True after the user has closed the sign-in page without signing in. */
  let hasDeclined = false
  onPageHide(() => {
    wasLeft = true
    hasDeclined = false
  })
  onEvent('LOGIN_COMPLETE', async (hasSignedIn) => {
    hasDeclined = !hasSignedIn
    // The user may have switched to another tab, which also hides this page.
    await nextTick()
    hasDeclined &&= pageStack().includes(page)
  })

  /** Returns true once after each change of a default floor. */
  function takeNewDefault(): boolean {
    const hasNewDefault = store.mbtrDefaultPassageChange && isByFloor.value
    store.mbtrDefaultPassageChange = false
    return hasNewDefault
  }

  // The user has come here before the service has stored their default floor, or verified their identity.
  onEvent('SENT_ELSEWHERE', () => {
    if (page.isShown && store.isLogin && (takeNewDefault() || hasNoPass.value)) void attempt(open)
  })

  onPageShow(async () => {
    if (!wasLeft) return
    wasLeft = false
    const hasNewDefault = takeNewDefault()
    // Doesn't open the sign-in again. Another link to the pass code does.
    if (!store.isLogin && hasDeclined) await switchTab('home')
    else await attempt(hasNewDefault ? reloadPassages : open)
  })

  async function open(now: Attempt): Promise<void> {
    if (!store.isLogin) return void navigateTo('smsLogin')
    // At a cold start, the stored part of the site is enough for a code.
    await siteSettled()
    const hasSite = store.lbsDefault.id === savedSiteId() || (await siteReady())
    if (!now.isLatest()) return
    hasNoPass.value = !hasSite
    if (!hasSite) return
    const { lbsDefault, passFromShortcut } = store
    const { id: lbsId, projectId } = lbsDefault
    store.passFromShortcut = false
    if (!now.isQuiet) beginVisit({ isByFloor: isByFloor.value, isFromShortcut: passFromShortcut })

    const passages = isByFloor.value ? getPassagesListMBTR(lbsId) : undefined
    // With super access, these aren't used, so a failure doesn't matter.
    passages?.catch(() => undefined)
    const [decision] = await Promise.all([
      switchAccessCode({ lbsId, projectId }),
      // The code opens the gates without them.
      soon(getAuthList(), (known) => {
        if (store.lbsDefault.id !== lbsId) return
        identities.value = known.filter((identity) => isVerified(identity) && identity.lbsId === lbsId)
      }),
    ])
    if (!now.isLatest()) return
    if (!takeDecision(decision)) return
    if (!passages) {
      const names = inProject().map(({ buildingName }) => buildingName)
      trackPlaces(names, 0)
      floor.value = undefined
      await renew(now.isQuiet)
    } else if (settings.value?.superAccess) await showBuildings(now)
    else await showPassages(passages, now)
  }

  /** Returns whether the user has a pass. If not, the page shows the reason in place of the code. */
  function takeDecision(decision?: AccessCodeSwitch | null): boolean {
    // An empty response means no.
    settings.value = decision ?? {}
    const { available, superAccess, scene: reason } = settings.value
    hasNoPass.value = !available && !(isByFloor.value && superAccess)
    if (hasNoPass.value) {
      drop()
      scene.value = reason ?? scene.value
      passTracker.track('noAnswer', { fail_reason: reason && NO_PASS[reason] })
    }
    return !hasNoPass.value
  }

  // --- Floors ------------------------------------------------------------------------------------------------------

  async function reloadPassages(now: Attempt): Promise<void> {
    await showPassages(getPassagesListMBTR(store.lbsDefault.id), now)
  }

  async function showPassages(asked: ReturnType<typeof getPassagesListMBTR>, now: Attempt): Promise<void> {
    const passages = await asked
    if (!now.isLatest()) return
    const defaults = passages.filter(({ isDefault }) => isDefault)
    store.passageListAll = passages
    floors.value = passages
    floor.value = defaults[0] ?? passages[0]
    hasNoPass.value = passages.length === 0
    if (hasNoPass.value) return
    trackPlaces(
      passages.map(({ buildingName, floorName }) => `${buildingName}-${floorName}`),
      defaults.length,
    )
    await renew(now.isQuiet)
  }

  async function showBuildings(now: Attempt): Promise<void> {
    await siteReady()
    if (!now.isLatest()) return
    floorsOf = new Map()
    buildings.value = buildingsInUse(store.currentLbsBuildings)
    hasNoFloors.value = buildings.value.length === 0
    if (buildings.value[0]) await showBuilding(buildings.value[0], now)
  }

  /** Lists the floors of a building and selects the middle one. Without floors, the selected floor and the code stay. */
  async function showBuilding(chosen: Building, now: Attempt): Promise<void> {
    const known = floorsOf.get(chosen.id)
    const listed = known ?? floorsAboveGround(chosen, (await getBuilding({ buildingId: chosen.id })).floors)
    if (!now.isLatest()) return
    if (listed.length > 0) floorsOf.set(chosen.id, listed)
    building.value = chosen
    floors.value = listed
    hasNoFloors.value = listed.length === 0
    const middle = middleFloor(listed)
    if (!middle) return
    floor.value = middle
    await renew(now.isQuiet)
  }

  function chooseFloor(chosen: PassFloor): void {
    floor.value = chosen
    void renew()
  }

  /** Called when the user asks for a new code. */
  async function refresh(): Promise<void> {
    passTracker.track(101)
    const mayAsk = settings.value && (floor.value || !isByFloor.value)
    await (mayAsk ? renewIfOld() : attempt(open))
  }

  // --- The next site -----------------------------------------------------------------------------------------------

  const nextSite = computed(() => settings.value && siteAfter(store.lbsDefault.id, settings.value))

  /** The home and the account tab follow. */
  async function changeSite(): Promise<void> {
    await activateSite(nextSite.value!, 'kept', page)
  }

  return {
    ...code,
    isByFloor,
    /** It is known whether the user has a pass. */
    isDecided: computed(() => settings.value !== undefined),
    hasNoPass,
    scene,
    identities,
    floors,
    floor,
    buildings,
    building,
    hasNoFloors,
    hasSuperAccess: computed(() => settings.value?.superAccess ?? false),
    nextSite,
    refresh,
    chooseFloor,
    chooseBuilding: (chosen: Building) => attempt((now) => showBuilding(chosen, now)),
    changeSite: () => attempt(changeSite),
  }
}
