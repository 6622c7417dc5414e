export const EMAIL_REG =
  /^([^<>()[\]\\.,;:\s@"]+(\.[^<>()[\]\\.,;:\s@"]+)*|".+")@(\[\d{1,3}(\.\d{1,3}){3}\]|([a-zA-Z\d-]+\.)+[a-zA-Z]{2,})$/

/** A mainland mobile number. */
export const PHONE_REG = /^1\d{10}$/

export function isPhoneNumber(text: string): boolean {
  return PHONE_REG.test(text)
}

export const PASSWORD_REG = /^(?!\d+$)(?![a-zA-Z]+$)[a-zA-Z\d]{8,30}$/

export const IDCARD_REG = /^[1-9]\d{5}(18|19|20)\d{2}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dXx]$/
export const PASSPORT_REG = /^[a-zA-Z\d]{0,18}$/
/** Hong Kong and Macao permit. */
export const HKM_REG = /^[HM]\d{10}$/
/** Taiwan permit. */
export const TW_REG = /^\d{10}$/
/** Begins with the code of a region. */
export const DRIVE_LICENSE_RSG = /^(1[1-9]|[2-5]\d|6[0-5]|8[12])\d{10}$/
export const OLD_FOREIGN_PERMANENT_RESIDENT_IDCARD_REG =
  /^[a-zA-Z]{3}\d{6}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{2}$/
export const NEW_FOREIGN_PERMANENT_RESIDENT_IDCARD_REG =
  /^9\d{5}(19|20)\d{2}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dXx]$/
export const OTHER_REG = /^[\u4e00-\u9fa5a-zA-Z\d]{1,30}$/
