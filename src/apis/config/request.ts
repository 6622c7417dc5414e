import type { HttpFields, HttpReply, HttpRequest } from '@/platform/http'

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
  /** Any 2xx body counts as success, the session codes aside. */
  skipCodeCheck?: boolean
  /** Milliseconds. */
  timeout?: number
  /** A sign-in or the renewal itself: no gate, no token, a form as body. */
  isAuthRequest?: boolean
  isFormData?: boolean
  /** Success ends the session. */
  isLogout?: boolean
  isUserCancel?: boolean
  /** The call that loads the current user. */
  isGetUserInfo?: boolean
  header?: Record<string, string>
}

type PublicConfig = RequestConfig & { requireLogin: false }
type Data = HttpFields | readonly unknown[] | string | null

/** Calls that need nobody signed in always come with a reply; the others resolve empty when sign-in is abandoned. */
export interface Call {
  <Reply>(url: string, data: Data | undefined, config: PublicConfig): Promise<Reply>
  <Reply>(url: string, data?: Data, config?: RequestConfig): Promise<Reply | undefined>
}

export declare const get: Call
export declare const post: Call
export declare const put: Call
export declare const del: Call
export type { HttpReply, HttpRequest }
