import { createPinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { createApp, type Component } from 'vue'
import { useNavigation } from '@/app/routing/navigation'
import { navigateBack, pageStack, type Page } from '@/platform/pages'
import KNavigationBar from './k-navigation-bar/KNavigationBar.vue'
import TevNavigationBar from './tev-navigation-bar/TevNavigationBar.vue'

vi.mock('@/app/routing/navigation')
vi.mock('@/platform/pages')

const { redirectTo, switchTab } = useNavigation()
const operations = { redirectTo, switchTab, navigateBack }

const BARS: Record<string, Component> = { k: KNavigationBar, tev: TevNavigationBar }

test.each<[bar: string, pagesInStack: number, props: object, expected: unknown[] | undefined]>([
  ['k', 1, { defaultBackUrl: 'home/home' }, ['redirectTo', 'home/home']],
  ['k', 1, { backDelta: 2 }, ['switchTab', 'home']],
  ['k', 3, { backDelta: 5 }, ['switchTab', 'home']],
  ['k', 3, { backDelta: 2, defaultBackUrl: 'home/home' }, ['navigateBack', 2]],
  ['k', 1, {}, undefined],
  ['k', 1, { backToTabbar: true }, ['switchTab', 'home']],
  ['tev', 1, { backDelta: 2 }, undefined],
  ['tev', 1, { backToTabbar: true, backDelta: 2 }, ['switchTab', 'home']],
  ['tev', 3, { backDelta: 5 }, ['navigateBack', 5]],
])(
  'the back button of the %s bar, with %d open pages and the props %j, leads to %j',
  (bar, pagesInStack, props, expected) => {
    vi.mocked(pageStack).mockReturnValue(new Array<Page>(pagesInStack))
    const root = document.createElement('div')
    createApp(BARS[bar]!, { ...props })
      .use(createPinia())
      .mount(root)
    root.querySelector<HTMLElement>('[aria-label$=Back]')!.click()
    const calls = Object.entries(operations).flatMap(([name, operation]) =>
      vi.mocked<(...args: never[]) => unknown>(operation).mock.calls.map((call) => [name, ...call]),
    )
    expect(calls).toEqual(expected ? [expected] : [])
  },
)
