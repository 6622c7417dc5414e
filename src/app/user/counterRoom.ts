import type { BillRoom } from '@/apis/billing'
import { isText, recordOf } from '@/platform/shapes'
import { storage } from '@/platform/storage'

/**
 * The home or parking space that a property counter's QR code is about. Stored for the page on which the user adds it to
 * their account.
 */
export interface CounterRoom extends BillRoom {
  projectName: string
  /** Empty for rooms without a floor. */
  floorId: string
  floorName: string
}

const KEY = 'PROPERTY_PAYMENT_COUNTER_ROOM'
const isCounterRoom = recordOf<CounterRoom>({
  projectId: isText,
  projectName: isText,
  buildingId: isText,
  buildingName: isText,
  floorId: isText,
  floorName: isText,
  roomId: isText,
  roomName: isText,
})

export const keepCounterRoom = (room: CounterRoom) => storage.write(KEY, room)
export const readCounterRoom = () => storage.read(KEY, isCounterRoom)
