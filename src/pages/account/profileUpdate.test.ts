import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { updateUserMes } from '@/apis/profile'
import { getUserInfo } from '@/app/session'
import { useAppStore } from '@/store/app'
import type { CustomerUser } from '@/store/records'
import { updateProfile } from './profileUpdate'

vi.mock('@/apis/profile')
vi.mock('@/app/session')

const user = { id: '1', nickName: '予安', avatar: 'old.jpg', email: '' } as CustomerUser

beforeEach(() => {
  vi.resetAllMocks()
  setActivePinia(createPinia())
})

test('changes are saved one after the other, each on top of the last', async () => {
  useAppStore().userInfo = { loading: false, data: user }
  vi.mocked(updateUserMes).mockRejectedValueOnce(new Error())
  const results = [{ email: 'lost@x' }, { avatar: 'new.jpg' }, { nickName: 'Ann' }].map(updateProfile)
  const ends = (await Promise.allSettled(results)).map(({ status }) => status)
  expect(ends).toEqual(['rejected', 'fulfilled', 'fulfilled'])
  expect(vi.mocked(updateUserMes).mock.lastCall?.[0]).toMatchObject({
    avatar: 'new.jpg',
    name: 'Ann',
    email: '',
  })
})

test('nothing is saved on top of a record that is not there', async () => {
  await expect(updateProfile({ avatar: 'new.jpg' })).rejects.toThrow()
  expect(updateUserMes).not.toHaveBeenCalled()

  vi.mocked(getUserInfo).mockImplementation(async () => {
    useAppStore().userInfo = { loading: false, data: user }
  })
  await updateProfile({ avatar: 'new.jpg' })
  expect(vi.mocked(updateUserMes).mock.lastCall?.[0]).toMatchObject({ avatar: 'new.jpg', name: '予安' })
})
