import { getParkingList } from '@/apis/parkingSlot'
import { getAuthList } from '@/apis/profile'
import { isVerified } from '@/app/user/identities'
import { useAppStore } from '@/store/app'
import type { CustomerIdentity } from '@/store/records'

/** The account tab has a text for each number. */
export type Lack = '1' | '2' | '3' | '4' | 'unknown'

/**
 * Returns why the user can't see property bills of the current project; undefined if they can. A home or a parking space
 * is enough.
 */
export async function whyNoBills(): Promise<Lack | undefined> {
  const store = useAppStore()
  const { projectId, format } = store.lbsDefault
  const lack = await getAuthList().then(
    (identities) => lackOf(identities, projectId, format),
    () => 'unknown' as const,
  )
  // If the user has left the sign-in page, it doesn't open again.
  if (!lack || !store.isLogin) return lack
  const spaces = await getParkingList().catch(() => [])
  return spaces.some((space) => space.projectId === projectId) ? undefined : lack
}

export function lackOf(
  identities: readonly CustomerIdentity[],
  projectId: string,
  format: string,
): Lack | undefined {
  if (identities.length === 0) return '1'
  const verified = identities.filter(isVerified)
  const here = verified.filter((identity) => identity.projectId === projectId)
  if (!here.some(({ auditType }) => auditType === format)) return '4'
  if (!verified.some(({ auditType }) => auditType !== 'OFFICE')) return '2'
  return here.some(({ authorizer }) => authorizer > 0) ? undefined : '3'
}
