import { getRoomList, type BillRoom } from '@/apis/billing'
import { Abandoned } from '@/apis/config/failures'
import { getLoginType } from '@/apis/config/tokens'
import { getBuildingDataByIds, getRoomDetail } from '@/apis/hiveView'
import { getAuthList } from '@/apis/profile'
import { loginForToken } from '@/app/session/session'
import { keepCounterRoom } from '@/app/user/counterRoom'
import type { Format } from '@/environment/formats'
import { useAppStore } from '@/store/app'
import { deduplicate } from '@/utils/lists'

export interface BilledRoom extends BillRoom {
  /** Empty for parking spaces. */
  projectName: string
  /** Missing for parking spaces: they belong to a project, not to a site. */
  lbsId?: string
}

/** The rooms whose bills the page shows. */
export interface BilledRooms {
  rooms: readonly BilledRoom[]
  /** The format of the counter's room, if the user hasn't added that room to their account. */
  unbound?: Format
}

/** A visitor's session isn't enough for property fees. */
export const isSignedIn = () => useAppStore().isLogin && getLoginType() !== 'VISITOR'

/** Returns the rooms that the user pays for, at one site or at all sites. Asks guests to sign in. */
export async function findOwnRooms(lbsId?: string): Promise<BilledRooms> {
  if (!isSignedIn() && !(await loginForToken())) throw new Abandoned()
  const [known, identities] = await Promise.all([getRoomList(lbsId), getAuthList()])
  // Includes expired identities: users who have moved out still have to pay their last bills.
  const homes = identities.filter(({ authorizer }) => authorizer > 0)
  // An owner who is also the tenant may get the room twice.
  const rooms = deduplicate(known, 'roomId').flatMap((room) => {
    const home = homes.find(({ roomNumber }) => roomNumber === room.roomId)
    return home || room.type === 'PARKING'
      ? [{ ...room, projectName: home?.projectName ?? '', lbsId: home?.lbsId }]
      : []
  })
  return { rooms }
}

/** Returns the room that the counter's QR code is about. */
export async function findCounterRoom(roomId = ''): Promise<BilledRooms> {
  const own = isSignedIn() ? (await findOwnRooms()).rooms : []
  const rooms = own.filter((room) => room.roomId === roomId)
  if (!roomId || rooms.length > 0) return { rooms }

  const { project, building, floor, room } = await getRoomDetail({ roomId })
  const [entry] = await getBuildingDataByIds({ buildingIds: [building.id], onlyBuilding: '1' })
  const format = entry?.building.formats ?? 'APARTMENT'
  const counterRoom = {
    type: format === 'PARKING' ? 'PARKING' : 'ROOM',
    projectId: project.id,
    projectName: project.name,
    buildingId: building.id,
    buildingName: building.name,
    floorId: floor?.id ?? '',
    floorName: floor?.name ?? '',
    roomId: room.id,
    roomName: room.roomNo,
  } as const
  keepCounterRoom(counterRoom)
  return { rooms: [{ ...counterRoom, lbsId: building.lbsId }], unbound: format }
}
