/** Official names of all invoice types. */
export const INVOICE_TYPES = {
  gvate: '税控电子普通发票',
  svate: '税控电子专用发票',
  gvatq: '数电普通发票',
  svatq: '数电专用发票',
  gvat: '增值税普通发票',
  svat: '增值税专用发票',
  gvatz: '数电增值税纸质普通发票',
  svatz: '数电增值税纸质专用发票',
} as const
export type InvoiceTypeCode = keyof typeof INVOICE_TYPES

/** The invoice types that a user can request, by name. */
export const INVOICE_TYPE: Partial<Record<string, InvoiceTypeCode>> = {
  税控电子普通发票: 'gvate',
  税控电子专用发票: 'svate',
  数电普通发票: 'gvatq',
  数电专用发票: 'svatq',
}
