import { createPinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import PreviewImage from './PreviewImage.vue'

vi.mock('@/platform/pages')

test("opens at a position or an address, and shows an address that isn't in the list alone", async () => {
  const viewer = ref<InstanceType<typeof PreviewImage>>()
  const imgs = ['/1.png', '/2.png', '/3.png']
  const root = document.createElement('div')
  const app = createApp({ render: () => h('div', h(PreviewImage, { ref: viewer, imgs })) }).use(createPinia())
  app.mount(root)
  await nextTick()

  const shown = async (target: number | string) => {
    await viewer.value!.open(target)
    await nextTick()
    return root.querySelector('.index')?.textContent
  }
  expect(await shown('')).toBeUndefined()
  expect(await shown(5)).toBe('1 / 3')
  expect(await shown(1)).toBe('2 / 3')
  expect(await shown(7)).toBe('2 / 3')
  expect(await shown('/3.png')).toBe('3 / 3')
  expect(await shown('/else.png')).toBe('1 / 1')
  app.unmount()
})
