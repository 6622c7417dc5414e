import type { AccessCodeSwitch } from '@/apis/accessControl'
import type { BuildingWithFloors } from '@/apis/hiveView'
import type { Building, PassFloor } from '@/store/records'

/** Returns the buildings in use, sorted by the first number in their names. Those without a number come last. */
export function buildingsInUse(buildings: readonly Building[]): Building[] {
  const numberOf = ({ name }: Building) => Number(/\d+/.exec(name)?.[0] ?? Number.MAX_SAFE_INTEGER)
  return buildings
    .filter(({ status = 'ENABLE' }) => status === 'ENABLE')
    .sort((one, other) => numberOf(one) - numberOf(other))
}

/** The names of basements are "B1", "b2" and so on. */
export function floorsAboveGround({ id, name }: Building, floors: BuildingWithFloors['floors']): PassFloor[] {
  return floors
    .filter(({ floor }) => !/^b/i.test(floor.name))
    .map(({ floor }) => ({
      buildingId: id,
      buildingName: name,
      floorId: floor.id,
      floorName: floor.name,
    }))
}

export function middleFloor(floors: readonly PassFloor[]): PassFloor | undefined {
  return floors[Math.floor((floors.length - 1) / 2)]
}

/** Returns the site that a tap on the site's name opens. After the last one, it starts again. */
export function siteAfter(
  siteId: string,
  { superAccess, lbsList = [] }: AccessCodeSwitch,
): string | undefined {
  const position = lbsList.findIndex(({ lbsId }) => lbsId === siteId)
  if (!superAccess || position < 0 || lbsList.length < 2) return undefined
  return lbsList[(position + 1) % lbsList.length]!.lbsId
}
