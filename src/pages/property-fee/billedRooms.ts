import { getRoomList, type BillRoom } from '@/apis/billing'
import { Abandoned } from '@/apis/config/failures'
import { getLoginType } from '@/apis/config/tokens'
import { getBuildingDataByIds, getRoomDetail } from '@/apis/hiveView'
import { getAuthList } from '@/apis/profile'
import { keepCounterRoom } from '@/app/counterRoom'
import { loginForToken } from '@/app/session'
import type { Format } from '@/environment/formats'
import { useAppStore } from '@/store/app'

export interface BilledRoom extends BillRoom {
  /** For analytics. */
  projectName: string
  /** Missing for parking spaces: they belong to a project, not to a site. */
  lbsId?: string
}

/** Whose bills the page shows. */
export interface BilledRooms {
  rooms: readonly BilledRoom[]
  /** What the user would bind himself to: the counter's link is about a room that isn't his. */
  unbound?: Format
}

/** For property fees the session of a visitor is as good as none. */
export const isSignedIn = () => useAppStore().isLogin && getLoginType() !== 'VISITOR'

/** The rooms that the user pays for: those of a site, or all. Who isn't signed in is asked to do so. */
export async function findOwnRooms(lbsId?: string): Promise<BilledRooms> {
  if (!isSignedIn() && !(await loginForToken())) throw new Abandoned()
  const [known, identities] = await Promise.all([getRoomList(lbsId), getAuthList()])
  // Who has moved out still pays his last bills.
  const homes = identities.filter(({ authorizer }) => authorizer > 0)
  const rooms = known.flatMap((room) => {
    const home = homes.find(({ roomNumber }) => roomNumber === room.roomId)
    return home || room.type === 'PARKING'
      ? [{ ...room, projectName: home?.projectName ?? '', lbsId: home?.lbsId }]
      : []
  })
  return { rooms }
}

/** The one room that the link of a property counter is about. */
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
