/** How a property bill was paid. */
export const payType = { WECHAT: 'WECHAT', ALIPAY: 'ALIPAY', CASH: 'CASH' } as const
export type payType = keyof typeof payType

/** State of the payment of a property bill. */
export const payStatus = {
  PAID: 'PAID',
  TO_BE_PAID: 'TO_BE_PAID',
  CANCEL: 'CANCEL',
  TIME_OUT: 'TIME_OUT',
  DIRECT_DEBIT_PAYING: 'DIRECT_DEBIT_PAYING',
  DIRECT_DEBIT_PAID: 'DIRECT_DEBIT_PAID',
  DIRECT_DEBIT_FAILED: 'DIRECT_DEBIT_FAILED',
} as const
export type payStatus = keyof typeof payStatus

/** The tabs of the bill list. */
export const billStatus = {
  UNPAYBILL: 'UNPAYBILL',
  PAIDBILL: 'PAIDBILL',
  PAYMENTRECORD: 'PAYMENTRECORD',
} as const
export type billStatus = keyof typeof billStatus

const CATEGORY_ICONS = new Map([
  ['M01', 'general/管理费'],
  ['U01', 'general/水费'],
  ['U02', 'general/电费'],
  ['Z16', 'general/日常专项维修资金'],
])

/** `code` is that of a ledger account: the code of a category, and one more character. */
export function getCategoryIcon(code?: string | null): string {
  return CATEGORY_ICONS.get(code?.slice(0, -1) ?? '') ?? 'general/category-other'
}
