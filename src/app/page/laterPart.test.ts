import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import { pageKey } from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import { findNewRelease } from '../device/newRelease'
import { laterPart } from './laterPart'

const { stack } = vi.hoisted(() => ({ stack: [] as unknown[] }))
vi.mock('@/platform/pages', async (original) => ({ ...(await original<object>()), pageStack: () => stack }))
vi.mock('../device/newRelease')

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const load = vi.fn<() => Promise<{ default: () => string }>>()
beforeEach(() => void load.mockRejectedValue(new Error('Not found')))

function openPage(state: Partial<Page> = {}) {
  const page = Object.assign(new Page('/', { path: '', title: '' }, {}), { isShown: true, ...state })
  stack.splice(0, 1, page)
  const root = document.createElement('div')
  const app = createApp({
    setup() {
      const Part = laterPart(load)
      return () => h(Part)
    },
  })
  app.provide(pageKey, page).mount(root)
  return { root, leave: () => app.unmount() }
}

test('a part that fails to load appears as soon as it can be loaded, and is only requested while its page is open', async () => {
  const { root, leave } = openPage()
  await vi.advanceTimersByTimeAsync(7000)
  expect(load).toHaveBeenCalledTimes(3)
  const module = { __esModule: true, default: () => 'chart' }
  load.mockResolvedValueOnce(module)
  await vi.waitFor(() => expect(root.textContent).toBe('chart'), { timeout: 5000 })
  leave()

  const left = openPage()
  await vi.advanceTimersByTimeAsync(1000)
  load.mockClear()
  left.leave()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(load).not.toHaveBeenCalled()
})

test.each<[string, Partial<Page>, number]>([
  ['restarts the app', {}, 1],
  ['waits while the user is entering something', { isInUse: () => true }, 0],
  ['waits while another page covers it', { isShown: false }, 0],
])('a part that only a newer release has %s', async (_, state, restarts) => {
  const restart = vi.fn(() => new Promise(() => {}))
  vi.mocked(findNewRelease).mockResolvedValue(restart)
  const { leave } = openPage(state)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(restart).toHaveBeenCalledTimes(restarts)
  leave()
})
