import { environment } from '@/environment'
import type { HttpFields, HttpRequest } from '@/platform/http'
import type { Form } from './answer'

/** The body of a gateway response. `code` "000000" means success. Some services send the data without this envelope. */
export interface ResponseEnvelope<Data = unknown> {
  code: string
  data: Data
  message: string
  /** The message in the app's language. */
  langMessage: string
  extMap?: Record<string, unknown>
}

export interface RequestConfig {
  /** Requires a signed-in user and sends the token. */
  requireLogin?: boolean
  /** If false, failures are not shown to the user. */
  isHandleError?: boolean
  /** Renews an invalid token and sends the request again. */
  shouldRefreshToken?: boolean
  /** The caller handles refusals: `reply` resolves with them, all other functions reject without a message. */
  skipCodeCheck?: boolean
  /** In milliseconds. */
  timeout?: number
  /** For sign-ins and for renewing the token: no session check, no token, and a form as body. */
  isAuthRequest?: boolean
  isFormData?: boolean
  /** A successful response ends the session. */
  isLogout?: boolean
  isUserCancel?: boolean
  /**
   * For requests that end the session: if it is already over, they succeed, and the user doesn't have to sign in again.
   */
  endsAnyway?: boolean
  /** The request that loads the current user. */
  isGetUserInfo?: boolean
  /** Never uses a cached response. */
  isFresh?: boolean
  header?: Record<string, string>
}

export const DEFAULT_CONFIG = {
  requireLogin: true,
  isHandleError: true,
  shouldRefreshToken: true,
  skipCodeCheck: false,
  timeout: 10_000,
}

export interface Call {
  /** A path of the gateway, or a whole address. */
  url: string
  method: NonNullable<HttpRequest['method']>
  data?: HttpFields | readonly unknown[] | string
  form: Form
  config: RequestConfig & typeof DEFAULT_CONFIG
}

const WHOLE_ADDRESS = /^https?:/i

export function addressOf(url: string): string {
  return WHOLE_ADDRESS.test(url) ? url : environment.api + url
}

/** Returns true if the address belongs to the gateway. Only the gateway receives the user's token. */
export function isGateway(url: string): boolean {
  const gateway = new URL(`${environment.api}/`, location.href).href
  return new URL(addressOf(url), location.href).href.startsWith(gateway)
}
