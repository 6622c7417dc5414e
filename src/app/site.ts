import { failureText } from '@/apis/config/failures'
import {
  getBrandDetailV2,
  getBuildingDataByIds,
  getLbsDetailAPI,
  getLbsListByProjectId,
  type BuildingDetail,
  type LbsDetail,
} from '@/apis/hiveView'
import { tevGetAutoPointsEntryVerify } from '@/apis/points'
import { getAuthList, getDefaultLbs, updateDefaultLbs as mayBeSaved } from '@/apis/profile'
import { stage } from '@/environment'
import { RoleFormat, type Format } from '@/environment/formats'
import { MBTR_MODEL, POINTS_MODEL_LBS, RUVO_MODEL_LBS, ZEO_MODEL_LBS } from '@/environment/projects'
import { $emit, EventBus } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { noCommonTrackFields, useAppStore } from '@/store/app'
import type { ApplicationConfiguration, CustomerIdentity, Lbs } from '@/store/records'
import { useThemeStore } from '@/store/theme'
import { loadRepairConstants } from './repairConstants'
import { addAppShortcuts, removeAllAppShortcuts } from './shortcuts'
import { trackingInit } from './tracking'

/*
 * The app always works in one site. Activating another takes several questions to the gateway, and the user may
 * choose again meanwhile: the site activated last wins, and nothing of an earlier one is committed after it.
 */

const DEFAULT_LBS_ID = 'DEFAULT_LBS_ID'
const DEFAULT_LBS = 'DEFAULT_LBS'
const ACCESS_FORM = 'ACCESS_FORM'

/** What stopped the activation, if anything, and whether a site is now current. */
export type Activation = [failure: unknown, ok: boolean]

let latest = 0
let running: { id: string; result: Promise<Activation> } | undefined

/** Activates the site that was chosen last, else the user's default one. Never rejects. */
export async function initLbs(): Promise<Activation> {
  let id = savedSite()
  if (!id) {
    try {
      id = (await getDefaultLbs()).data.lbsId
    } catch (failure) {
      return [failure, false]
    }
  }
  if (!id) return [undefined, false]
  if (running?.id !== id) {
    const result = activate(id)
    running = { id, result }
    void result.then(() => {
      if (running?.result === result) running = undefined
    })
  }
  return running.result
}

/** Sites of the points model are visited, never stayed in. */
function savedSite(): string | undefined {
  const id = storage.read<string>(DEFAULT_LBS_ID)
  return POINTS_MODEL_LBS[stage].some(({ lbsId }) => lbsId === id) ? undefined : id
}

async function activate(id: string): Promise<Activation> {
  const store = useAppStore()
  const number = (latest += 1)
  const isLatest = () => number === latest
  // An activation that was overtaken ends as the one that overtook it.
  const overtaken = () => running?.result ?? Promise.resolve<Activation>([undefined, true])
  const formerId = store.lbsId
  store.setLbsId(id)
  try {
    const details = await getLbsDetailAPI({ lbsId: id, needCity: 1 })
    const [detail] = details
    if (!isLatest()) return await overtaken()
    if (!detail) return [undefined, false]
    const { lbs, city } = detail
    const [brands, sites] = await Promise.all([
      getBrandDetailV2({ brandId: lbs.brand.id, needProtocolAndPrivacyPolicy: false }),
      getLbsListByProjectId({ projectId: lbs.projectId }),
    ])
    if (!isLatest()) return await overtaken()

    if (isFlagship(lbs)) void loadRepairConstants(lbs.code)
    store.lbsDefault = lbs
    store.lbsCity = { name: city.name }
    store.lbsName = lbs.name
    store.brandId = lbs.brand.id
    store.brandName = lbs.brand.name
    if (brands[0]) store.brandDefault = brands[0].brand
    setChangeLbs({ lbsList: sites.map((site) => site.lbs), projectId: lbs.projectId })
    store.setProjectFlag(lbs.projectId)
    setCurrentFormat(lbs)

    await mergeSwitches(id, details, isLatest)
    if (!isLatest()) return await overtaken()
    storage.write(DEFAULT_LBS_ID, id)
    saveSite(detail)
    trackingInit()
    return [undefined, true]
  } catch (failure) {
    if (!isLatest()) return overtaken()
    if (formerId) store.setLbsId(formerId)
    showToast({ title: failureText(failure) })
    return [failure, false]
  }
}

function isFlagship({ projectId }: Lbs): boolean {
  return MBTR_MODEL.some((id) => id === projectId)
}

/** Keeps the site for the next start, without its long list of buildings. */
export function saveSite({ buildings, ...site }: Partial<LbsDetail<unknown>>): void {
  storage.write(DEFAULT_LBS, site)
}

/** Loads what the site with this id, or the one whose details are at hand, offers. Never rejects. */
export async function getLbsDetailById(site: string | { data: LbsDetail[] }): Promise<unknown> {
  const number = (latest += 1)
  const [id, details] = typeof site === 'string' ? [site, []] : [site.data[0]?.lbs.id ?? '', site.data]
  try {
    return await mergeSwitches(id, details, () => number === latest)
  } catch (failure) {
    return failure
  }
}

