import type { BillPosition } from '../src/apis/billing'
import { buildings, floors, parkingSpaces, rooms, siteOf } from './world'

export interface Place {
  lbsId: string
  projectId: string
  buildingId: string
  floorId: string
  roomId: string
  positionItem: BillPosition
}

/** Where a room is, or a parking space, which has no floor and goes by its own number. */
export function placeOf(roomId: string): Place | undefined {
  const room = rooms.find(({ id }) => id === roomId)
  const floor = floors.find(({ id }) => id === room?.floorId)
  const isSpace = parkingSpaces.some(({ id }) => id === roomId)
  const buildingId = floor?.buildingId ?? (isSpace ? 'b-107' : undefined)
  const building = buildings.map((entry) => entry.building).find(({ id }) => id === buildingId)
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
