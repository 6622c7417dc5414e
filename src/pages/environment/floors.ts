import { floorNumber } from '@/app/gate/floorLabel'
import type { TenantDetail } from '@/store/records'
import { deduplicate } from '@/utils/lists'

export interface FloorOption {
  floorName: string
  projectId: string
  buildingId: string
  floorId: string
}

/** Returns the office floors of the user's companies in a project. */
export function officeFloors(tenants: readonly TenantDetail[], projectId: string): FloorOption[] {
  const floors = tenants
    .filter(({ project }) => project.id === projectId)
    .flatMap((tenant) =>
      tenant.floors.flatMap(({ id, name, buildingId }) => {
        const building = tenant.buildings.find((known) => known.id === buildingId)
        return building?.formats === 'OFFICE'
          ? { floorName: `${building.name}-F${floorNumber(name)}`, projectId, buildingId, floorId: id }
          : []
      }),
    )
  return deduplicate(floors, 'floorId')
}
