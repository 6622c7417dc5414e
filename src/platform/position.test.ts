import { expect, test, vi } from 'vitest'
import { getPosition } from './position'

test('locating ends if the user overlooks the question of the browser', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition: () => {} } })
  const answer = expect(getPosition()).rejects.toThrow('timeout')
  await vi.runAllTimersAsync()
  await answer
})
