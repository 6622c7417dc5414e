import type { PassFloor } from '@/store/records'

/** Some sites write the F into the names of their floors. */
export function floorNumber(floorName: string): string {
  return floorName.replace(/F$/i, '')
}

/** "1号楼-12F" */
export function floorLabel({ buildingName, floorName }: PassFloor): string {
  return `${buildingName}-${floorNumber(floorName)}F`
}
