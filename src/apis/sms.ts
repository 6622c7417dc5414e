import { get, post, type ResponseEnvelope } from './config/request'

const SEND = '/profile/v1/send/sms'

export interface Captcha {
  /** Names the captcha when it is answered. */
  key: string
  /** Source of the picture. */
  image: string
}

export async function sendRegisterImageCode() {
  return get<Captcha>(`${SEND}/verify_image_code`, {}, { requireLogin: false })
}

export async function getSmsLoginCode(body: {
  phoneNumber: string
  areaCode: string
  key: string
  imageCode: string
}) {
  return post<ResponseEnvelope>(`${SEND}/register`, body, { requireLogin: false })
}

export async function getSmsUpdatePhoneCode(phoneNumber: string) {
  return post<ResponseEnvelope>(`${SEND}/modify/phone`, { phoneNumber })
}

export async function getSmsRessetPass(phoneNumber: string) {
  return get<ResponseEnvelope>(`${SEND}/reset-password`, { phoneNumber })
}

export async function getSmsInvalidAccount(phoneNumber: string, areaCode: string) {
  return get<ResponseEnvelope>(`${SEND}/invalid`, { phoneNumber, areaCode })
}
