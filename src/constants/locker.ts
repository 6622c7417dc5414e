/** What the popup on the locker page shows. */
export const LOCKER_POPUP_STATUS = {
  NOT_APPLY: 'NOT_APPLY',
  APPLIED: 'APPLIED',
  APPLY_SUCCESS: 'APPLY_SUCCESS',
  APPLY_FAIL: 'APPLY_FAIL',
  OPEN_SUCCESS: 'OPEN_SUCCESS',
  OPEN_FAIL: 'OPEN_FAIL',
  EXCEED_TIME_LIMIT: 'EXCEED_TIME_LIMIT',
  TIP: 'TIP',
  RETURN: 'RETURN',
  RETURN_FAIL: 'RETURN_FAIL',
  ABNORMAL: 'ABNORMAL',
} as const
export type LOCKER_POPUP_STATUS = keyof typeof LOCKER_POPUP_STATUS

/** State of one use of a locker. */
export const LOCKER_STATUS = { USING: 'USING', RETURNED: 'RETURNED', EXPIRED: 'EXPIRED' } as const
export type LOCKER_STATUS = keyof typeof LOCKER_STATUS

/** Error codes of the locker service. */
export const LOCKER_API_CODE_STATUS = {
  USED: '400041',
  NO_USE: '400042',
  OPEN_FAIL: '400043',
  RETURN_FAIL: '400044',
  APPLY_FAIL: '400045',
} as const
