import type { MonthParkingCard } from '@/apis/monthlyParking'
import { environment } from '@/environment'
import { RoleFormat } from '@/environment/formats'
import { http } from '@/platform/http'
import { useThemeStore } from '@/store/theme'
import { isPlainRecord } from '@/utils/records'

export const hasExpired = ({ status }: MonthParkingCard) =>
  status === 'EXPIRED' || status === 'EXPIRED_MORE_THAN_ONE_MONTH'

/** In the app a card can be changed a few times; offices have one chance less. */
export function isChangedOut({ version = 0 }: MonthParkingCard): boolean {
  return version >= (useThemeStore().name === RoleFormat.OFFICE ? 2 : 3)
}

const SWITCH = '/xcrm-api/api/1.0/park/accessH5/monthly-parking-modify'

/** Whether cards can be changed in the app at all. Only a clear "yes" of the customer service's system counts. */
export async function areChangesOpen(): Promise<boolean> {
  const reply = await http({ url: environment.CRM_URL + SWITCH, timeout: 5000 }).catch(() => undefined)
  return isPlainRecord(reply?.data) && reply.data.code === 0 && reply.data.data === 1
}
