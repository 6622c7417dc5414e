import { failureText } from '@/apis/config/failures'
import { PaymentFailure } from '@/apis/payment'
import type { RepairOrder } from '@/apis/repair'
import { getTodayDate } from '@/utils/dates'
import { statusText, type RepairAction } from './repairOrder'
import { keepOrigin, keepReviewed, report, type Fields } from './reports'

const EVENT = 'maintenance_view_item_detail'
const TAPS = { pay: 'pay', review: 'review', invoice: 'invoice', cancel: 'askToCancel' } as const

/** Events of the page of an order. `messageId` is set if the user comes from a message. */
export function detailReports(current: () => RepairOrder, messageId?: string) {
  keepOrigin(messageId)

  const ofOrder = (step: Parameters<typeof report<typeof EVENT>>[1], fields = {}) =>
    report(EVENT, step, () => ({ ...orderFields(current()), ...fields }))
  const ofPayment = (step: 'start' | 'succeed' | 'fail', fields = {}) =>
    report('maintenance_pay_order', step, () => ({ ...orderFields(current()), ...fields }))
  const payTime = () => ({ pay_time: current().orderStatusChangeRecords[0]?.updateTime ?? '' })
  const refund = () => ({ refund_time: getTodayDate(true), refund_reason: '' })

  return {
    shown: () => ofOrder('show', { refund_time: undefined }),
    openedPhoto: () => ofOrder('openPhoto'),
    tapped(action: RepairAction) {
      ofOrder(TAPS[action], action === 'pay' ? payTime() : {})
      if (action === 'pay') ofPayment('start', payTime())
      if (action === 'review') keepReviewed(EVENT)
    },
    paid: (payOption?: string) => ofPayment('succeed', { payment_method: payOption, ...payTime() }),
    notPaid: (failure: unknown) =>
      ofPayment('fail', {
        payment_method: failure instanceof PaymentFailure ? failure.payOption : '',
        fail_reason: failureText(failure),
      }),
    cancelling: () => ofOrder('cancel', refund()),
    cancelled: () => ofOrder('cancelled', refund()),
    notCancelled: (failure: unknown) =>
      ofOrder('notCancelled', { refund_reason: '', fail_reason: failureText(failure) }),
  }
}

function orderFields(order: RepairOrder): Fields {
  const { projectName, buildingName, floorName, roomName } = order.positionItem
  const [appointedDate, appointedStart] = splitTime(order.expectedArrivalStartTime)
  const [, appointedEnd] = splitTime(order.expectedArrivalEndTime)
  const [repairDate, repairTime] = splitTime(order.arriveTime)
  return {
    repair_order_id: order.orderNo,
    project_id: order.projectId,
    project_name: projectName,
    building_id: order.buildingId,
    building_name: buildingName,
    floor_name: floorName,
    unit_name: roomName,
    detail: order.description,
    image_cnt: order.imageUrls.length,
    video_cnt: order.videoUrl ? 1 : 0,
    mobile: order.phoneNumber,
    apply_time: order.orderTime,
    is_appointed: appointedStart && appointedEnd ? 1 : 0,
    appoint_date: appointedDate,
    appoint_start_time: appointedStart,
    appoint_end_time: appointedEnd,
    repair_date: repairDate,
    repair_time: repairTime,
    status: statusText(order.status),
    total_amount: order.totalFee ?? 0,
    pay_amount: order.totalFee ?? 0,
    payment_method: order.paymentType,
  }
}

function splitTime(text = ''): [date: string, time: string] {
  const [date = '', time = ''] = text.split(' ')
  return [date, time]
}
