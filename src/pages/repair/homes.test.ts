import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { getBuildingDataByIds } from '@/apis/hiveView'
import { getAuthList } from '@/apis/profile'
import { useAppStore } from '@/store/app'
import type { CustomerIdentity } from '@/store/records'
import { checkIdentities, ordersAtHome } from './homes'

vi.mock('@/apis/hiveView')
vi.mock('@/apis/profile')

const home = (id: string) =>
  ({ id, lbsId: '1002', status: 1, auditType: 'APARTMENT', buildingNumber: 'b' }) as CustomerIdentity

test.each([
  ['don’t wait if the user’s homes are the same', ['1'], true],
  ['wait for the building of a new home', ['1', '2'], false],
  ['wait until a former home is removed', ['2'], false],
])('the repair pages %s', async (_, ids, isImmediate) => {
  setActivePinia(createPinia())
  Object.assign(useAppStore(), { lbsId: '1002', myAuthListApartment: [home('1')] })
  vi.mocked(getAuthList).mockResolvedValue(ids.map(home))
  vi.mocked(getBuildingDataByIds).mockReturnValue(new Promise(() => {}))
  const end = vi.fn()
  void checkIdentities().then(end)
  await new Promise((resolve) => setTimeout(resolve))
  expect(end).toHaveBeenCalledTimes(isImmediate ? 1 : 0)
})

test('for a user without homes, no orders are requested, because the service would return everybody’s', async () => {
  setActivePinia(createPinia())
  vi.mocked(getAuthList).mockResolvedValue([])
  vi.mocked(getBuildingDataByIds).mockResolvedValue([])
  const ask = vi.fn()
  await ordersAtHome(ask)
  expect(ask).not.toHaveBeenCalled()
})
