import { beforeEach, expect, test, vi } from 'vitest'
import { getRoomDelByRoomId, getTenantsByContractStatus } from '@/apis/hiveView'
import { getAuthList } from '@/apis/profile'
import '@/store'
import type { CustomerIdentity } from '@/store/records'
import { getTenantsList, getWorkplaces } from './tenants'

vi.mock('@/apis/hiveView')
vi.mock('@/apis/profile')

const room = (id: string, floorId: string) => ({ id, roomNo: id, floorId })

beforeEach(() => {
  vi.mocked(getTenantsByContractStatus).mockResolvedValue([
    {
      tenant: { id: 't1', brandName: 'One' },
      buildings: [
        { id: 'b1', name: 'Tower 1' },
        { id: 'b2', name: 'Tower 2' },
      ],
      floors: [
        { id: 'f1', buildingId: 'b1' },
        { id: 'f2', buildingId: 'b2' },
      ],
      rooms: [room('r1', 'f1'), room('r2', 'f2'), room('r1', 'f1')],
    },
    { tenant: { id: 't2', brandName: 'Two' }, buildings: [], floors: [], rooms: [] },
  ] as never)
  vi.mocked(getRoomDelByRoomId).mockResolvedValue([{ building: { id: 'b2' } }] as never)
})

test.each([
  [{ buildingId: 'b1' }, { One: ['Tower 1 r1'] }],
  [{ roomId: 'r2' }, { One: ['Tower 2 r2'] }],
  [{}, { One: ['Tower 1 r1', 'Tower 2 r2'], Two: [] }],
  [{ buildingId: 'b3' }, {}],
])('in %j the tenants rent %j', async (place, expected) => {
  const tenants = await getTenantsList({ tenantIds: ['t1', 't2'], ...place })
  const rented = tenants.map(({ tenantName, floors }) => [
    tenantName,
    floors.flatMap(({ rooms }) => rooms).map(({ buildingName, roomNo }) => `${buildingName} ${roomNo}`),
  ])
  expect(Object.fromEntries(rented)).toEqual(expected)
})

test('if a company has offices in two buildings, the one where the user works is offered first', async () => {
  const identity = { status: 2, auditType: 'OFFICE', lbsId: '', companyNumber: 't1', buildingNumber: 'b2' }
  vi.mocked(getAuthList).mockResolvedValue([identity as CustomerIdentity])
  const { buildings } = await getWorkplaces()
  expect(buildings.map(({ id }) => id)).toEqual(['b2', 'b1'])
})
