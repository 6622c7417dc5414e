import type { SpaceType } from '@/apis/flexibleSpace'
import { getLang } from '@/lang'

/** The steps in which a day can be booked. */
export type Grid = 'hour' | 'halfHour' | 'halfDay'

/** In the order of the filter. Types without a grid are reserved by phone. */
const TYPES = {
  BUSINESS_MEETING_ROOM: { text: 'meetingRoom', description: 'meetingRoomDesc', grid: 'halfHour' },
  ADMINISTRATIVE_MEETING_ROOM: { text: 'meetingRoom2', description: 'meetingRoomDesc2', grid: 'halfHour' },
  VIP_ROOM: { text: 'vipRoom', description: 'vipRoomDesc', grid: 'halfHour' },
  PUBLISHING_HALL: { text: 'auditorium', description: 'auditoriumDesc', grid: 'halfDay' },
  SKY_GARDEN: { text: 'skyGarden', description: 'skyGardenDesc', grid: undefined },
  TWENTY_EIGHT_FLOOR_VENUE: { text: 'floorVenue28', description: 'floorVenue28Desc', grid: undefined },
  HOT_DESK: { text: 'hotDesk', description: 'hotDeskDesc', grid: 'hour' },
} as const satisfies Record<SpaceType, { grid: Grid | undefined; text: string; description: string }>

/** Types that this version of the app doesn't know are reserved by phone, too. */
export const gridOf = (type: SpaceType): Grid | undefined => (TYPES as Partial<typeof TYPES>)[type]?.grid

export const canPayByHour = (type: SpaceType) => gridOf(type) === 'hour' || gridOf(type) === 'halfHour'

export function typeOptions(): { value: SpaceType; text: string; description: string }[] {
  const texts = getLang('pages.packageProfile.space.list.components.filter')
  return Object.entries(TYPES).map(([value, { text, description }]) => ({
    value: value as SpaceType,
    text: texts[text],
    description: texts[description],
  }))
}
