import { expect, test } from 'vitest'
import type { CustomerIdentity } from '@/store/records'
import { lackOf, type Lack } from './billAccess'

const identity = (change: Partial<CustomerIdentity>) =>
  ({
    status: 2,
    isExpired: 0,
    auditType: 'APARTMENT',
    projectId: 'here',
    authorizer: 1,
    ...change,
  }) as CustomerIdentity
const home = identity({})
const desk = identity({ auditType: 'OFFICE' })

test.each<[who: string, identities: CustomerIdentity[], format: string, lack: Lack | undefined]>([
  ['an authorised resident', [home], 'APARTMENT', undefined],
  ['a user without an identity', [], 'APARTMENT', '1'],
  ['an applicant', [identity({ status: 1 })], 'APARTMENT', '4'],
  ['a resident whose identity has expired', [identity({ isExpired: 1 })], 'APARTMENT', '4'],
  ['a resident of another project', [identity({ projectId: 'there' })], 'APARTMENT', '4'],
  ['an employee in an office project', [desk], 'OFFICE', '2'],
  ['an employee who lives in another project', [desk, identity({ projectId: 'there' })], 'OFFICE', undefined],
  ['a member of the family', [identity({ authorizer: 0 })], 'APARTMENT', '3'],
])('the access to bills for %s', (_, identities, format, lack) => {
  expect(lackOf(identities, 'here', format)).toBe(lack)
})
