import { beforeEach, expect, test, vi } from 'vitest'
import '@/store'
import { http, HttpFailure } from '@/platform/http'
import { showToast } from '@/platform/messages'
import { getUser, getUserOf } from '../profile'
import { get } from './request'
import { keepSessionUser, startSession } from './tokens'

vi.mock('@/platform/http', async (load) => ({ ...(await load<object>()), http: vi.fn() }))
vi.mock('@/platform/messages')

const COMMON_SITES = '/profile/v1/customer/lbs/common'

const answer = (data: unknown) => vi.mocked(http).mockResolvedValue({ statusCode: 200, header: {}, data })
const goOffline = () => vi.mocked(http).mockRejectedValue(new HttpFailure('request:fail net::ERR_FAILED'))

async function signIn(user: string): Promise<void> {
  await startSession({ access_token: `${user}-1`, refresh_token: `${user}-r` }, 'USER')
}

beforeEach(() => {
  localStorage.clear()
  // Only the first of several failures within a short time is shown.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 60_000 })
})

test('a response that was cached for one user is never used for another', async () => {
  await signIn('ann')
  answer(['unknown'])
  await get.list(COMMON_SITES)
  keepSessionUser('ann')
  answer(['1001'])
  await get.list(COMMON_SITES)

  goOffline()
  expect(await get.list(COMMON_SITES)).toEqual(['1001'])
  await signIn('bob')
  await expect(get.list(COMMON_SITES)).rejects.toMatchObject({ errType: 'NETWORK' })
  keepSessionUser('bob')
  await expect(get.list(COMMON_SITES)).rejects.toMatchObject({ errType: 'NETWORK' })
})

test('a user who has just signed in is known after a start without a network', async () => {
  await signIn('ann')
  answer({ code: '000000', data: { id: 'ann' } })
  await getUser({ shouldRefreshToken: true })
  keepSessionUser('ann')
  goOffline()
  expect(await getUser({ shouldRefreshToken: true })).toMatchObject({ id: 'ann' })
})

test('cached responses are never used to identify a new session, or as the base of a changed profile', async () => {
  await signIn('ann')
  answer({ code: '000000', data: { id: 'ann' } })
  await getUser({ shouldRefreshToken: true })
  await getUserOf('ann-2')
  keepSessionUser('ann')
  goOffline()
  await expect(getUserOf('bob-1')).rejects.toMatchObject({ errType: 'NETWORK' })
  await expect(getUser({ isFresh: true })).rejects.toMatchObject({ errType: 'NETWORK' })
})

test('the sign-in page of a Wi-Fi network counts as no network', async () => {
  await signIn('ann')
  keepSessionUser('ann')
  answer(['1001'])
  await get.list(COMMON_SITES)

  answer('<!doctype html><title>Welcome to Hotel Wi-Fi</title>')
  expect(await get.list(COMMON_SITES)).toEqual(['1001'])
  expect(showToast).not.toHaveBeenCalled()
  await expect(get.reply('/oauth/v1/oauth/credit/staging')).rejects.toMatchObject({ errType: 'NETWORK' })
  await vi.waitFor(() => expect(showToast).toHaveBeenCalledOnce())
})
