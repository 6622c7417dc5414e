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

export const readApplicants = (): Applicant[] => storage.read(KEY, isApplicants) ?? []
