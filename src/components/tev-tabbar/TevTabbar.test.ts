import { expect, onTestFinished, test } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import TevTabbar, { type Tab } from './TevTabbar.vue'

test('every tap is told, the owner chooses, and an empty list keeps the old tabs', async () => {
  const tabs = ref<(string | Tab)[]>(['Home', 'Account'])
  const taps: unknown[] = []
  const root = document.createElement('div')
  const app = createApp(() =>
    h(TevTabbar, { tabBar: tabs.value, current: 1, onClick: (tab) => taps.push(tab) }),
  )
  app.mount(root)
  onTestFinished(() => app.unmount())
  const buttons = () => [...root.querySelectorAll('button')]
  const selected = () => buttons().findIndex((button) => button.hasAttribute('aria-current'))

  for (const button of buttons()) button.click()
  expect(taps).toEqual([
    { text: 'Home', index: 0 },
    { text: 'Account', index: 1 },
  ])
  expect(selected()).toBe(1)

  tabs.value = []
  await nextTick()
  expect(buttons()).toHaveLength(2)
})
