import { fullNameOf, type TenantRoom } from '../tenants'

/** Returns the full names of the rooms, for the staff who open gates and elevators for them. */
export const bookedRooms = (rooms: readonly TenantRoom[]) =>
  rooms.map((room) => {
    const { id, buildingId, buildingName } = room
    return { buildingId, buildingName, id, roomNo: fullNameOf(room) }
  })
