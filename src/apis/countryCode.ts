import { get, post } from './config/request'

const COUNTRY_CODES = '/profile/v1/country/codes'

export interface CallingCode {
  /** "+86", perhaps with blanks around it. */
  areaCode: string
  zhName: string
  enName: string
}

export interface CallingCodeGroup {
  /** A letter, or "@" for the common codes. */
  id: string
  list: CallingCode[]
}

export async function getAreaCodeListAPI() {
  return get.list<CallingCodeGroup>(`${COUNTRY_CODES}/list`, undefined, { requireLogin: false })
}

export async function getAreaNameByCodeAPI({ areaCode }: { areaCode: string }) {
  return post.record<CallingCode>(`${COUNTRY_CODES}/detail`, { areaCode })
}
