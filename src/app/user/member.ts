import { getVIPIntegral, type VIPIntegral } from '@/apis/profile'
import { isNumber, isText, recordOf } from '@/platform/shapes'
import { storage } from '@/platform/storage'

const KEY = 'VIPIntegral'

/** The numbers of the latest request, and of the one whose response is stored. */
let latest = 0
let stored = 0

/**
 * Loads the user's membership; null for users who aren't members. Stored for points pages and mini programs, unless a
 * later request has responded first: it may be about another site, whose members have other codes.
 */
export async function loadMember(): Promise<VIPIntegral | null> {
  const request = (latest += 1)
  const member = await getVIPIntegral()
  if (request > stored) {
    stored = request
    storage.write(KEY, member ?? undefined)
  }
  return member
}

/** The member's code in shops, as it was last loaded. */
export function memberCode(): string | undefined {
  return storage.read(KEY, recordOf<Pick<VIPIntegral, 'vipcode'>>({ vipcode: isText }))?.vipcode
}

/** The member's id in the points service. */
export function memberId(): string | undefined {
  return storage.read(KEY, recordOf<Pick<VIPIntegral, 'tevUserId'>>({ tevUserId: isText }))?.tevUserId
}

/**
 * The member's points. While the service hasn't responded, their number from the last time, if there is one. 0 for
 * users who aren't members.
 */
export function memberPoints(answer?: VIPIntegral | null): number | undefined {
  if (answer !== undefined) return answer ? answer.currnentintegral : 0
  const isMember = recordOf<Pick<VIPIntegral, 'currnentintegral'>>({ currnentintegral: isNumber })
  return storage.read(KEY, isMember)?.currnentintegral
}
