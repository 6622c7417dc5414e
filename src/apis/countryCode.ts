import { get, post } from './config/request'
import type { Sent } from './config/sent'

const COUNTRY_CODES = '/profile/v1/country/codes'

export interface CallingCode {
  /** "+86", sometimes with spaces around it. */
  areaCode: string
  zhName: string
  enName: string
}

export interface CallingCodeGroup {
  /** A letter, or "@" for the common codes. */
  id: string
  list: CallingCode[]
}

/** A region that has a name in only one language uses it in both. */
const complete = ({ areaCode = '', zhName, enName }: Partial<CallingCode>): CallingCode => ({
  areaCode,
  zhName: zhName ?? enName ?? '',
  enName: enName ?? zhName ?? '',
})

export async function getAreaCodeListAPI() {
  const url = `${COUNTRY_CODES}/list`
  const groups = await get.list<Sent<CallingCodeGroup, 'id'>>(url, undefined, { requireLogin: false })
  return groups.map(({ id, list = [] }): CallingCodeGroup => ({ id, list: list.map(complete) }))
}

/** Returns a region without names if the service doesn't know the code. */
export async function getAreaNameByCodeAPI({ areaCode }: { areaCode: string }): Promise<CallingCode> {
  const known = await post.optional<Partial<CallingCode>>(`${COUNTRY_CODES}/detail`, { areaCode })
  return complete({ ...known, areaCode: known?.areaCode || areaCode })
}
