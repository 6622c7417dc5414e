import type { BillPaymentOrder } from '@/apis/billing'
import type { payStatus } from '@/constants/bill'
import { t, wordFor } from '@/lang'

type Order = BillPaymentOrder

export const statusText = (status: payStatus) =>
  wordFor(
    'pages.packageProfile.propertyPayment.billList',
    status === 'TIME_OUT' ? 'TIMEOUT_CANCELLED' : status,
  )

export function cancelText(cancelType: Order['cancelType']): string {
  switch (cancelType) {
    case 'USER_CANCELLED':
    case 'ADMIN_CANCELLED':
    case 'TIMEOUT_CANCELLED':
      return t(`pages.packageProfile.propertyPayment.billList.${cancelType}`)
    default:
      return ''
  }
}

const DEBITS = { ALIPAY: 'ALIPAY_WITHHOLDING', WECHAT: 'WECHATPAY_DIRECT_DEBIT', CASH: undefined } as const

/** Returns how an order was paid. Automatic payments have their own names. */
export function payTypeText({ payType, paymentStatus }: Pick<Order, 'payType' | 'paymentStatus'>): string {
  const name: Order['payType'] | 'ALIPAY_WITHHOLDING' | 'WECHATPAY_DIRECT_DEBIT' | undefined =
    payType && paymentStatus.startsWith('DIRECT_DEBIT') ? DEBITS[payType] : payType
  return name ? wordFor('pages.packageProfile.propertyPayment.billList', name) : ''
}
