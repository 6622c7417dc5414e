import { environment } from '@/environment'
import type { HttpFields, HttpRequest } from '@/platform/http'
import type { Form } from './answer'

/** The body of a gateway reply. `code` "000000" is success; some services answer with the bare data instead. */
export interface ResponseEnvelope<Data = unknown> {
  code: string
  data: Data
  message: string
  /** The message in the app's language. */
  langMessage: string
  extMap?: Record<string, unknown>
}

export interface RequestConfig {
  /** The call needs a signed-in user and carries the token. */
  requireLogin?: boolean
  /** A failure may be shown to the user. */
  isHandleError?: boolean
  /** An invalid token is renewed and the call sent again. */
  shouldRefreshToken?: boolean
  /** Refusals are the caller's business: `reply` resolves with them, everything else rejects without a message. */
  skipCodeCheck?: boolean
  /** Milliseconds. */
  timeout?: number
  /** A sign-in or the renewal itself: no gate, no token, a form as body. */
  isAuthRequest?: boolean
  isFormData?: boolean
  /** Success ends the session. */
  isLogout?: boolean
  isUserCancel?: boolean
  /** The session was to end with it: where that is over already, it is done, and nobody has to sign in. */
  endsAnyway?: boolean
  /** The call that loads the current user. */
  isGetUserInfo?: boolean
  /** Only an answer of now serves, not the last one that was kept. */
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
  /** A path under the gateway, or a whole address. */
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

/** Only the gateway gets the user's token, also when a whole address is called. */
export function isGateway(url: string): boolean {
  const gateway = new URL(`${environment.api}/`, location.href).href
  return new URL(addressOf(url), location.href).href.startsWith(gateway)
}
