import type { FlexibleSpace, SpacePrices, SpaceType } from '../../src/apis/flexibleSpace'
import { Choice } from '../operator/choices'
import { contentPicture } from './contentPictures'
import { buildings } from './sites'
import { daysAgo, now } from './stamps'

/* The spaces that can be booked, all in the flagship tower, and their free times. Hours are numbers: 9.5 is 9:30. */

const TOWER = buildings[0]!.building

/** With another time, bookings for today can be tried out at night and at weekends. */
const clock = new Choice('Time at the spaces', ['real', '08:00 today', '10:10 today', '18:30 today'])

/** "YYYY-MM-DD HH:mm:ss" */
export function spaceTime(): string {
  const time = now()
  return clock.value === 'real' ? time : `${time.slice(0, 10)} ${clock.value.slice(0, 5)}:00`
}

const LAST_START = 17

/** The next seven days on which the spaces are open. */
export function workdays(): string[] {
  const days = Array.from({ length: 14 }, (_, ahead) => daysAgo(-ahead).slice(0, 10))
  const isOpen = (day: string, ahead: number) => {
    if (ahead === 0 && clock.value !== 'real') return true
    const isWeekend = [0, 6].includes(new Date(day).getUTCDay())
    return !isWeekend && (ahead > 0 || hourOf(spaceTime()) <= LAST_START)
  }
  return days.filter(isOpen).slice(0, 7)
}

/** Reads the hour of "YYYY-MM-DD HH:mm…". */
export function hourOf(time: string): number {
  const [hours = 0, minutes = 0] = time.slice(11, 16).split(':').map(Number)
  return hours + minutes / 60
}

/** HTML as the property's editor writes it. */
export const USAGE_RULES = {
  zh: '<p>1. 请按预约时段使用，并在结束时准时离场。</p><p>2. 请勿超出空间的建议使用人数。</p><figure style="width:60%"><image src="/api/cms/content-pictures/desk.webp"></image><figcaption>请保持桌面整洁</figcaption></figure>',
  en: '<p>1. Please use the space during the booked time and leave on time.</p><p>2. Please keep to the recommended number of people.</p><figure style="width:60%"><image src="/api/cms/content-pictures/desk.webp"></image><figcaption>Please leave the desk tidy</figcaption></figure>',
}
export const CANCELLING_RULES = {
  zh: '<p>距离使用时间开始超过24小时取消，预付款全额退还；不足24小时取消，扣除50%预付款。使用时间开始后不可取消。</p>',
  en: '<p>More than 24 hours before the start, the prepayment is refunded in full; later, one half is. A booking that has begun can’t be cancelled.</p>',
}

const DESK = {
  equipmentNames: 'Wi-FI,智能会议电视,升降桌',
  equipmentNamesEn: 'Wi-Fi,Smart TV,Standing desk',
  standardCapacity: 1,
  maxCapacity: 1,
}
const ROOM = {
  equipmentNames: 'Wi-FI,智能会议电视,扩音音响,翻页笔,摄像头',
  equipmentNamesEn: 'Wi-Fi,Smart TV,Speaker,Wireless presenter,Camera',
}

