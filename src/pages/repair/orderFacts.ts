import type { RepairOrder } from '@/apis/repair'
import { getLang, t, type TextKey } from '@/lang'
import { dateFormatDateWithoutYear } from '@/utils/dates'
import { UNKNOWN } from '@/utils/unknown'

export interface Fact {
  icon: string
  label: string
  text: string
  isHighlighted?: boolean
}

const named = (key: TextKey) => t('components.label', { text: t(key) })
/** "09:00-11:00" */
const hours = (...times: string[]) =>
  times
    .map((time) => time.slice(11, 16))
    .filter(Boolean)
    .join('-')

function placeOf({ positionItem }: RepairOrder, withFloor = false): string {
  const { projectName, buildingName, floorName, roomName } = positionItem
  return [projectName, buildingName, withFloor && floorName, roomName].filter(Boolean).join('-')
}

/** Returns the day of the visit, without the year, and its time window. */
function windowOf({ expectedArrivalStartTime: start, expectedArrivalEndTime: end }: RepairOrder): string {
  if (!start) return t('pages.repair.bookRepair.selectTimeNo')
  return `${dateFormatDateWithoutYear(start)} ${hours(start, end)}`
}

export function factsOfToday(order: RepairOrder): Fact[] {
  return [
    {
      icon: 'time',
      label: named('pages.access.myAccessList.myAccessList.dateTime'),
      text: windowOf(order),
    },
    { icon: 'location', label: t('pages.packageRepair.index.room'), text: placeOf(order, true) },
    {
      icon: 'invitation-details',
      label: t('pages.packageRepair.index.detailDescription'),
      text: order.description,
    },
  ]
}

export function factsInList(order: RepairOrder): Fact[] {
  const { orderNo, orderTime, arriveTime } = order
  return [
    { icon: 'order-number', label: named('pages.repair.detailRepair.orderNumber'), text: orderNo },
    {
      icon: 'time',
      label: t('pages.packageRepair.index.orderTime'),
      text: orderTime.slice(0, 10) || UNKNOWN,
    },
    { icon: 'location', label: t('pages.packageRepair.index.area'), text: placeOf(order) },
    {
      icon: 'invitation-details',
      label: t('pages.packageRepair.index.arriveTime'),
      text: arriveTime
        ? `${dateFormatDateWithoutYear(arriveTime)} ${hours(arriveTime)}`
        : t('pages.packageRepair.list.toBeConfirmed'),
    },
  ]
}

export function factsInDetail(order: RepairOrder): Fact[] {
  const { expectedArrivalStartTime: start, expectedArrivalEndTime: end, arriveTime } = order
  const { hopeTimeNo, activeTimeNo } = getLang('pages.repair.detailRepair')
  const facts: [icon: string, label: TextKey, text: string, isHighlighted?: boolean][] = [
    ['location', 'pages.repair.detailRepair.roomNumber', placeOf(order)],
    ['time', 'pages.repair.detailRepair.creatTime', order.orderTime || UNKNOWN],
    [
      'time',
      'pages.repair.detailRepair.hopeTime',
      start ? `${start.slice(0, 10)} ${hours(start, end)}` : hopeTimeNo,
    ],
    [
      'time',
      'pages.repair.detailRepair.activeTime',
      arriveTime.slice(0, 16) || activeTimeNo,
      arriveTime !== '',
    ],
    ['invitation-details', 'pages.repair.detailRepair.description', order.description],
  ]
  return facts.map(([icon, label, text, isHighlighted]) => ({
    icon,
    label: named(label),
    text,
    isHighlighted,
  }))
}
