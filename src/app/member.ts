import { getVIPIntegral, type VIPIntegral } from '@/apis/profile'
import { isNumber, isText, recordOf } from '@/platform/shapes'
import { storage } from '@/platform/storage'

const KEY = 'VIPIntegral'

/** Asks for the user's membership; nothing for users who are no members. Points pages and mini programs read it later. */
export async function loadMember(): Promise<VIPIntegral | null> {
  const member = await getVIPIntegral()
  storage.write(KEY, member ?? undefined)
  return member
}

/** By what the shops know the member, from the last time that he was asked for. */
export function memberCode(): string | undefined {
  return storage.read(KEY, recordOf<Pick<VIPIntegral, 'vipcode'>>({ vipcode: isText }))?.vipcode
}

/** His id at the points service. */
export function memberId(): string | undefined {
  return storage.read(KEY, recordOf<Pick<VIPIntegral, 'tevUserId'>>({ tevUserId: isText }))?.tevUserId
}

/** His points: until the service has answered, those of the last time. Who is no member has none. */
export function memberPoints(answer?: VIPIntegral | null): number | undefined {
  if (answer !== undefined) return answer ? answer.currnentintegral : 0
  const isMember = recordOf<Pick<VIPIntegral, 'currnentintegral'>>({ currnentintegral: isNumber })
  return storage.read(KEY, isMember)?.currnentintegral
}
