import type { BillPosition } from '../../src/apis/billing'
import { buildingOf, buildings, floors, rooms, siteOf } from './sites'

export interface Place {
  lbsId: string
  projectId: string
  buildingId: string
  floorId: string
  roomId: string
  positionItem: BillPosition
}

/** Finds a room or a parking space. A parking space has no floor, and its number is its id. */
export function placeOf(roomId: string): Place | undefined {
  const room = rooms.find(({ id }) => id === roomId)
  const floor = floors.find(({ id }) => id === room?.floorId)
  const building = buildings.find((entry) => entry.building.id === buildingOf(roomId))?.building
  if (!building) return undefined
  const { lbsId, projectId } = building
  return {
    lbsId,
    projectId,
    buildingId: building.id,
    floorId: floor?.id ?? '',
    roomId,
    positionItem: {
      projectName: siteOf(lbsId).project.name,
      buildingName: building.name,
      floorName: floor?.name ?? '',
      roomName: room?.roomNo ?? roomId,
    },
  }
}
