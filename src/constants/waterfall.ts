/** State of an activity on the home page's waterfall. */
export const WaterfallActivityStatus = {
  NOT_START: 'NOT_START',
  UP_COMING: 'UP_COMING',
  IN_PROGRESS: 'IN_PROGRESS',
  END: 'END',
  CANCELED: 'CANCELED',
} as const
export type WaterfallActivityStatus = keyof typeof WaterfallActivityStatus
