import { tempVisitorDetail } from '@/apis/accessControl'
import { takeFailureText } from '@/apis/config/failures'
import { getBuildingById, getTenantsByBuildingId, type BuildingDetail } from '@/apis/hiveView'
import { activateSite, savedSiteId, siteReady, stayOfVisit } from '@/app/site'
import { stage } from '@/environment'
import { getDeviceId } from '@/platform/system'
import { useAppStore } from '@/store/app'
import type { Building, TenantDetail } from '@/store/records'
import { deduplicate } from '@/utils/lists'

type VisitorConfig = NonNullable<BuildingDetail['visitorConfig']>

/** A building that takes visitors without an invitation. */
export interface Reception {
  building: Building
  projectName: string
  /** What it asks for. */
  config: VisitorConfig
  /** Each with the floors on which it has visitors. */
  companies: TenantDetail[]
}

/** Why a building takes nobody, by the name of the text that says so. */
export type Closure = 'buildingSwitchClose' | 'wechatClose' | 'noTenant' | 'noVisitorConfig'

/** A visit that leads on to its pass. */
export interface RegisteredVisit {
  id: string
  buildingId: string
}

/**
 * Released, the app goes by the link of the building. The home's own link names none, which is enough where there is
 * only one. Other stages have a building for trying it out.
 */
export async function buildingToEnter(linked = ''): Promise<string> {
  const store = useAppStore()
  if (stage !== 'prod') return store.temporaryVisitorSite
  if (linked || !(await siteReady())) return linked
  const inUse = store.currentLbsBuildings.filter(({ status = 'ENABLE' }) => status === 'ENABLE')
  return inUse.length === 1 ? inUse[0]!.id : ''
}

export async function openReception(buildingId: string): Promise<Reception | RegisteredVisit | Closure> {
  if (!buildingId) return 'noVisitorConfig'
  const tenants = getTenantsByBuildingId({ buildingIds: [buildingId] })
  // The page tells that they can't be had. Who has a visit already doesn't need them.
  tenants.catch(takeFailureText)
  const [{ building, visitorConfig: config }, earlier] = await Promise.all([
    enterBuilding(buildingId),
    // Without an answer, which the call tells of itself, the visitor registers anew.
    findEarlierVisit(buildingId).catch(() => undefined),
  ])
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

/** The app goes along to its site, whose switches hold here. Without one, those of the current site do. */
async function enterBuilding(id: string): Promise<BuildingDetail> {
  const found = await getBuildingById({ id })
  const { lbsId } = found.building
  if (!lbsId) await siteReady()
  else if (!isOpenAt(lbsId)) {
    const [failure] = await activateSite(lbsId, stayOfVisit(lbsId))
    if (failure) throw failure
  }
  return found
}

/** The app is there already, and knows that visitors may come. A no may be old, and is asked anew. */
function isOpenAt(lbsId: string): boolean {
  const { lbsDefault, currentLbsBuildings, applicationConfiguration } = useAppStore()
  const isThere = lbsId === lbsDefault.id && savedSiteId() !== undefined
  return isThere && currentLbsBuildings.length > 0 && Boolean(applicationConfiguration.temporaryVisitorSwitch)
}

/** The floors of a company's rooms in the building, in the order of the rooms; those without a name are left out. */
export function visitedFloors({ rooms, floors }: TenantDetail, buildingId: string): TenantDetail['floors'] {
  return deduplicate(rooms, 'floorId').flatMap(({ floorId }) =>
    floors.filter(({ id, name, buildingId: of }) => id === floorId && of === buildingId && name),
  )
}

/** The visit that was registered on this phone before, as long as it can still lead somewhere. */
export async function findEarlierVisit(buildingId: string): Promise<RegisteredVisit | undefined> {
  const visit = await tempVisitorDetail({ buildingId, visitorDeviceId: getDeviceId() })
  if (visit?.buildingId !== buildingId) return undefined
  const { approvalStatus, remainingUse } = visit
  const isGood = approvalStatus === 'WAITING' || (approvalStatus === 'PASS' && remainingUse !== 0)
  return isGood ? { id: visit.id, buildingId } : undefined
}
