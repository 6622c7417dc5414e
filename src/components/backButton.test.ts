import { createPinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { createApp, type Component } from 'vue'
import * as pages from '@/platform/pages'
import KNavigationBar from './k-navigation-bar/KNavigationBar.vue'
import TevNavigationBar from './tev-navigation-bar/TevNavigationBar.vue'

vi.mock('@/platform/pages')

const HOME = ['switchTab', '/pages/tabbar/home/home']

test.each<[bar: string, Component, pagesInStack: number, props: object, expected: unknown[] | undefined]>([
  ['k', KNavigationBar, 1, { defaultBackUrl: '/list' }, ['redirectTo', '/list']],
  ['k', KNavigationBar, 1, { backDelta: 2 }, HOME],
  ['k', KNavigationBar, 3, { backDelta: 5 }, HOME],
  ['k', KNavigationBar, 3, { backDelta: 2, defaultBackUrl: '/list' }, ['navigateBack', 2]],
  ['k', KNavigationBar, 1, {}, undefined],
  ['k', KNavigationBar, 1, { backToTabbar: true }, HOME],
  ['tev', TevNavigationBar, 1, { backDelta: 2 }, undefined],
  ['tev', TevNavigationBar, 1, { backToTabbar: true, backDelta: 2 }, HOME],
  ['tev', TevNavigationBar, 3, { backDelta: 5 }, ['navigateBack', 5]],
])('%s bar, %o: %d pages, %o', async (_, bar, pagesInStack, props, expected) => {
  vi.clearAllMocks()
  vi.mocked(pages.pageStack).mockReturnValue(new Array<pages.Page>(pagesInStack))
  const root = document.createElement('div')
  createApp(bar, { ...props })
    .use(createPinia())
    .mount(root)
  root.querySelector<HTMLElement>('[aria-label$=Back]')!.click()
  await vi.dynamicImportSettled()
  const calls = (['switchTab', 'redirectTo', 'navigateBack', 'navigateTo'] as const).flatMap((operation) =>
    vi.mocked(pages[operation]).mock.calls.map((call) => [operation, ...call]),
  )
  expect(calls).toEqual(expected ? [expected] : [])
})
