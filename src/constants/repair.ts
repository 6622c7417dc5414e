/** How a repair is paid for: with the monthly bill, in the app, or at the property office. */
export const PAYMENT_TYPE = { BILL: 'BILL', ONLINE_PAY: 'ONLINE_PAY', OFFLINE_PAY: 'OFFLINE_PAY' } as const
export type PAYMENT_TYPE = keyof typeof PAYMENT_TYPE
