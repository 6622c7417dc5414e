import { fullNameOf, type TenantRoom } from '../tenants'

/** Gate and elevator are opened for these: whoever does it sees the rooms by their full names. */
export const bookedRooms = (rooms: readonly TenantRoom[]) =>
  rooms.map((room) => {
    const { id, buildingId, buildingName } = room
    return { buildingId, buildingName, id, roomNo: fullNameOf(room) }
  })
