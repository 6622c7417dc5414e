import type { BillPaymentOrder } from '@/apis/billing'
import { failureText } from '@/apis/config/failures'
import { PaymentFailure, type PayOptionName } from '@/apis/payment'
import type { Step } from '@/app/reports/tracking'
import { isoTime } from '@/utils/clock'
import { choiceFields, keepPaymentFields, placeFields, track, type Fields } from './tracking'

/** Events of an order. `isSelectAll` is in the address if the bill list has opened the page. */
export function orderReports(current: () => BillPaymentOrder, isSelectAll?: string) {
  const place = () => placeFields(current())
  const orderFields = () => {
    const { id, amt, aptBillList } = current()
    const choice = isSelectAll && { is_select_all: Number(isSelectAll) }
    return { order_id: id, ...choiceFields(aptBillList, amt), ...choice, pay_amount: amt }
  }

  const stepOf = (event: Parameters<typeof track>[0]) => (step: Step, fields?: () => Fields) =>
    track(event, step, () => ({ ...place(), ...fields?.() }))
  const ofPayment = stepOf('management_fee_pay_order')
  const ofCancelling = stepOf('management_fee_refund_order')
  const ofAutomaticPayment = stepOf('activate_automatic_payment')

  const paymentFields = (payOption?: PayOptionName) => ({
    ...orderFields(),
    is_auto_alipay: payOption === 'ALIPAY_WITHHOLDING' ? 1 : 0,
    create_time: current().createTime,
  })

  const cancelFields = () => ({
    ...orderFields(),
    apply_time: current().createTime,
    refund_time: isoTime(),
  })

  return {
    shown: () => ofPayment('show', () => ({ create_time: current().createTime })),
    cancellable: () => current().paymentStatus === 'TO_BE_PAID' && ofCancelling('show'),
    offered: () => ofAutomaticPayment('show'),
    started(payOption: PayOptionName) {
      ofPayment('act', () => ({ ...paymentFields(payOption), pay_time: isoTime() }))
      if (payOption !== 'ALIPAY_WITHHOLDING') return
      ofAutomaticPayment('act', () => ({ payment_method: payOption, apply_time: isoTime() }))
    },
    paid(payOption?: PayOptionName) {
      const fields = { ...paymentFields(payOption), payment_method: payOption, pay_time: isoTime() }
      ofPayment('succeed', () => fields)
      keepPaymentFields({ ...place(), ...fields })
    },
    failed(failure: unknown) {
      const payOption = failure instanceof PaymentFailure ? failure.payOption : undefined
      const reason = { payment_method: payOption, fail_reason: failureText(failure) }
      ofPayment('fail', () => ({ ...paymentFields(payOption), ...reason }))
    },
    cancelling() {
      ofPayment(101, orderFields)
      ofCancelling('act', cancelFields)
    },
    cancelled: () => ofCancelling('succeed', cancelFields),
    notCancelled: (failure: unknown) =>
      ofCancelling('fail', () => ({
        ...orderFields(),
        apply_time: current().createTime,
        fail_reason: failureText(failure),
      })),
    invoice: (isAsked: boolean) => ofPayment(isAsked ? 105 : 104),
  }
}
