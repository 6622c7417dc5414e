import { path } from './config/path'
import { del, get, post } from './config/request'
import type { Sent } from './config/sent'

const PARKING_SLOT = '/profile/v1/parking/slot'

/** A parking space for which the user pays property fees. */
export interface ParkingSpace {
  id: string
  userId: string
  projectId: string
  buildingId: string
  parkingId: string
  parkingCode: string
  fullName: string
  /** The number of the space in the billing system. */
  jdeBill: string
  createTime?: string
}

const NOTHING_SAID = {
  userId: '',
  projectId: '',
  buildingId: '',
  parkingId: '',
  parkingCode: '',
  fullName: '',
  jdeBill: '',
}

export async function getParkingList() {
  const spaces = await get.list<Sent<ParkingSpace, 'id'>>(PARKING_SLOT)
  return spaces.map((space): ParkingSpace => ({ ...NOTHING_SAID, ...space }))
}

/** Returns true in `data` if the space was added to the account. */
export async function addParkingSpace(space: Omit<ParkingSpace, 'id' | 'userId' | 'createTime'>) {
  return post.yes(PARKING_SLOT, space, { isHandleError: false })
}

export async function deleteParkingSlot(id: string) {
  return del.done(PARKING_SLOT + path`/${id}`)
}
