import { effectScope } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { getOrderQrCode } from '@/apis/flexibleSpace'
import { useInvitationCode } from './useInvitationCode'

vi.mock('@/apis/flexibleSpace')
const ask = vi.mocked(getOrderQrCode)

beforeEach(() => {
  vi.useFakeTimers()
  ask.mockResolvedValue({ securedQrCode: 'first' })
})

async function openCode() {
  const code = effectScope().run(() => useInvitationCode('1'))!
  await code.renew()
  return code
}

test('an expired code doesn’t return when its renewal fails', async () => {
  const code = await openCode()
  vi.advanceTimersByTime(299_000)
  expect(code.picture.value).toBe('first')
  vi.advanceTimersByTime(1000)
  expect([code.picture.value, code.reason.value]).toEqual(['', 'over'])

  ask.mockRejectedValueOnce({ statusCode: 503 })
  await expect(code.renew()).rejects.toBeDefined()
  expect(code.picture.value).toBe('')
  await code.renew()
  expect(code.picture.value).toBe('first')
})

test('a code also expires while the phone sleeps', async () => {
  const code = await openCode()
  // Timers pause meanwhile.
  vi.setSystemTime(Date.now() + 3600_000)
  vi.advanceTimersByTime(1000)
  expect([code.picture.value, code.reason.value]).toEqual(['', 'over'])
})

test('a code without a picture means that it is too early', async () => {
  ask.mockResolvedValue({ securedQrCode: '' })
  const code = await openCode()
  expect([code.picture.value, code.reason.value]).toEqual(['', 'early'])
})

test.each([
  [{ code: 'TRAVEL_PERMISSION_INVALID', statusCode: 200 }, '', 'over'],
  [{ code: 'TRAVEL_NOT_STARTED', statusCode: 200 }, '', 'early'],
  [{ statusCode: 503 }, 'first', undefined],
])('after the failure %j, a valid code shows the picture "%s"', async (failure, picture, reason) => {
  const code = await openCode()
  ask.mockRejectedValueOnce(failure)
  await expect(code.renew()).rejects.toBe(failure)
  expect([code.picture.value, code.reason.value]).toEqual([picture, reason])
})
