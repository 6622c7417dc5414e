import type { MonthParkingCard } from '@/apis/monthlyParking'
import { environment } from '@/environment'
import { RoleFormat } from '@/environment/formats'
import { http } from '@/platform/http'
import { useThemeStore } from '@/store/theme'
import { isPlainRecord } from '@/utils/records'

export const hasExpired = ({ status }: MonthParkingCard) =>
  status === 'EXPIRED' || status === 'EXPIRED_MORE_THAN_ONE_MONTH'

/** Returns true if the card has reached its maximum number of changes. At offices, one change fewer is allowed. */
export function isChangedOut({ version = 0 }: MonthParkingCard): boolean {
  return version >= (useThemeStore().name === RoleFormat.OFFICE ? 2 : 3)
}

const SWITCH = '/xcrm-api/api/1.0/park/accessH5/monthly-parking-modify'

/**
 * Returns whether cards can be changed in the app. If the customer service's system doesn't clearly say yes, they can't.
 */
export async function areChangesOpen(): Promise<boolean> {
  const reply = await http({ url: environment.CRM_URL + SWITCH, timeout: 5000 }).catch(() => undefined)
  return isPlainRecord(reply?.data) && reply.data.code === 0 && reply.data.data === 1
}
