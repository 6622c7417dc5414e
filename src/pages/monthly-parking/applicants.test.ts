import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { getAuthList } from '@/apis/profile'
import type { Format } from '@/environment/formats'
import { useAppStore } from '@/store/app'
import type { CustomerIdentity, Lbs } from '@/store/records'
import { holderOf } from './applicants'

vi.mock('@/apis/profile')

const identity = (projectId: string, companyNumber: string, auditType: Format) =>
  ({ projectId, companyNumber, auditType, status: 2 }) as CustomerIdentity

/** The user owns two homes without a tenant, and lives in one that their company rents. */
const IDENTITIES = [
  identity('2', '0', 'APARTMENT'),
  identity('1', '0', 'APARTMENT'),
  identity('1', 't-1', 'OFFICE'),
  identity('1', 't-1', 'APARTMENT'),
]

test.each([
  ['', '1', undefined],
  ['0', '1', undefined],
  ['t-1', '1', undefined],
  ['0', '3', '1'],
])(
  'the card of a home with the tenant "%s" belongs to that home while the app is in project %s',
  async (tenantId, current, projectId) => {
    setActivePinia(createPinia())
    useAppStore().lbsDefault = { projectId: current, format: 'APARTMENT' } as Lbs
    vi.mocked(getAuthList).mockResolvedValue(IDENTITIES)
    const card = { tenantId, applyType: 'APARTMENT', projectId } as const
    expect(await holderOf(card)).toMatchObject({ projectId: '1', auditType: 'APARTMENT' })
  },
)
