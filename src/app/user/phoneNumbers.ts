import type { CallingCode, CallingCodeGroup } from '@/apis/countryCode'
import { t } from '@/lang'
import { isText, recordOf } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { isPhoneNumber } from '@/utils/patterns'

/**
 * A country code for phone numbers, with the region's name in each language. All phone forms share the user's choice.
 */
export interface ZoneCode {
  zh: string
  en: string
  areaCode: string
}

const DEFAULT_ZONE_CODE = 'defaultZoneCode'
export const MAINLAND: ZoneCode = { zh: '+86 中国大陆', en: '+86 Chinese Mainland', areaCode: '+86' }

const isCode = (value: unknown): value is string => isText(value) && value.trim() !== ''
const isZoneCode = recordOf<ZoneCode>({ zh: isText, en: isText, areaCode: isCode })

/** The code that the user has chosen, if any. */
export function storedZoneCode(): ZoneCode | undefined {
  return storage.read(DEFAULT_ZONE_CODE, isZoneCode)
}

/** The default code of phone forms. There always is one, even if the list of codes can't be loaded. */
export const zoneCode = () => storedZoneCode() ?? MAINLAND

export function keepZoneCode(zone: CallingCode): ZoneCode {
  const code = zoneCodeOf(zone)
  storage.write(DEFAULT_ZONE_CODE, code)
  return code
}

export function zoneCodeOf({ areaCode, zhName, enName }: CallingCode): ZoneCode {
  return { zh: `${areaCode} ${zhName}`.trim(), en: `${areaCode} ${enName}`.trim(), areaCode }
}

/** Returns the entry for mainland China from the group of common codes. */
export function commonZone(groups: readonly CallingCodeGroup[]): CallingCode | undefined {
  const common = groups.find(({ id }) => id === '@')
  return common?.list.find(({ areaCode }) => areaCode.trim() === MAINLAND.areaCode)
}

/**
 * Returns a phone number without country code and separators, in normal digits. Phones fill in "+8613800000001" or
 * "008613800000001", and users write "138 0000 0001" or "138-0000-0001".
 */
export function plainNumber(text: string, { areaCode }: Pick<ZoneCode, 'areaCode'> = zoneCode()): string {
  const digits = text.normalize('NFKC').replace(/[\s().\p{Pd}\p{Cf}]/gu, '')
  const number = digits.replace(/^00/, '+')
  const code = areaCode.trim()
  return number.startsWith(code) ? number.slice(code.length) : number
}

/** The app only knows the form of mainland numbers. Others are wrong if they begin with another country code. */
export function isWrongNumber(phoneNumber: string, zone: Pick<ZoneCode, 'areaCode'> = zoneCode()): boolean {
  const number = plainNumber(phoneNumber, zone)
  const code = zone.areaCode.trim()
  return code === MAINLAND.areaCode ? !isPhoneNumber(number) : code !== '' && number.startsWith('+')
}

/** Numbers of other regions are only wrong if their country code isn't the chosen one. */
export function wrongNumberText({ areaCode }: Pick<ZoneCode, 'areaCode'> = zoneCode()): string {
  const isMainland = areaCode.trim() === MAINLAND.areaCode
  return t(isMainland ? 'pages.login.errPhoneNumberInvalid' : 'components.halfDialog.areaCodeTitle')
}
