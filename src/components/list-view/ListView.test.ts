import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createApp, h, nextTick, reactive } from 'vue'
import type { List } from '@/app/page/useList'
import { pageKey } from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import ListView from './ListView.vue'

/** The end of the list always counts as visible. */
beforeEach(() => {
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(private readonly report: (entries: { isIntersecting: boolean }[]) => void) {}
      observe = () => this.report([{ isIntersecting: true }])
      disconnect = () => {}
    },
  )
  return () => vi.unstubAllGlobals()
})

function mountList(state: Partial<List<string>>) {
  const list: List<string> = reactive({
    items: [],
    status: 'ready',
    failureText: '',
    isFirst: false,
    isComplete: false,
    more: vi.fn(),
    refresh: vi.fn(),
    retry: vi.fn(),
    change: vi.fn(),
    ...state,
  })
  const root = document.createElement('div')
  const app = createApp(() =>
    h(ListView<string>, { list }, { default: ({ item }: { item: string }) => h('b', item) }),
  )
  app.provide(pageKey, new Page('/a', { path: 'a', title: '' }, ListView)).mount(root)
  onTestFinished(() => app.unmount())
  return { list, root }
}

test('pages are loaded until the list fills the screen, but not after a failure', async () => {
  const { list } = mountList({ items: ['a'] })
  expect(list.more).toHaveBeenCalledTimes(1)
  for (const status of ['loading', 'ready', 'loading', 'failed'] as const) {
    Object.assign(list, { status })
    await nextTick()
  }
  expect(list.more).toHaveBeenCalledTimes(2)
})

test.each<[Partial<List<string>>, string]>([
  [{ isFirst: true, status: 'loading' }, 'tev-page-loading'],
  [{ isFirst: true, status: 'failed' }, 'tev-page-error'],
  [{ isComplete: true }, 'tev-list-empty'],
  [{ isComplete: true, status: 'loading' }, 'tev-list-empty'],
  [{ items: ['a'], isComplete: true }, 'tev-no-more'],
  [{ items: ['a'], status: 'loading' }, 'tev-list-loading'],
  [{ items: ['a'], status: 'failed' }, 'tev-list-error'],
])('%o shows %s', (state, expected) => {
  const { root } = mountList(state)
  expect(root.querySelector(`.${expected}`)).toBeTruthy()
  expect(root.querySelectorAll('b')).toHaveLength(state.items?.length ?? 0)
})
