import { post, type RequestConfig, type ResponseEnvelope } from './config/request'
import type { Tokens } from './config/tokens'

const OAUTH = '/oauth/v1'

/** The sign-in pages show failures themselves. */
const SIGN_IN = { requireLogin: false, isAuthRequest: true, isHandleError: false }

export interface TokenResponse extends Tokens {
  /** The site that the service has stored for the user. */
  lbsId?: string
  /** This sign-in has created the account. */
  isNewUser?: boolean
  /** The profile lacks data that WeChat could provide. */
  headEmpty?: boolean
}

export interface WeChatTokenResponse extends TokenResponse {
  /** The code wasn't enough: the user has to share their phone number, too. */
  needLogin?: boolean
  unionId?: string
}

export async function login(body: {
  phoneNumber: string
  verifyCode: string
  areaCode: string
  /** A login code of WeChat. */
  jsCode?: string
}) {
  return post.record<TokenResponse>(`${OAUTH}/auth/phone-login`, body, SIGN_IN)
}

/** Signs in with the phone number that WeChat has encrypted. */
export async function loginByWxOnClick(body: { encryptedData: string; iv: string; jsCode: string }) {
  return post.record<TokenResponse>(`${OAUTH}/auth/authorized-phone-login`, body, SIGN_IN)
}

export async function getLoginTokenByWxCode(jsCode: string) {
  return post.record<WeChatTokenResponse>(`${OAUTH}/auth/openid-login`, { jsCode }, SIGN_IN)
}

export async function updateToken(refreshToken: string) {
  return post.record<TokenResponse>(`${OAUTH}/oauth/renewToken`, { refreshToken }, SIGN_IN)
}

export async function logout() {
  return post.done(`${OAUTH}/auth/logout`, undefined, { isLogout: true, endsAnyway: true })
}

/** Returns the open id, and the union id in `extMap`. */
export async function WxJsOpenId(body: { code: string }, config?: RequestConfig) {
  return post.reply<ResponseEnvelope<string>>(`${OAUTH}/wx/config/openId`, body, config)
}
