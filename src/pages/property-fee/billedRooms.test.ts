import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { getRoomList, type BillRoom } from '@/apis/billing'
import { getAuthList } from '@/apis/profile'
import { useAppStore } from '@/store/app'
import type { CustomerIdentity } from '@/store/records'
import { findOwnRooms } from './billedRooms'

vi.mock('@/apis/billing')
vi.mock('@/apis/profile')

test('users pay for their parking spaces, and once for each home that they are responsible for', async () => {
  setActivePinia(createPinia())
  useAppStore().isLogin = true
  const room = (roomId: string, type: BillRoom['type'] = 'ROOM') => ({ roomId, type }) as BillRoom
  const identity = (roomNumber: string, authorizer: number) =>
    ({ roomNumber, authorizer }) as CustomerIdentity
  // The user owns "a" and is also its tenant.
  vi.mocked(getRoomList).mockResolvedValue([room('a'), room('a'), room('b'), room('p', 'PARKING')])
  vi.mocked(getAuthList).mockResolvedValue([identity('a', 0), identity('a', 2), identity('b', 0)])
  const { rooms } = await findOwnRooms()
  expect(rooms.map(({ roomId }) => roomId)).toEqual(['a', 'p'])
})
