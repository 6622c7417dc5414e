import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import { laterPart } from './laterPart'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

test('a part that fails to load appears as soon as it can be loaded, and is only requested while its page is open', async () => {
  const load = vi.fn<() => Promise<{ default: () => string }>>().mockRejectedValue(new Error('Not found'))
  const open = () => {
    const page = document.createElement('div')
    const app = createApp({
      setup() {
        const Part = laterPart(load)
        return () => h(Part)
      },
    })
    app.mount(page)
    return { page, leave: () => app.unmount() }
  }
  const { page, leave } = open()
  await vi.advanceTimersByTimeAsync(7000)
  expect(load).toHaveBeenCalledTimes(3)
  const module = { __esModule: true, default: () => 'chart' }
  load.mockResolvedValueOnce(module)
  await vi.waitFor(() => expect(page.textContent).toBe('chart'), { timeout: 5000 })
  leave()

  const left = open()
  await vi.advanceTimersByTimeAsync(1000)
  load.mockClear()
  left.leave()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(load).not.toHaveBeenCalled()
})
