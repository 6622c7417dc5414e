import { tempVisitorDetail } from '@/apis/accessControl'
import { getBuildingById, getTenantsByBuildingId, type BuildingDetail } from '@/apis/hiveView'
import { activateSite, stayOfVisit } from '@/app/site'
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

/**
 * Released, the app goes by the link of the building. The home's own link names none, which is enough where there is
 * only one. Other stages have a building for trying it out.
 */
export function buildingToEnter(linked = ''): string {
  const { temporaryVisitorSite, currentLbsBuildings } = useAppStore()
  if (stage !== 'prod') return temporaryVisitorSite
  const inUse = currentLbsBuildings.filter(({ status = 'ENABLE' }) => status === 'ENABLE')
  return linked || (inUse.length === 1 ? inUse[0]!.id : '')
}

export async function openReception(buildingId: string): Promise<Reception | Closure> {
  if (!buildingId) return 'noVisitorConfig'
  const [{ building, visitorConfig: config }, tenants] = await Promise.all([
    enterBuilding(buildingId),
    getTenantsByBuildingId({ buildingIds: [buildingId] }),
  ])
  const open = tenants.filter(({ tenant }) => tenant.status === 'ENABLE' && tenant.temporaryVisitorSwitch)

  if (!useAppStore().applicationConfiguration.temporaryVisitorSwitch) return 'buildingSwitchClose'
  if (config?.weChatChannelStatus === 'CLOSE') return 'wechatClose'
  if (!open[0]) return 'noTenant'
  if (!config) return 'noVisitorConfig'
  const companies = open
    .filter(({ rooms }) => rooms.length > 0)
    .map((company) => ({ ...company, floors: visitedFloors(company, buildingId) }))
  return { building, projectName: open[0].project.name, config, companies }
}

/** The app goes along to its site, whose switches hold here. */
async function enterBuilding(id: string): Promise<BuildingDetail> {
  const found = await getBuildingById({ id })
  const { lbsId } = found.building
  const { lbsDefault, currentLbsBuildings } = useAppStore()
  const isThere = lbsId === lbsDefault.id && currentLbsBuildings.length > 0
  const [failure] = lbsId && !isThere ? await activateSite(lbsId, stayOfVisit(lbsId)) : []
  if (failure) throw failure
  return found
}

/** The floors of a company's rooms in the building, in the order of the rooms; those without a name are left out. */
export function visitedFloors({ rooms, floors }: TenantDetail, buildingId: string): TenantDetail['floors'] {
  return deduplicate(rooms, 'floorId').flatMap(({ floorId }) =>
    floors.filter(({ id, name, buildingId: of }) => id === floorId && of === buildingId && name),
  )
}

/** The visit that was registered on this phone before, as long as it can still lead somewhere. */
export async function findEarlierVisit(buildingId: string): Promise<string | undefined> {
  const visit = await tempVisitorDetail({ buildingId, visitorDeviceId: getDeviceId() })
  if (visit?.buildingId !== buildingId) return undefined
  const { approvalStatus, remainingUse } = visit
  const isGood = approvalStatus === 'WAITING' || (approvalStatus === 'PASS' && remainingUse !== 0)
  return isGood ? visit.id : undefined
}
