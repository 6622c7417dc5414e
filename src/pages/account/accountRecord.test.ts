import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { getLbsCity } from '@/apis/hiveView'
import { getUnreadNum } from '@/apis/messageCenter'
import { getAuthListVersion2, getVIPIntegral } from '@/apis/profile'
import { useAppStore } from '@/store/app'
import { loadAccount } from './accountRecord'

vi.mock('@/apis/cms')
vi.mock('@/apis/hiveView')
vi.mock('@/apis/messageCenter')
vi.mock('@/apis/parkingSlot')
vi.mock('@/apis/profile')
vi.mock('@/app/session')
vi.mock('@/app/unread')

const reply = <Data>(data: Data) => ({ code: '000000', data, message: '', langMessage: '' })

beforeEach(() => {
  vi.clearAllMocks()
  setActivePinia(createPinia())
  useAppStore().isLogin = true
})

test('a failed city list or member record takes nothing else with it', async () => {
  vi.mocked(getLbsCity).mockRejectedValue(new Error())
  vi.mocked(getVIPIntegral).mockRejectedValue(new Error())
  vi.mocked(getUnreadNum).mockResolvedValue(reply({ totalUnreadNum: 6 } as never))
  const account = loadAccount()
  await vi.waitFor(() => expect(account).toMatchObject({ isMenuReady: true, unread: 6, mallId: '' }))
})

test('who leaves the sign-in that an expired session asks for is not asked again', async () => {
  vi.mocked(getVIPIntegral).mockImplementation(async () => {
    useAppStore().isLogin = false
    return undefined
  })
  const account = loadAccount()
  await vi.waitFor(() => expect(account.isMenuReady).toBe(true))
  expect(getAuthListVersion2).toHaveBeenCalledOnce()
  expect(getUnreadNum).not.toHaveBeenCalled()
})
