import type { BillPaymentOrder, PropertyBill } from '@/apis/billing'
import { tracker, type Step } from '@/app/reports/tracking'
import { storage } from '@/platform/storage'
import { isPlainRecord } from '@/utils/records'

/*
 * Events of the property bills: numbered steps of four events, each with the page that the user came from and the room
 * that is billed.
 */

export type Fields = Record<string, unknown>

type BillEvent =
  | 'management_fee_item_list'
  | 'management_fee_pay_order'
  | 'management_fee_refund_order'
  | 'activate_automatic_payment'

/** The storage key for what the user tapped to open the bills. Later pages report it, too. */
const ORIGIN = 'PROPERTY_PAYMENT_TRACK_SOURCE'

export const keepOrigin = (origin: Fields) => storage.write(ORIGIN, origin)

const read = (key: string) => storage.read(key, isPlainRecord) ?? {}

export function track(event: BillEvent, step: Step, fields?: () => Fields): void {
  tracker(event).track(step, () => ({ ...read(ORIGIN), ...fields?.() }))
}

export type BilledPlace = Pick<PropertyBill, 'projectId' | 'buildingId' | 'roomId'> &
  Partial<Pick<PropertyBill, 'floorId'>> & { positionItem: Partial<PropertyBill['positionItem']> }

export function placeFields({ positionItem, ...place }: BilledPlace): Fields {
  return {
    project_id: place.projectId,
    project_name: positionItem.projectName,
    building_id: place.buildingId,
    building_name: positionItem.buildingName,
    floor_id: place.floorId,
    floor_name: positionItem.floorName,
    unit_id: place.roomId,
    unit_name: positionItem.roomName,
  }
}

/** The storage key for the list from which a payment record was opened. */
const LIST = 'PROPERTY_PAYMENT_TRACK_LIST_103'

export const keepListFields = (fields: Fields) => storage.write(LIST, { ...read(ORIGIN), ...fields })

const numbersOf = (bills: readonly PropertyBill[]) => bills.map(({ billNo }) => billNo)

/** Returns the event fields of the bills that were chosen for a payment. */
export function choiceFields(bills: readonly PropertyBill[], amount?: number): Fields {
  return {
    selected_bill_list_id: numbersOf(bills),
    selected_category_list_name: bills.map(({ category }) => category),
    num: bills.length,
    total_amount: amount,
  }
}

export function listFields(place: BilledPlace, bills: readonly PropertyBill[]): Fields {
  return {
    ...placeFields(bills[0] ?? place),
    tab_name: '未支付账单',
    bill_list_id: numbersOf(bills),
    result_num: bills.length,
  }
}

const PLACE = ['project', 'building', 'floor', 'unit'].flatMap((part) => [`${part}_id`, `${part}_name`])

/** Reports the list of payment records. `record` is the one that the user tapped. */
export function trackRecords(step: 'ask' | 'answer' | 104, count: number, record?: BillPaymentOrder): void {
  const list = read(LIST)
  if (!list.unit_id) return
  track('management_fee_item_list', step, () => {
    const place = PLACE.flatMap((name) => (list[name] ? [[name, list[name]]] : []))
    const tapped = record && {
      bill_click_id: record.id,
      ...Object.fromEntries(place.map(([name, value]) => [String(name).replace('_', '_click_'), value])),
      amount: record.amt,
      pay_amount: record.amt,
      create_time: record.createTime,
      pay_time: record.paymentTime,
      status: record.paymentStatus,
    }
    return { ...Object.fromEntries(place), tab_name: '缴费记录', result_num: count, ...tapped }
  })
}

/** The storage key for the page that shows the result of a payment. */
const PAYMENT = 'PROPERTY_PAYMENT_TRACK_PAY_ORDER_200'

export const keepPaymentFields = (fields: Fields) => storage.write(PAYMENT, { ...read(ORIGIN), ...fields })
export const keptPaymentFields = () => read(PAYMENT)
