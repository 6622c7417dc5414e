/** State of an activity in the waterfall, the home page's feed in two columns. */
export const WaterfallActivityStatus = {
  NOT_START: 'NOT_START',
  UP_COMING: 'UP_COMING',
  IN_PROGRESS: 'IN_PROGRESS',
  END: 'END',
  CANCELED: 'CANCELED',
} as const
export type WaterfallActivityStatus = keyof typeof WaterfallActivityStatus
