import { getAreaCodeListAPI, type CallingCode, type CallingCodeGroup } from '@/apis/countryCode'
import { storage } from '@/platform/storage'
import { isPhoneNumber } from '@/utils/patterns'

/** The user's calling code, shared by all phone forms: with the region's name in each language. */
export interface ZoneCode {
  zh: string
  en: string
  areaCode: string
}

const DEFAULT_ZONE_CODE = 'defaultZoneCode'
const MAINLAND = '+86'

export function storedZoneCode(): ZoneCode | undefined {
  return storage.read<ZoneCode>(DEFAULT_ZONE_CODE)
}

export function keepZoneCode({ areaCode, zhName, enName }: CallingCode): ZoneCode {
  const code: ZoneCode = { zh: `${areaCode} ${zhName}`, en: `${areaCode} ${enName}`, areaCode }
  storage.write(DEFAULT_ZONE_CODE, code)
  return code
}

/** What a user has who never chose: the mainland's code, among the common ones. */
export function commonZone(groups: readonly CallingCodeGroup[]): CallingCode | undefined {
  const common = groups.find(({ id }) => id === '@')
  return common?.list.find(({ areaCode }) => areaCode.trim() === MAINLAND)
}

/** Makes sure that there is a code for the forms to start with. */
export async function checkDefaultZoneCode(): Promise<void> {
  if (storedZoneCode()) return
  const zone = commonZone(await getAreaCodeListAPI())
  if (zone) keepZoneCode(zone)
}

/** Only mainland numbers have a form that the app knows. */
export function isWrongNumber(phoneNumber: string): boolean {
  return storedZoneCode()?.areaCode.trim() === MAINLAND && !isPhoneNumber(phoneNumber)
}
