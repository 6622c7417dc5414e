import { get, post } from './config/request'

const SEND = '/profile/v1/send/sms'

export interface Captcha {
  /** Identifies the captcha when the user's answer is sent. */
  key: string
  /** The source of the picture. */
  image: string
}

export async function sendRegisterImageCode() {
  return get.record<Captcha>(`${SEND}/verify_image_code`, {}, { requireLogin: false })
}

export async function getSmsLoginCode(body: {
  phoneNumber: string
  areaCode: string
  key: string
  imageCode: string
}) {
  return post.done(`${SEND}/register`, body, { requireLogin: false })
}

export async function getSmsUpdatePhoneCode(phoneNumber: string) {
  return post.done(`${SEND}/modify/phone`, { phoneNumber })
}

export async function getSmsResetPass(phoneNumber: string) {
  return get.done(`${SEND}/reset-password`, { phoneNumber })
}

export async function getSmsInvalidAccount(phoneNumber: string, areaCode?: string) {
  return get.done(`${SEND}/invalid`, { phoneNumber, areaCode })
}
