import { path } from './config/path'
import { del, get, post } from './config/request'

const PARKING_SLOT = '/profile/v1/parking/slot'

/** A parking space that the user pays property fees for. */
export interface ParkingSpace {
  id: string
  userId: string
  projectId: string
  buildingId: string
  parkingId: string
  parkingCode: string
  fullName: string
  /** The space's number in the billing system. */
  jdeBill: string
  createTime: string
}

export async function getParkingList() {
  return get.list<ParkingSpace>(PARKING_SLOT)
}

/** Answers with true in `data` once the space is bound. */
export async function addParkingSpace(space: Omit<ParkingSpace, 'id' | 'userId' | 'createTime'>) {
  return post.yes(PARKING_SLOT, space, { isHandleError: false })
}

export async function deleteParkingSlot(id: string) {
  return del.done(PARKING_SLOT + path`/${id}`)
}
