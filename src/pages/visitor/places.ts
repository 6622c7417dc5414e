import { switchVisitor, type VisitorSwitch } from '@/apis/accessControl'
import { takeFailureText } from '@/apis/config/failures'
import { getLbsDetail, getRoomDetail, getTenant } from '@/apis/hiveView'
import { getAuthList } from '@/apis/profile'
import { isVerified } from '@/app/user/identities'
import { RoleFormat } from '@/environment/formats'
import { t } from '@/lang'
import { useAppStore } from '@/store/app'
import type { CustomerIdentity, PassFloor, Project, TenantDetail } from '@/store/records'
import { deduplicate } from '@/utils/lists'

/** A place where the user can receive visitors: the company that they work for, or a home. */
export interface VisitPlace {
  /** The id of the company, or of the room of a home. */
  id: string
  name: string
  identity: CustomerIdentity
}

export async function loadPlaces(): Promise<VisitPlace[]> {
  const { lbsId, currentFormat } = useAppStore()
  const requests = [getAuthList(), getLbsDetail({ id: lbsId }), switchVisitor({ lbsId })] as const
  // The page shows one failure for all requests.
  for (const request of requests) request.catch(takeFailureText)
  const [identities, sites, allowed] = await Promise.all(requests)
  const buildingIds = sites.flatMap(({ buildings }) => buildings.map(({ id }) => id))
  return placesFor(identities, buildingIds, allowed ?? {}, currentFormat === RoleFormat.OFFICE)
}

/**
 * Returns the places in a site's buildings to which the user may invite visitors, each once: an owner who is also the
 * tenant has two identities for one home.
 */
export function placesFor(
  identities: readonly CustomerIdentity[],
  buildingIds: readonly string[],
  { tenantIds = [], roomIds = [] }: VisitorSwitch,
  isOffice: boolean,
): VisitPlace[] {
  const places = identities
    .filter((identity) => isVerified(identity) && buildingIds.includes(identity.buildingNumber))
    .map((identity) => {
      const { auditType, companyNumber, companyName, roomNumber, userName, buildingName } = identity
      const worksHere = isOffice && auditType === 'OFFICE'
      return {
        id: worksHere ? companyNumber : roomNumber,
        name: worksHere ? companyName : isOffice ? userName : buildingName,
        identity,
      }
    })
    .filter(({ id }) => (isOffice ? tenantIds : roomIds).includes(id))
  return deduplicate(places, 'id')
}

/** The data of a place that an invitation contains. */
export interface VisitUnit {
  tenantId: string
  /** The name of the company, or the number of the room. */
  tenantName: string
  project: Project
  /** At least one. */
  floors: PassFloor[]
}

export async function loadUnit({ id, identity }: VisitPlace): Promise<VisitUnit> {
  if (identity.auditType !== 'OFFICE') {
    const { room, floor, building, project, tenant } = await getRoomDetail({ roomId: id })
    const floors = [
      { floorId: floor.id, floorName: floor.name, buildingId: building.id, buildingName: building.name },
    ]
    return { tenantId: tenant?.id ?? '', tenantName: room.roomNo, project, floors }
  }
  const company = await getTenant({ id, contractStatus: 'ALL' })
  const floors = floorsOf(company)
  if (floors.length === 0) throw new Error(t('pages.access.accessAdd.noTenantFloors'))
  const { tenant, project } = company
  return { tenantId: tenant.id, tenantName: tenant.simpleName || tenant.brandName, project, floors }
}

/** Returns a company's own floors, each once, without its parking spaces. */
export function floorsOf({ tenant, buildings, floors }: TenantDetail): PassFloor[] {
  return deduplicate(floors, 'id').flatMap(({ id, name, buildingId }) => {
    const building = buildings.find((known) => known.id === buildingId && known.formats !== 'PARKING')
    return building && tenant.floorIdSet.includes(id)
      ? [{ floorId: id, floorName: name, buildingId, buildingName: building.name }]
      : []
  })
}
