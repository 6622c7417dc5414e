import type { RoomDetail } from '@/apis/hiveView'
import type { RepairOrder } from '@/apis/repair'
import { tracker } from '@/app/reports/tracking'
import { storage } from '@/platform/storage'
import { isPlainRecord } from '@/utils/records'
import { statusText } from './repairOrder'
import type { Visit } from './visitTimes'

/*
 * Events of repairs: numbered steps of four events. Each event has one tracker, which keeps its fields from page to
 * page.
 */

const STEPS = {
  maintenance_item_list: {
    show: 1,
    open: 100,
    start: 101,
    pay: 102,
    invoice: 103,
    review: 104,
    rate: 105,
    openAll: 106,
    call: 108,
    ask: 600,
    answer: 700,
  },
  apply_maintenance_order: {
    show: 1,
    goOn: 99,
    send: 100,
    openPrices: 101,
    call: 102,
    succeed: 200,
    fail: 400,
  },
  maintenance_view_item_detail: {
    show: 1,
    openPhoto: 98,
    askToCancel: 99,
    cancel: 100,
    pay: 102,
    review: 103,
    rate: 104,
    invoice: 105,
    cancelled: 200,
    notCancelled: 400,
  },
  maintenance_pay_order: { start: 100, succeed: 200, fail: 400 },
}

type RepairEvent = keyof typeof STEPS
export type Fields = Record<string, unknown>

const read = (key: string) => storage.read(key, isPlainRecord) ?? {}

/** The storage key for what the user tapped to open the repairs. */
const ORIGIN = 'repairSourceBaseData'

export function keepOrigin(messageId?: string): void {
  const origin =
    messageId === undefined
      ? { source_type: '首页', source_id: '', source_name: '功能球' }
      : { source_type: '消息页', source_id: messageId, source_name: '' }
  storage.write(ORIGIN, origin)
}

export function report<Event extends RepairEvent>(
  event: Event,
  step: keyof (typeof STEPS)[Event],
  fields: () => Fields = () => ({}),
): void {
  const kept = tracker(event)
  kept.track(STEPS[event][step] as number, () => Object.assign(kept.eventData, read(ORIGIN), fields()))
}

// --- Lists ---------------------------------------------------------------------------------------------------------

export interface ShownOrders {
  tab: '今日报修订单' | '全部报修订单'
  orders: readonly RepairOrder[]
  totalPages: number
  totalElements: number
}

export const listFields = ({ tab, orders, totalPages, totalElements }: ShownOrders): Fields => ({
  tab_name: tab,
  repair_list_order_id: orders.map(({ orderNo }) => orderNo).join(),
  page_total: totalPages,
  result_num: totalElements,
})

/** Clears the list fields before the list is loaded: the tracker may still have those of today's orders. */
export const noListFields = (): Fields => ({
  tab_name: undefined,
  repair_list_order_id: undefined,
  page_total: undefined,
  result_num: undefined,
})

export function tappedFields(order: RepairOrder): Fields {
  const { projectName, buildingName, floorName, roomName } = order.positionItem
  const [date, time] = order.orderTime.split(' ')
  return {
    repair_click_order_id: order.orderNo,
    project_name: projectName,
    building_id: order.buildingId,
    building_name: buildingName,
    floor_name: floorName,
    unit_name: roomName,
    detail: order.description,
    status: statusText(order.status),
    repair_order_date: date,
    repair_order_time: time,
  }
}

// --- A new order ---------------------------------------------------------------------------------------------------

export const roomFields = ({ project, building, floor, room }: Partial<RoomDetail> = {}): Fields => ({
  project_id: project?.id ?? '',
  project_name: project?.name ?? '',
  building_id: building?.id ?? '',
  building_name: building?.name ?? '',
  floor_id: floor?.id ?? '',
  floor_name: floor?.name ?? '',
  unit_id: room?.id ?? '',
  unit_name: room?.roomNo ?? '',
})

/** The storage key for fields that the form passes to the booking page. */
const DRAFT = 'repairPointInfo'

export const keepDraftFields = (fields: Fields) => storage.write(DRAFT, fields)

export function reportBooking(
  step: 'send' | 'succeed' | 'fail',
  phoneNumber: string,
  visit: Visit | undefined,
  fields: Fields,
): void {
  const [start = '', end = ''] = visit?.time.split('-') ?? []
  report('apply_maintenance_order', step, () => ({
    ...read(DRAFT),
    mobile: phoneNumber,
    is_scheduled: visit ? 1 : 0,
    appoint_date: visit?.date ?? '',
    appoint_start_time: start,
    appoint_end_time: end,
    ...fields,
  }))
  storage.remove(DRAFT)
}

// --- The review ----------------------------------------------------------------------------------------------------

/** The storage key for fields that the page before the review passes on. */
const REVIEWED = 'trackObjDetailData'

export function keepReviewed(event: 'maintenance_item_list' | 'maintenance_view_item_detail'): void {
  storage.write(REVIEWED, { ...tracker(event).eventData, __eventName: event })
}

export const forgetReviewed = () => storage.remove(REVIEWED)

export function reportReview(comment: string, rating: number): void {
  const reviewed = read(REVIEWED)
  const event =
    reviewed.__eventName === 'maintenance_item_list' ? reviewed.__eventName : 'maintenance_view_item_detail'
  report(event, 'rate', () => ({ ...reviewed, feedback_detail: comment, feedback_score: rating }))
}
