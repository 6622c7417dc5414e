import { tempVisitorDetail } from '@/apis/accessControl'
import { takeFailureText } from '@/apis/config/failures'
import { getBuildingById, getTenantsByBuildingId, type BuildingDetail } from '@/apis/hiveView'
import { activateSite, siteReady, stayOfVisit } from '@/app/site/currentSite'
import { userAt } from '@/app/site/pageSites'
import { savedSiteId } from '@/app/site/savedSite'
import { stage } from '@/environment'
import type { Page } from '@/platform/pages'
import { getDeviceId } from '@/platform/system'
import { useAppStore } from '@/store/app'
import type { Building, TenantDetail } from '@/store/records'
import { deduplicate } from '@/utils/lists'

type VisitorConfig = NonNullable<BuildingDetail['visitorConfig']>

/** A building that accepts visitors without an invitation. */
export interface Reception {
  building: Building
  projectName: string
  /** What visitors have to enter. */
  config: VisitorConfig
  /** The companies with the floors on which they receive visitors. */
  companies: TenantDetail[]
}

/** Why a building accepts no visitors: the key of the text for the user. */
export type Closure = 'buildingSwitchClose' | 'wechatClose' | 'noTenant' | 'noVisitorConfig'

/** A registered visit, which has a pass. */
export interface RegisteredVisit {
  id: string
  buildingId: string
}

/**
 * Returns the building that the link names. The home's own link names none, so the only building of the site is used.
 * Stages for testing have a fixed one.
 */
export async function buildingToEnter(linked = ''): Promise<string> {
  const store = useAppStore()
  if (stage !== 'prod') return store.temporaryVisitorSite
  if (linked || !(await siteReady())) return linked
  const inUse = store.currentLbsBuildings.filter(({ status = 'ENABLE' }) => status === 'ENABLE')
  return inUse.length === 1 ? inUse[0]!.id : ''
}

export async function openReception(
  page: Page,
  buildingId: string,
): Promise<Reception | RegisteredVisit | Closure> {
  if (!buildingId) return 'noVisitorConfig'
  const tenants = getTenantsByBuildingId({ buildingIds: [buildingId] })
  // The page shows the failure. It doesn't matter if there is a visit already.
  tenants.catch(takeFailureText)
  const [{ building, visitorConfig: config }, earlier] = await Promise.all([
    enterBuilding(page, buildingId),
    // If this fails, the visitor registers again. The request itself shows its failure.
    findEarlierVisit(buildingId).catch(() => undefined),
  ])
  await userAt(page)
  if (!useAppStore().applicationConfiguration.temporaryVisitorSwitch) return 'buildingSwitchClose'
  if (config?.weChatChannelStatus === 'CLOSE') return 'wechatClose'
  if (earlier) return earlier

  const open = (await tenants).filter(
    ({ tenant }) => tenant.status === 'ENABLE' && tenant.temporaryVisitorSwitch,
  )
  if (!open[0]) return 'noTenant'
  if (!config) return 'noVisitorConfig'
  const companies = open
    .filter(({ rooms }) => rooms.length > 0)
    .map((company) => ({ ...company, floors: visitedFloors(company, buildingId) }))
  return { building, projectName: open[0].project.name, config, companies }
}

/**
 * Opens the building's site, because its settings apply. If the building has no site, the settings of the current one
 * apply.
 */
async function enterBuilding(page: Page, id: string): Promise<BuildingDetail> {
  const found = await getBuildingById({ id })
  const { lbsId } = found.building
  if (!lbsId) await siteReady()
  else if (!isOpenAt(lbsId)) {
    const [failure] = await activateSite(lbsId, stayOfVisit(lbsId), page)
    if (failure) throw failure
  }
  return found
}

/** Returns true if this site is open and accepts visitors. A stored "no" may be outdated, so it is checked again. */
function isOpenAt(lbsId: string): boolean {
  const { lbsDefault, currentLbsBuildings, applicationConfiguration } = useAppStore()
  const isHere = lbsId === lbsDefault.id && savedSiteId() !== undefined
  return isHere && currentLbsBuildings.length > 0 && Boolean(applicationConfiguration.temporaryVisitorSwitch)
}

/**
 * Returns the floors of a company's rooms in the building, in the order of the rooms. Floors without a name are left
 * out.
 */
export function visitedFloors({ rooms, floors }: TenantDetail, buildingId: string): TenantDetail['floors'] {
  return deduplicate(rooms, 'floorId').flatMap(({ floorId }) =>
    floors.filter(({ id, name, buildingId: of }) => id === floorId && of === buildingId && name),
  )
}

/** Returns the visit that was registered on this phone before, if it is still valid. */
export async function findEarlierVisit(buildingId: string): Promise<RegisteredVisit | undefined> {
  const visit = await tempVisitorDetail({ buildingId, visitorDeviceId: getDeviceId() })
  if (visit?.buildingId !== buildingId) return undefined
  const { approvalStatus, remainingUse } = visit
  const isGood = approvalStatus === 'WAITING' || (approvalStatus === 'PASS' && remainingUse !== 0)
  return isGood ? { id: visit.id, buildingId } : undefined
}
