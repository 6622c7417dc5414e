import type { BuildingWithFloors, LbsDetail } from '@/apis/hiveView'
import type { TenantDetail } from '@/store/records'

/** An entry of a picker. */
export interface Named {
  id: string
  name: string
}

/** An entry in the first wheel of a picker with two wheels. The second wheel shows its items. */
export interface Group extends Named {
  items: readonly Named[]
}

/** Projects with numeric ids come first, in ascending order. The others keep their order. */
const rankOf = ({ id }: Named) => (/^(0|[1-9]\d*)$/.test(id) ? Number(id) : Infinity)

/** Returns each project once, with the buildings of all its sites. Projects without buildings are left out. */
export function projectsIn(sites: readonly Pick<LbsDetail, 'project' | 'buildings'>[]): Group[] {
  const projects = new Map<string, Named & { items: Named[] }>()
  for (const { project, buildings } of sites) {
    if (!project.id) continue
    const known = projects.get(project.id) ?? { id: project.id, name: project.name, items: [] }
    known.items.push(...buildings.map(({ id, name }) => ({ id, name })))
    projects.set(project.id, known)
  }
  return [...projects.values()]
    .filter(({ items }) => items.length > 0)
    .sort((one, other) => (rankOf(one) === rankOf(other) ? 0 : rankOf(one) - rankOf(other)))
}

/** Returns the floors with rooms in use, without public floors. */
export function floorsOf({ floors }: Pick<BuildingWithFloors, 'floors'>): Group[] {
  return floors
    .filter(({ floor, publicFloor }) => publicFloor === undefined || floor.publicFloor !== 1)
    .map(({ floor, rooms }) => ({
      id: floor.id,
      name: floor.name,
      items: rooms
        .filter(({ roomNo, enable }) => roomNo && enable === 'ENABLE')
        .map(({ id, roomNo }) => ({ id, name: roomNo })),
    }))
    .filter(({ items }) => items.length > 0)
}

/** Returns the id of the tenant who rents or owns the room, if there is one. */
export function tenantOfRoom(tenants: readonly TenantDetail[], roomId: string): string | undefined {
  return tenants.findLast(({ tenant }) => tenant.roomIdSet.includes(roomId))?.tenant.id
}

/** Reduces the tenants' rooms to those in the building, and adds their floors, which the service leaves out. */
export function inBuilding(
  tenants: readonly TenantDetail[],
  { floors }: Pick<BuildingWithFloors, 'floors'>,
): TenantDetail[] {
  const floorOf = new Map(floors.flatMap(({ floor, rooms }) => rooms.map(({ id }) => [id, floor] as const)))
  return tenants.map(({ tenant, ...detail }) => {
    const here = tenant.roomIdSet.filter((id) => floorOf.has(id))
    return {
      ...detail,
      // Some buildings come without a list of rooms. Then the tenant keeps all rooms.
      tenant: { ...tenant, roomIdSet: here.length > 0 ? here : tenant.roomIdSet },
      floors: [...new Set(here.map((id) => floorOf.get(id)!))],
    }
  })
}
