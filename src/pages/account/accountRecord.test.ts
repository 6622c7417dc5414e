import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { getHomePageSettingAPI } from '@/apis/cms'
import { getLbsCity } from '@/apis/hiveView'
import { getUnreadNum, type UnreadCounts } from '@/apis/messageCenter'
import { getParkingList } from '@/apis/parkingSlot'
import { getAuthListVersion2, getVIPIntegral, type VIPIntegral } from '@/apis/profile'
import { useAppStore } from '@/store/app'
import { loadAccount } from './accountRecord'

vi.mock('@/apis/cms')
vi.mock('@/apis/hiveView')
vi.mock('@/apis/messageCenter')
vi.mock('@/apis/parkingSlot')
vi.mock('@/apis/profile')
vi.mock('@/app/session/session')

const member = { gradeName: 'Gold' } as VIPIntegral

beforeEach(() => {
  setActivePinia(createPinia())
  vi.mocked(getLbsCity).mockResolvedValue([])
  vi.mocked(getHomePageSettingAPI).mockResolvedValue([])
  vi.mocked(getVIPIntegral).mockResolvedValue(member)
  vi.mocked(getAuthListVersion2).mockResolvedValue([])
  vi.mocked(getParkingList).mockResolvedValue([])
  vi.mocked(getUnreadNum).mockResolvedValue({ totalUnreadNum: 6 } as UnreadCounts)
})

test("a part that fails keeps its last value and doesn't affect the others", async () => {
  useAppStore().isLogin = true
  vi.mocked(getLbsCity).mockRejectedValue(new Error())
  const first = await loadAccount()
  expect(first).toMatchObject({ mallId: '', member, unread: 6, content: [] })
  expect(useAppStore().hasUnread).toBe(true)

  vi.mocked(getVIPIntegral).mockRejectedValue(new Error())
  vi.mocked(getHomePageSettingAPI).mockRejectedValue(new Error())
  vi.mocked(getUnreadNum).mockResolvedValue({ totalUnreadNum: 0 } as UnreadCounts)
  expect(await loadAccount(first)).toMatchObject({ member, unread: 0, content: [] })
  expect((await loadAccount()).content).toBeNull()
})

test('a slow part delays nothing and is filled in later', async () => {
  vi.useFakeTimers()
  useAppStore().isLogin = true
  let answer: (known: VIPIntegral) => void = () => {}
  vi.mocked(getVIPIntegral).mockReturnValue(new Promise((resolve) => (answer = resolve)))
  const loading = loadAccount()
  await vi.advanceTimersByTimeAsync(3000)
  const account = await loading
  expect(account).toMatchObject({ member: null, unread: 6 })
  answer(member)
  await vi.advanceTimersByTimeAsync(0)
  expect(account).toMatchObject({ member })
})

test('for a guest, nothing is requested that needs a sign-in', async () => {
  expect(await loadAccount()).toMatchObject({ member: null, unread: 0 })
  expect(getVIPIntegral).not.toHaveBeenCalled()
  expect(getUnreadNum).not.toHaveBeenCalled()
})
