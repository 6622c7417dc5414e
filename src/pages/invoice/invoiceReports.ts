import type { InvoiceApplication, InvoiceInfo, InvoiceOrderType } from '@/apis/invoice'
import { tracker, type Step } from '@/app/reports/tracking'
import { t } from '@/lang'
import { isTextRecord } from '@/platform/shapes'
import { isoTime } from '@/utils/clock'
import { kindOf, type InvoicedOrder } from './invoicedOrder'

/* Events of the invoice pages: numbered steps, each with the page that the user came from. */

type Fields = Record<string, unknown>

function report(
  event: 'apply_invoice' | 'invoice_detail',
  step: Step,
  origin: string | undefined,
  fields: () => Fields,
): void {
  tracker(event).track(step, () => ({
    source_type: '详情页',
    source_id: '',
    source_name: '',
    ...readOrigin(origin),
    ...fields(),
  }))
}

/** The text comes from an address, so it may be anything. */
function readOrigin(text = '{}'): Fields {
  try {
    const origin: unknown = JSON.parse(text)
    return isTextRecord(origin) ? origin : {}
  } catch {
    return {}
  }
}

const APPLICATION_STEPS = {
  show: 1,
  submit: 100,
  chooseTitleType: 101,
  deleteTitle: 102,
  pickTitle: 103,
  succeed: 200,
}

export function reportApplication(
  step: keyof typeof APPLICATION_STEPS,
  origin: string | undefined,
  order?: InvoicedOrder,
  application?: InvoiceApplication,
): void {
  report('apply_invoice', APPLICATION_STEPS[step], origin, () => ({
    ...(order && application && applicationFields(order, application)),
    ...(application &&
      ['submit', 'chooseTitleType', 'succeed'].includes(step) &&
      receiverFields(application)),
    ...((step === 'submit' || step === 'succeed') && { apply_time: isoTime() }),
  }))
}

function applicationFields(order: InvoicedOrder, application: InvoiceApplication): Fields {
  const { orderType } = application
  const isPaidFee = orderType === 'BILLING' || orderType === 'REPAIR'
  return {
    type: t(kindOf(orderType).label),
    order_id: order.orderNo,
    order_date: order.orderTime,
    order_total_amount: isPaidFee ? order.paidFee : order.totalFee,
    project_id: order.projectId,
    project_name: orderType === 'REPAIR' ? order.positionItem?.projectName : order.projectName,
    invoice_type: application.invoiceType,
    title_type: application.titleType,
    title_name: application.title,
    tax_number: application.taxNo,
  }
}

const receiverFields = ({ areaCode, email, remark }: InvoiceApplication): Fields => ({
  receive_detail: areaCode ? `${areaCode} ${email}` : email,
  detail: remark,
})

const DETAIL_STEPS = { show: 1, turn: 99, download: 100, openReason: 102 }
const STATUS = { COMPLETED: '1', FAILED: '2', PROCESSING: '3' }

/** `rank` is the number of the visible invoice, starting at 0. */
export function reportInvoices(
  step: keyof typeof DETAIL_STEPS,
  origin: string | undefined,
  type: InvoiceOrderType,
  invoices: readonly InvoiceInfo[],
  rank = 0,
  failReason = '',
): void {
  const [first] = invoices
  if (!first) return
  const titleType = first.customerType === 'COMPANY' ? '2' : '1'
  report('invoice_detail', DETAIL_STEPS[step], origin, () => ({
    type: t(kindOf(type).label),
    invoice_status: STATUS[first.status],
    order_id: first.orderNo,
    bill_id: first.id,
    invoice_quantity: invoices.length > 1 ? invoices.length : 0,
    invoice_list_id: invoices.map(({ id }) => id).join(),
    invoice_list_type: invoices.map(({ invoiceType }) => invoiceType).join(),
    invoice_list_date: invoices.map(({ invoiceTime }) => invoiceTime).join(),
    title_list_type: invoices.map(() => titleType).join(),
    invoice_total_amount: first.totalAmount,
    ...(step !== 'show' && {
      invoice_id: first.id,
      invoice_type: first.invoiceType,
      title_type: titleType,
      invoice_amount: first.totalAmount,
      rank: rank + 1,
      seller: first.sellerName,
      buyer: first.customerName,
    }),
    ...(step === 'openReason' && { fail_reason: failReason }),
    ...((step === 'turn' || step === 'download') && {
      invoice_date: first.invoiceTime,
      invoice_number: first.invoiceNo,
      invoice_code: first.invoiceCode,
    }),
  }))
}
