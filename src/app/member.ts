import { getVIPIntegral, type VIPIntegral } from '@/apis/profile'
import { isText, recordOf } from '@/platform/shapes'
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
