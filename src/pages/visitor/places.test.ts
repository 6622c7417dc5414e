import { expect, test } from 'vitest'
import type { CustomerIdentity, TenantDetail } from '@/store/records'
import { floorsOf, placesFor } from './places'

const atWork = {
  auditType: 'OFFICE',
  status: 2,
  isExpired: 0,
  buildingNumber: 'b-1',
  companyNumber: 't-1',
  companyName: '远帆科技',
  roomNumber: 'r-1',
  buildingName: '1号楼',
} as CustomerIdentity

test.each<[what: string, identity: Partial<CustomerIdentity>, isOffice: boolean, names: string[]]>([
  ['at work', {}, true, ['远帆科技']],
  ['at home', { auditType: 'APARTMENT' }, false, ['1号楼']],
  ['that isn’t verified yet', { status: 1 }, true, []],
  ['that has expired', { isExpired: 1 }, true, []],
  ['at another site', { buildingNumber: 'b-9' }, true, []],
  ['of a company that may not invite', { companyNumber: 't-9' }, true, []],
  ['in a room that may not invite', { roomNumber: 'r-9' }, false, []],
])('the places to which a user can invite, with an identity %s', (_, identity, isOffice, names) => {
  const allowed = { available: true, tenantIds: ['t-1'], roomIds: ['r-1'] }
  const places = placesFor([{ ...atWork, ...identity }], ['b-1', 'b-2'], allowed, isOffice)
  expect(places.map(({ name }) => name)).toEqual(names)
})

test('an owner who is also the tenant sees the home once', () => {
  const home = { ...atWork, auditType: 'APARTMENT' } as const
  const identities = [home, { ...home, companyNumber: '0' }, { ...home, roomNumber: 'r-2' }]
  const places = placesFor(identities, ['b-1'], { roomIds: ['r-1', 'r-2'] }, false)
  expect(places.map(({ id }) => id)).toEqual(['r-1', 'r-2'])
})

test('a company receives visitors on its own floors, each listed once, but not in the car park', () => {
  const company = {
    tenant: { floorIdSet: ['1', '2', 'parking'] },
    buildings: [
      { id: 'tower', name: '1号楼', formats: 'OFFICE' },
      { id: 'garage', name: '停车场', formats: 'PARKING' },
    ],
    floors: [
      { id: '2', name: '2F', buildingId: 'tower' },
      { id: '1', name: '1F', buildingId: 'tower' },
      { id: '2', name: '2F', buildingId: 'tower' },
      { id: '3', name: '3F', buildingId: 'tower' },
      { id: 'parking', name: 'B2', buildingId: 'garage' },
    ],
  } as unknown as TenantDetail
  expect(floorsOf(company).map(({ floorName }) => floorName)).toEqual(['2F', '1F'])
})
