import { getAuthList } from '@/apis/profile'
import { isVerified } from '@/app/identities'
import { isText, listOf, recordOf } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import type { CustomerIdentity } from '@/store/records'

/** What the tenants of the current site call the user. */
type Applicant = Pick<CustomerIdentity, 'companyNumber' | 'userName'>

const KEY = 'applyAuthList'
const isApplicants = listOf(recordOf<Applicant>({ companyNumber: isText, userName: isText }))

/** For the page on which the application is written. */
export function keepApplicants(identities: readonly Applicant[]): void {
  storage.write(
    KEY,
    identities.map(({ companyNumber, userName }) => ({ companyNumber, userName })),
  )
}

/** A link leads to that page past the list, which then has kept nobody, or those of another site. */
export async function getApplicants(tenantIds: readonly string[]): Promise<readonly Applicant[]> {
  const kept = storage.read(KEY, isApplicants) ?? []
  const isKept = (tenantId: string) => kept.some(({ companyNumber }) => companyNumber === tenantId)
  return tenantIds.every(isKept) ? kept : (await getAuthList()).filter(isVerified)
}
