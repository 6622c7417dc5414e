import { expect, test } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import { pageKey } from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import KPopup from './KPopup.vue'

test.each([
  ['is open from the start', true],
  ['opens later', false],
])('a sheet that %s has the colours of the element that contains it', async (_, isOpenFirst) => {
  const show = ref(isOpenFirst)
  const page = document.body.appendChild(document.createElement('main'))
  page.className = 'page-frame'
  const app = createApp(() => h('div', { style: '--theme-main: red' }, h(KPopup, { show: show.value })))
  app.provide(pageKey, new Page('/a', { path: 'a', title: '' }, KPopup)).mount(page)
  await nextTick()
  show.value = true
  await nextTick()
  const sheet = page.querySelector<HTMLElement>('.k-popup')!
  expect(sheet.parentElement).toBe(page)
  expect(sheet.style.getPropertyValue('--theme-main')).toBe('red')
  app.unmount()
})
