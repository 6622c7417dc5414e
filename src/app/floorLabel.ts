import type { PassFloor } from '@/store/records'

/** Without the "F", "层" or "楼" that some sites write into the names of their floors, and people into search fields. */
export function floorNumber(floorName: string): string {
  return floorName.replace(/\s*(F|层|楼|floor)$/i, '')
}

/** "1号楼-12F" */
export function floorLabel({ buildingName, floorName }: PassFloor): string {
  return [buildingName, floorName && `${floorNumber(floorName)}F`].filter(Boolean).join('-')
}
