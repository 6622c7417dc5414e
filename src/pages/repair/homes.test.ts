import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { getBuildingDataByIds } from '@/apis/hiveView'
import { getAuthList } from '@/apis/profile'
import { useAppStore } from '@/store/app'
import type { CustomerIdentity } from '@/store/records'
import { checkIdentities } from './homes'

vi.mock('@/apis/hiveView')
vi.mock('@/apis/profile')

const home = (id: string) =>
  ({ id, lbsId: '1002', status: 1, auditType: 'APARTMENT', buildingNumber: 'b' }) as CustomerIdentity

test.each([
  ['goes on at once with the homes that are known', ['1'], true],
  ['waits for what the building of a new home offers', ['1', '2'], false],
  ['waits until a home that was left is gone', ['2'], false],
])('the way to a repair %s', async (_, ids, isAtOnce) => {
  setActivePinia(createPinia())
  Object.assign(useAppStore(), { lbsId: '1002', myAuthListApartment: [home('1')] })
  vi.mocked(getAuthList).mockResolvedValue(ids.map(home))
  vi.mocked(getBuildingDataByIds).mockReturnValue(new Promise(() => {}))
  const goOn = vi.fn()
  void checkIdentities().then(goOn)
  await new Promise((resolve) => setTimeout(resolve))
  expect(goOn).toHaveBeenCalledTimes(isAtOnce ? 1 : 0)
})
