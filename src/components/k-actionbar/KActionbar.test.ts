import { expect, onTestFinished, test } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import { pageKey } from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import KActionbar from './KActionbar.vue'

test('the sheet opens at the last confirmed choice, not at a row that was only selected', async () => {
  const show = ref(false)
  const close = () => (show.value = false)
  const root = document.createElement('div')
  const app = createApp(() =>
    h(KActionbar<string>, {
      show: show.value,
      columns: [['a', 'b', 'c']],
      defaultIndex: [0],
      onConfirm: close,
      onCancel: close,
    }),
  )
  app.provide(pageKey, new Page('/a', { path: 'a', title: '' }, KActionbar)).mount(root)
  onTestFinished(() => app.unmount())

  async function choose(option: string, button: string): Promise<void> {
    show.value = true
    await nextTick()
    root.querySelector<HTMLElement>(`li:nth-child(${'abc'.indexOf(option) + 1})`)!.click()
    root.querySelector<HTMLElement>(button)!.click()
    await nextTick()
  }
  await nextTick()
  await choose('b', '.confirm')
  await choose('c', 'button:not(.confirm)')
  show.value = true
  await nextTick()
  expect(root.querySelector('[aria-selected=true]')?.textContent).toBe('b')
})
