import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { getUser, updateUserMes } from '@/apis/profile'
import type { CustomerUser } from '@/store/records'
import { updateProfile } from './profileUpdate'

vi.mock('@/apis/profile')
vi.mock('@/app/session/session')

/** The record that the service has stored. */
let user: CustomerUser

beforeEach(() => {
  setActivePinia(createPinia())
  user = { id: '1', nickName: '予安', avatar: 'old.jpg', email: '' } as CustomerUser
  vi.mocked(getUser).mockImplementation(async () => user)
  vi.mocked(updateUserMes).mockImplementation(async ({ name, ...update }) => {
    user = { ...user, ...update, nickName: name } as CustomerUser
  })
})

test("changes are saved one after the other, each based on the service's latest record", async () => {
  vi.mocked(updateUserMes).mockRejectedValueOnce(new Error())
  const results = [{ email: 'lost@x' }, { avatar: 'new.jpg' }, { nickName: 'Ann' }].map(updateProfile)
  const ends = (await Promise.allSettled(results)).map(({ status }) => status)
  expect(ends).toEqual(['rejected', 'fulfilled', 'fulfilled'])
  expect(user).toMatchObject({ avatar: 'new.jpg', nickName: 'Ann', email: '' })

  Object.assign(user, { nickName: 'changed on another phone', birthDate: '1990-01-01' })
  await updateProfile({ email: 'ann@x' })
  // Only the customer service can change a birthday.
  await updateProfile({ birthDate: '1997-01-01' })
  expect(user).toMatchObject({
    nickName: 'changed on another phone',
    email: 'ann@x',
    birthDate: '1990-01-01',
  })
})

test("nothing is saved if the latest record can't be loaded", async () => {
  vi.mocked(getUser).mockRejectedValue(new Error())
  await expect(updateProfile({ avatar: 'new.jpg' })).rejects.toThrow()
  expect(updateUserMes).not.toHaveBeenCalled()
})
