import { expect, test, vi } from 'vitest'
import { errorHandler } from '@/apis/config/failures'
import { showToast } from '@/platform/messages'
import { topPage } from '@/platform/pages'
import { soon } from './soon'

vi.mock('@/platform/messages')
vi.mock('@/platform/pages', () => ({ topPage: { value: 'pass code' } }))

vi.useFakeTimers()

test.each([
  ['pass code', 'late failure'],
  ['home', 'next failure'],
])('of a late failure and the next one, the page "%s" shows the %s', async (page, title) => {
  // Of several failures within a short time, only the first is shown.
  await vi.advanceTimersByTimeAsync(10_000)
  const failure = {}
  let fail = (): void => {}
  void soon(new Promise((_, reject) => (fail = () => reject(failure))))
  Object.assign(topPage, { value: page })
  errorHandler({}, failure, 'late failure')
  fail()
  await vi.advanceTimersByTimeAsync(0)
  errorHandler({}, {}, 'next failure')
  await vi.advanceTimersByTimeAsync(0)
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title })
})
