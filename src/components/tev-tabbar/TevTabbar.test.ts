import { createApp, h, nextTick, ref } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import TevTabbar from './TevTabbar.vue'

test('a tap that starts on a tab counts for it, even if another tab is added meanwhile', async () => {
  const tabs = ref(['首页', '我的'])
  const root = document.createElement('div')
  const app = createApp(() => h(TevTabbar, { tabBar: tabs.value }))
  app.mount(root)
  onTestFinished(() => app.unmount())
  const account = root.querySelector('button:last-child')
  tabs.value = ['首页', '通行码', '我的']
  await nextTick()
  expect(root.querySelector('button:last-child')).toBe(account)
})
