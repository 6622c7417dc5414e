import { expect, test, vi } from 'vitest'
import type { PageOptions } from './page'
import { pageStack, startPages } from './stack'

test('the app opens the address to which the user has gone while the first page was loading', async () => {
  history.replaceState(null, '', '#/slow')
  const load = vi.fn(({ path }: PageOptions) =>
    path === 'slow' ? new Promise<never>(() => {}) : Promise.resolve({}),
  )
  const opened = startPages({
    pages: ['home', 'slow', 'quick'].map((path) => ({ path, title: '' })),
    entry: '/home',
    load,
    broken: {},
    onNotFound: () => {},
    onLoadFailed: async () => () => {},
  })
  const loaded = () => load.mock.calls.map(([{ path }]) => path)
  await vi.waitFor(() => expect(loaded()).toEqual(['slow']))
  history.pushState(null, '', '#/quick?id=7')
  dispatchEvent(new PopStateEvent('popstate'))
  expect(await opened).toBe(true)
  expect(pageStack().map(({ address }) => address)).toEqual(['/quick?id=7'])
  expect(loaded()).toEqual(['slow', 'quick'])
})
