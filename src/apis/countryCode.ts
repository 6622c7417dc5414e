import { get, post } from './config/request'
import type { Sent } from './config/sent'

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
  const url = `${COUNTRY_CODES}/list`
  const groups = await get.list<Sent<CallingCodeGroup, 'id'>>(url, undefined, { requireLogin: false })
  return groups.map(({ id, list = [] }): CallingCodeGroup => ({ id, list }))
}

/** Of a code that the service doesn't know the region has no name. */
export async function getAreaNameByCodeAPI({ areaCode }: { areaCode: string }): Promise<CallingCode> {
  const known = await post.optional<Partial<CallingCode>>(`${COUNTRY_CODES}/detail`, { areaCode })
  return { zhName: '', enName: '', ...known, areaCode: known?.areaCode || areaCode }
}
