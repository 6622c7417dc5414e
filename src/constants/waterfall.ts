/** State of an event in the waterfall, the coupons, events and articles on the home page. */
export const WaterfallActivityStatus = {
  NOT_START: 'NOT_START',
  UP_COMING: 'UP_COMING',
  IN_PROGRESS: 'IN_PROGRESS',
  END: 'END',
  CANCELED: 'CANCELED',
} as const
export type WaterfallActivityStatus = keyof typeof WaterfallActivityStatus
