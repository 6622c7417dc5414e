import type { PassFloor } from '@/store/records'

/** Removes the "F", "层" or "楼" that some sites add to the names of their floors, and users to their search. */
export function floorNumber(floorName: string): string {
  return floorName.replace(/\s*(F|层|楼|floor)$/i, '')
}

/** "1号楼-12F" */
export function floorLabel({ buildingName, floorName }: PassFloor): string {
  return [buildingName, floorName && `${floorNumber(floorName)}F`].filter(Boolean).join('-')
}
