import { secureStorage } from '@/platform/secureStorage'

const ACCESS_TOKEN = 'ACCESS_TOKEN_V2'
const REFRESH_TOKEN = 'REFRESH_TOKEN_V2'
const LOGIN_TYPE = 'LOGIN_TYPE_V2'

export type LoginType = 'USER' | 'VISITOR'

export interface Tokens {
  access_token: string
  refresh_token: string
}

export const getAccessToken = () => secureStorage.read(ACCESS_TOKEN) ?? ''
export const getRefreshToken = () => secureStorage.read(REFRESH_TOKEN) ?? ''
export const getLoginType = () => secureStorage.read(LOGIN_TYPE) ?? ''
export const isLogin = () => getAccessToken() !== ''

let session = 0

/** Every sign-in and every end of a session begins another number; a renewal goes on with the same. */
export function sessionNumber(): number {
  return session
}

export function startSession(tokens: Tokens, type: LoginType): void {
  session += 1
  keepTokens(tokens)
  void secureStorage.write(LOGIN_TYPE, type)
}

export function keepTokens({ access_token, refresh_token }: Tokens): void {
  void secureStorage.write(ACCESS_TOKEN, access_token)
  void secureStorage.write(REFRESH_TOKEN, refresh_token)
}

export function dropTokens(): void {
  session += 1
  for (const key of [ACCESS_TOKEN, REFRESH_TOKEN, LOGIN_TYPE]) secureStorage.remove(key)
}
