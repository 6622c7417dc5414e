import { getUser, updateUserMes } from '@/apis/profile'
import { getUserInfo } from '@/app/session/session'
import { useAppStore } from '@/store/app'
import type { CustomerUser } from '@/store/records'

export type ProfileChange = Partial<
  Pick<CustomerUser, 'avatar' | 'realName' | 'gender' | 'nickName' | 'birthDate' | 'email'>
>

let latest: Promise<unknown> = Promise.resolve()

/**
 * Changes fields of the user's profile. The service only accepts whole profiles, so the changes are sent one after the
 * other, each based on its latest record: the user may have changed something on another phone.
 */
export function updateProfile(change: ProfileChange): Promise<void> {
  const update = latest.then(() => send(change))
  latest = update.catch(() => undefined)
  return update
}

async function send(change: ProfileChange): Promise<void> {
  const stored = await getUser({ shouldRefreshToken: true, isFresh: true })
  // Only the customer service can change a known birthday. The user may have entered it on another phone.
  const birthDate = stored.birthDate || (change.birthDate ?? '')
  const changed = { ...stored, ...change, birthDate }
  await updateUserMes({ ...changed, name: changed.nickName })
  useAppStore().setUserInfo({ loading: false, data: changed })
  await getUserInfo(false)
}
