import type { Scopes } from '@/apis/customizedProcess'
import { getRoomDelByRoomId, getTenantsByContractStatus } from '@/apis/hiveView'
import { getAuthList } from '@/apis/profile'
import { isVerified } from '@/app/user/identities'
import { useAppStore } from '@/store/app'
import type { Building, CustomerIdentity, Floor, Project, Room, TenantDetail } from '@/store/records'

export interface TenantRoom extends Room {
  buildingId: string
}

export const fullNameOf = ({ buildingName, roomNo }: TenantRoom) => `${buildingName}-${roomNo}`

export interface TenantFloor extends Floor {
  rooms: TenantRoom[]
}

/** A company for which the user can apply, with its rooms. */
export interface Tenant {
  tenantId: string
  tenantName: string
  /** The user's name at the tenant; empty if it is unknown. */
  userName: string
  project: Project
  floors: TenantFloor[]
}

/** Returns tenants with their floors and rooms in a building, or in the building of a room. */
export async function getTenantsList({
  tenantIds,
  buildingId,
  roomId,
}: {
  tenantIds: string[]
  buildingId?: string
  roomId?: string
}): Promise<Tenant[]> {
  const [tenants, building = buildingId] = await Promise.all([
    getTenantsByContractStatus(tenantIds, 'ALL'),
    roomId ? buildingOf(roomId) : undefined,
  ])
  return tenants
    .filter(({ buildings }) => !building || buildings.some(({ id }) => id === building))
    .map((tenant) => withRooms(tenant, building))
}

export interface Workplaces {
  projectId: string
  /** One identity for each company that the user works for at the current site. */
  identities: CustomerIdentity[]
  buildings: Building[]
}

export async function getWorkplaces(): Promise<Workplaces> {
  const { id: lbsId, projectId } = useAppStore().lbsDefault
  const identities = (await getAuthList()).filter(
    (identity) => isVerified(identity) && identity.lbsId === lbsId,
  )
  const tenants = await getTenantsByContractStatus(
    identities.map(({ companyNumber }) => companyNumber),
    'ALL',
  )
  /** Residents of a flat that a company rents have no rights in the company's offices. */
  const hasRights = (tenantId: string, buildingId: string) =>
    identities.some(
      ({ companyNumber, auditType, buildingNumber }) =>
        companyNumber === tenantId &&
        (!['APARTMENT', 'RESIDENCE'].includes(auditType) || buildingNumber === buildingId),
    )
  const buildings = tenants.flatMap((entry) =>
    entry.buildings.filter(({ id }) => hasRights(entry.tenant.id, id)),
  )
  /** Buildings where the user works come first, because the first building is preselected. */
  const isWorkplace = ({ id }: Building) => identities.some(({ buildingNumber }) => buildingNumber === id)
  return {
    projectId,
    identities,
    buildings: [...new Map(buildings.map((known) => [known.id, known])).values()].sort(
      (one, other) => Number(isWorkplace(other)) - Number(isWorkplace(one)),
    ),
  }
}

async function buildingOf(roomId: string): Promise<string> {
  const [detail] = await getRoomDelByRoomId({ ids: roomId })
  if (!detail) throw new Error()
  return detail.building.id
}

function withRooms({ tenant, project, buildings, floors, rooms }: TenantDetail, building?: string): Tenant {
  const nameOf = (id: string) => buildings.find((known) => known.id === id)?.name ?? ''
  const roomsOn = ({ id, buildingId }: Floor) =>
    [...new Map(rooms.filter(({ floorId }) => floorId === id).map((room) => [room.id, room])).values()].map(
      (room) => ({ ...room, buildingId, buildingName: nameOf(buildingId) }),
    )
  return {
    tenantId: tenant.id,
    tenantName: tenant.brandName,
    userName: '',
    project,
    floors: floors
      .filter(({ buildingId }) => !building || buildingId === building)
      .map((floor) => ({ ...floor, rooms: roomsOn(floor) })),
  }
}

/** Returns the ids of an application's rooms, in whatever form they were sent. */
export function roomIdsOf(scopes?: Scopes): string[] {
  if (!scopes) return []
  return [scopes].flat().map((scope) => String(typeof scope === 'object' ? scope.id : scope))
}