async function mergeSwitches(id: string, known: LbsDetail[], isLatest: () => boolean): Promise<LbsDetail[]> {
  const store = useAppStore()
  store.setLbsId(id)
  store.applicationConfiguration = {}
  store.buildingApplicationConfigurations = []

  const details = known.length > 0 ? known : await getLbsDetailAPI({ lbsId: id, needCity: 1 })
  const site = details.find(({ lbs }) => lbs.id === id)
  const buildingIds = [...new Set(site?.buildings?.map((building) => building.id))]
  const [buildings, hasAutoPoints] =
    buildingIds.length > 0
      ? await Promise.all([getBuildingDataByIds({ buildingIds, onlyBuilding: '0' }), offersAutoPoints()])
      : [[], false]
  if (!isLatest()) return details

  if (site) {
    store.lbsCity = site.city
    store.lbsName = site.lbs.name
  }
  const configured = buildings.filter((building) => building.applicationConfiguration)
  store.applicationConfiguration = mergeConfigurations(configured, hasAutoPoints)
  if (store.applicationConfiguration.accessPermitSwitch) {
    const { isMBTR, isMUTA, isTALNE } = store
    storage.write(ACCESS_FORM, { isMBTR, isMUTA, isTALNE })
    addAppShortcuts()
  } else {
    storage.remove(ACCESS_FORM)
    removeAllAppShortcuts()
  }
  store.buildingApplicationConfigurations = configured.map((building) => building.applicationConfiguration)
  store.currentLbsbuildings = configured.map(({ building }) => building)
  $emit('LBS_CHANGE', id)
  return details
}

async function offersAutoPoints(): Promise<boolean> {
  try {
    return (await tevGetAutoPointsEntryVerify()).open ?? false
  } catch {
    return false
  }
}

/** A site offers what any of its buildings offers; of texts the first one counts. */
export function mergeConfigurations(
  buildings: Pick<BuildingDetail, 'applicationConfiguration'>[],
  hasAutoPoints: boolean,
): ApplicationConfiguration {
  const merged: Record<string, unknown> = {}
  for (const { applicationConfiguration } of buildings) {
    for (const [key, value] of Object.entries(applicationConfiguration)) {
      // Green points are earned by recycling, so a building without it has none to give.
      const isOffered = key !== 'enableGreenIntegral' || Boolean(applicationConfiguration.robotRecoverySwitch)
      if (key === 'accessForm' && value === 'MBTR') merged[key] = value
      else merged[key] ||= isOffered && value
    }
    merged.autoPointsSwitch = hasAutoPoints
  }
  return merged
}

export function setChangeLbs({ lbsList, projectId }: { lbsList: Lbs[]; projectId: string }): void {
  const store = useAppStore()
  const offered = lbsList.filter((lbs) => lbs.projectId === projectId && lbs.enable === 'ENABLE')
  store.showChangeLbs = offered.length > 1
  store.currentProjectLbsList = offered.map(({ id, brand, format }) => ({
    brandId: brand.id,
    lbsId: id,
    format,
  }))
}

export function setCurrentFormat(lbs: Lbs): void {
  useAppStore().currentFormat = RoleFormat[lbs.format as Format]
  useThemeStore().updateTheme(lbs)
}

// --- The user's choice --------------------------------------------------------------------------------------

/** A site that was picked while signed out outlasts the next sign-in. */
let followsSignIn = true
let saveAfterSignIn: (() => void) | undefined

/** Records a site that the user has just chosen. */
export async function updateDefaultLbs(lbsId: string): Promise<void> {
  $emit('onLbsHasBeenSelected')
  if (!(await mayBeSaved(lbsId))) {
    if (saveAfterSignIn) EventBus.off('LOGIN_COMPLETE', saveAfterSignIn)
    saveAfterSignIn = () => void mayBeSaved(lbsId)
    EventBus.once('LOGIN_COMPLETE', saveAfterSignIn)
    followsSignIn = false
  }
  storage.write(DEFAULT_LBS_ID, lbsId)
}

/** A sign-in names the site that the service knows the user by. */
export function changeLbsAfterLogin(lbsId: string): void {
  if (!lbsId || !followsSignIn || lbsId === storage.read(DEFAULT_LBS_ID)) return
  useAppStore().setLbsId(lbsId)
  storage.write(DEFAULT_LBS_ID, lbsId)
  void initLbs()
}

// --- Analytics fields ----------------------------------------------------------------------------------------

const POSITIONS: Record<string, string> = { 1: '一般员工', 2: '总监级', 3: '总经理级' }
const POSITIONS_OF_HR: Record<string, string> = { 1: 'HR', 2: '行政人员', 3: '其他人员' }

/** Computes the analytics fields that tell who the user is at the current site. */
export async function executeCommonFieldsTrackObj(known?: { data: CustomerIdentity[] }): Promise<void> {
  const store = useAppStore()
  if (!store.isLogin) {
    store.commonFieldsTrackObj = noCommonTrackFields()
    return
  }
  const identities = (known ?? (await getAuthList()))?.data
  if (!identities) return
  const siteId = storage.read<{ lbs?: Lbs }>(DEFAULT_LBS)?.lbs?.id
  const atSite = identities.filter(
    ({ lbsId, auditType, isExpired }) => lbsId === siteId && auditType === 'OFFICE' && !isExpired,
  )
  const isHrSite = [RUVO_MODEL_LBS, ZEO_MODEL_LBS].some((sites) => sites[stage].office === siteId)
  const labels = isHrSite ? POSITIONS_OF_HR : POSITIONS
  store.commonFieldsTrackObj = {
    buildingUnits: atSite.flatMap(({ buildingName }) => buildingName || []).join(','),
    companyNames: atSite.flatMap(({ companyName }) => companyName || []).join(','),
    projectName: atSite.find(({ projectName }) => projectName)?.projectName ?? '',
    position: atSite.map(({ position }) => labels[position] ?? '').join(','),
    isAuthMobile: 1,
    isAuthIdentity: atSite.length > 0 ? 1 : 0,
  }
}
