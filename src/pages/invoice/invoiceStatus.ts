import failed from '@/static/img/payment/invoice-failed.svg?url'
import processing from '@/static/img/payment/invoice-processing.svg?url'
import issued from '@/static/img/result/success.png'

/** The statuses of an invoice at the tax office, with their texts. */
export const STATUS = {
  COMPLETED: { picture: issued, colour: '#7db124', text: 'invoiced' },
  PROCESSING: { picture: processing, colour: '#e3a31b', text: 'invoicing' },
  FAILED: { picture: failed, colour: '#b15124', text: 'invoiceFail' },
} as const
