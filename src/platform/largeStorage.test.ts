import { afterEach, expect, test, vi } from 'vitest'
import { largeStorage } from './largeStorage'
import { isText } from './shapes'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test("reading resolves without a value if the browser's database never answers", async () => {
  vi.useFakeTimers()
  vi.stubGlobal('indexedDB', { open: () => ({}) })
  const value = largeStorage.read('texts', isText)
  await vi.advanceTimersByTimeAsync(3000)
  expect(await value).toBeUndefined()
})
