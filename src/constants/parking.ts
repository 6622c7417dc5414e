export const LicensePlateType = {
  SPECIAL_CAR_NO: 'SPECIAL_CAR_NO',
  ORDINARY_CAR_NO: 'ORDINARY_CAR_NO',
  NEW_ENERGY_CAR_NO: 'NEW_ENERGY_CAR_NO',
} as const
export type LicensePlateType = keyof typeof LicensePlateType

/** ONLINE: the user pays. OFFLINE: the user's company transfers the money. */
export const MonthParkingPaymentType = { ONLINE: 'ONLINE', OFFLINE: 'OFFLINE' } as const
export type MonthParkingPaymentType = keyof typeof MonthParkingPaymentType

export const MonthParkingType = { FIXED: 'FIXED', TEMPORARY: 'TEMPORARY' } as const
export type MonthParkingType = keyof typeof MonthParkingType

/** State of an application for a monthly card. The last two are reasons to refuse a new application. */
export const MonthParkingStatus = {
  PENDING: 'PENDING',
  TO_BE_CONFIRMED: 'TO_BE_CONFIRMED',
  PAID: 'PAID',
  INVALID: 'INVALID',
  EXIST_PROGRESSING_MONTH_CARD: 'EXIST_PROGRESSING_MONTH_CARD',
  EXIST_EFFECTIVE_MONTH_CARD: 'EXIST_EFFECTIVE_MONTH_CARD',
} as const
export type MonthParkingStatus = keyof typeof MonthParkingStatus

export const MonthParkingCardStatus = {
  VALID_SOON: 'VALID_SOON',
  VALID: 'VALID',
  NOT_VALID: 'NOT_VALID',
  INVALID_SOON: 'INVALID_SOON',
  EXPIRED_SOON: 'EXPIRED_SOON',
  EXPIRED: 'EXPIRED',
  EXPIRED_MORE_THAN_ONE_MONTH: 'EXPIRED_MORE_THAN_ONE_MONTH',
} as const
export type MonthParkingCardStatus = keyof typeof MonthParkingCardStatus
