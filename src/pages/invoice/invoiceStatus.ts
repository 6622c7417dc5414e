import failed from '@/static/img/payment/invoice-failed.svg?url'
import processing from '@/static/img/payment/invoice-processing.svg?url'
import issued from '@/static/img/result/success.png'

/** How far the tax office has got with an invoice; the texts are those of the invoice's page. */
export const STATUS = {
  COMPLETED: { picture: issued, colour: '#7db124', text: 'invoiced' },
  PROCESSING: { picture: processing, colour: '#e3a31b', text: 'invoicing' },
  FAILED: { picture: failed, colour: '#b15124', text: 'invoiceFail' },
} as const
