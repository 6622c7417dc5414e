import { getRoomDirectDebitsInfo } from '@/apis/billing'
import type { Step } from '@/app/reports/tracking'
import { isoTime } from '@/utils/clock'
import { keptPaymentFields, track, type Fields } from './tracking'

/** Sends the events of the payment that led to the result page. Without stored fields, nothing is sent. */
function report(event: Parameters<typeof track>[0], step: Step, extra?: Fields): void {
  const paid = keptPaymentFields()
  if (!paid.unit_id) return
  const isOfPlace = ([name]: [string, unknown]) => /^(project|building|floor|unit)_/.test(name)
  track(event, step, () => ({ ...Object.fromEntries(Object.entries(paid).filter(isOfPlace)), ...extra }))
}

export const reportTap = (button: 'order' | 'home') =>
  report('management_fee_pay_order', button === 'order' ? 102 : 103)

/** Some payment options also set up automatic payment. Reports whether that has worked. */
export async function reportSigning(): Promise<void> {
  const { payment_method, unit_id } = keptPaymentFields()
  if (payment_method !== 'ALIPAY_WITHHOLDING' || typeof unit_id !== 'string') return
  const { signedDirectDebits } = await getRoomDirectDebitsInfo(unit_id)
  const fields = { payment_method, ...(signedDirectDebits && { apply_time: isoTime() }) }
  report('activate_automatic_payment', signedDirectDebits ? 'succeed' : 'fail', fields)
}