/** In random order, like the real service. A half day costs as much as three hours, a day as much as five. */
export const spaces: FlexibleSpace[] = [
  space('space-2', 'BUSINESS_MEETING_ROOM', '听潮会议室', 'Tide Room', 280, {
    ...ROOM,
    standardCapacity: 8,
    maxCapacity: 12,
  }),
  space('space-5', 'BUSINESS_MEETING_ROOM', '观澜会议室', 'Wave Room', 420, {
    ...ROOM,
    standardCapacity: 12,
    maxCapacity: 20,
    bannerUrls: picture('meeting'),
  }),
  space('space-3', 'VIP_ROOM', '望江贵宾室', 'Riverview Lounge', 360, {
    equipmentNames: 'Wi-FI,洽谈沙发',
    equipmentNamesEn: 'Wi-Fi,Couch',
    standardCapacity: 6,
    maxCapacity: 8,
    bannerUrls: picture('living'),
  }),
  space('space-4', 'PUBLISHING_HALL', '澜湾发布厅', 'Lanwan Hall', 1500, {
    equipmentNames: 'Wi-FI,数字投影仪,扩音音响',
    equipmentNamesEn: 'Wi-Fi,Projector,Speaker',
    standardCapacity: 20,
    maxCapacity: 40,
    bannerUrls: picture('hall'),
  }),
  space('space-1', 'HOT_DESK', '灵活工位', 'Hot desk', 25, {
    ...DESK,
    bannerUrls: [picture('desk'), picture('coffee')].join(),
  }),
  space('space-6', 'HOT_DESK', '共享长桌', 'Long table', 0, { ...DESK, bannerUrls: picture('coffee') }),
  space('space-7', 'SKY_GARDEN', '云顶花园', 'Sky garden', 3000, {
    standardCapacity: 60,
    maxCapacity: 120,
    bannerUrls: picture('garden'),
  }),
  space('space-8', 'TWENTY_EIGHT_FLOOR_VENUE', '28层活动会场', 'Venue on floor 28', 3600, {
    standardCapacity: 80,
    maxCapacity: 150,
    bannerUrls: picture('hall'),
  }),
  space('space-9', 'ADMINISTRATIVE_MEETING_ROOM', '行政会议室', 'Executive Room', 380, {
    ...ROOM,
    standardCapacity: 8,
    maxCapacity: 10,
    isOpen: false,
  }),
  /** Belongs to a company, for its employees. */
  space('space-10', 'HOT_DESK', '灵活工位', 'Hot desk', 0, { ...DESK, isOpen: false }),
]

function picture(name: string): string {
  return contentPicture(name).url
}

function space(
  flexibleSpaceId: string,
  type: SpaceType,
  name: string,
  nameEn: string,
  pricePerHour: number,
  rest: Partial<FlexibleSpace>,
): FlexibleSpace {
  return {
    flexibleSpaceId,
    type,
    name,
    nameEn,
    isOpen: true,
    buildingId: TOWER.id,
    buildingName: TOWER.name,
    floorName: '18F',
    standardCapacity: 1,
    maxCapacity: 1,
    bannerUrls: '',
    equipmentNames: '',
    equipmentNamesEn: '',
    pricePerHour,
    pricePerHalfDay: pricePerHour * 3,
    pricePerDay: pricePerHour * 5,
    pricePerHalfDayVip: type === 'PUBLISHING_HALL' ? pricePerHour * 4 : undefined,
    pricePerDayVip: type === 'PUBLISHING_HALL' ? pricePerHour * 7 : undefined,
    spaceUsageRules: '',
    canceledRules: '',
    ...rest,
  }
}

export function priceOf(booked: SpacePrices, start: number, end: number): number {
  const isHalfDay = (start === 9 || start === 14) && end - start === 4
  if (start === 9 && end === 18) return booked.pricePerDay!
  return isHalfDay ? booked.pricePerHalfDay! : booked.pricePerHour! * (end - start)
}

/** Bookings by people without the app, the same on each day. */
const BOOKED_AT_THE_DESK: Record<string, number[]> = {
  'space-1': [12],
  'space-4': [9, 10, 11, 12],
  'space-5': [10, 10.5, 11, 15],
}

const BY_HALF_HOURS: SpaceType[] = ['BUSINESS_MEETING_ROOM', 'ADMINISTRATIVE_MEETING_ROOM', 'VIP_ROOM']

export type Period = { start: number; end: number }

/** Returns the hours or half hours of a day that can't be booked: the taken ones and, for today, the past ones. */
export function takenTimes({ flexibleSpaceId, type }: FlexibleSpace, date: string, booked: Period[]) {
  const step = BY_HALF_HOURS.includes(type) ? 0.5 : 1
  const time = spaceTime()
  const isGone = (hour: number) => date < time.slice(0, 10) || (time.startsWith(date) && hour < hourOf(time))
  const isTaken = (hour: number) =>
    BOOKED_AT_THE_DESK[flexibleSpaceId]?.includes(hour) ||
    booked.some(({ start, end }) => start < hour + step && end > hour)
  const times = Array.from({ length: 9 / step }, (_, index) => 9 + index * step)
  return times.filter((hour) => isGone(hour) || isTaken(hour))
}

/** Half hours are counted from midnight. */
export function asSent({ type }: FlexibleSpace, times: number[]): number[] {
  return BY_HALF_HOURS.includes(type) ? times.map((hour) => hour * 2) : times
}
