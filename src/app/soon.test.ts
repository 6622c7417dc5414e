import { expect, test, vi } from 'vitest'
import { errorHandler } from '@/apis/config/failures'
import { showToast } from '@/platform/messages'
import { topPage } from '@/platform/pages'
import { soon } from './soon'

vi.mock('@/platform/messages')
vi.mock('@/platform/pages', () => ({ topPage: { value: 'pass code' } }))

test.each([
  ['pass code', 1],
  ['home', 0],
])('a late failure on the page "%s" is shown %i times', async (page, times) => {
  vi.useFakeTimers()
  const failure = {}
  let fail = (): void => {}
  void soon(new Promise((_, reject) => (fail = () => reject(failure))))
  Object.assign(topPage, { value: page })
  errorHandler({}, failure, '网络错误')
  fail()
  await vi.runAllTimersAsync()
  expect(showToast).toHaveBeenCalledTimes(times)
})
