import { expect, test } from 'vitest'
import type { Format } from '@/environment/formats'
import type { CustomerIdentity } from '@/store/records'
import { verifiedFormats } from './identities'

test.each<[identities: string, formats: Format[]]>([
  ['2 RESIDENCE, 2 OFFICE, 2 OFFICE, 2 RETAIL', ['OFFICE', 'RETAIL', 'RESIDENCE']],
  ['2 RESIDENCE, 1 OFFICE, 2 APARTMENT, 4 RETAIL', ['RESIDENCE', 'APARTMENT']],
])('formats of the verified identities in %s', (identities, formats) => {
  const list = identities.split(', ').map((identity) => {
    const [status, auditType] = identity.split(' ')
    return { status: Number(status), auditType } as CustomerIdentity
  })
  expect(verifiedFormats(list)).toEqual(formats)
})
