import { getAuthList } from '@/apis/profile'
import { isVerified } from '@/app/user/identities'
import { isText, listOf, recordOf } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import type { CustomerIdentity } from '@/store/records'

/** The user's name at each tenant of the current site. */
type Applicant = Pick<CustomerIdentity, 'companyNumber' | 'userName'>

const KEY = 'applyAuthList'
const isApplicants = listOf(recordOf<Applicant>({ companyNumber: isText, userName: isText }))

/** Stores the names for the page with the form. */
export function keepApplicants(identities: readonly Applicant[]): void {
  storage.write(
    KEY,
    identities.map(({ companyNumber, userName }) => ({ companyNumber, userName })),
  )
}

/**
 * A link to the form skips the list. The stored names are then missing or belong to another site, so they are loaded.
 */
export async function getApplicants(tenantIds: readonly string[]): Promise<readonly Applicant[]> {
  const kept = storage.read(KEY, isApplicants) ?? []
  const isKept = (tenantId: string) => kept.some(({ companyNumber }) => companyNumber === tenantId)
  return tenantIds.every(isKept) ? kept : (await getAuthList()).filter(isVerified)
}
