import { expect, onTestFinished, test } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import { initLang } from '@/lang'
import { pageKey } from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import DatePicker from './DatePicker.vue'

test.each([
  [['20日', '2月'], '2027-02-20'],
  [['31日', '2月'], '2027-02-28'],
  [['31日', '2月', '3月'], '2027-03-31'],
  [['12月', '20日', '2028年'], '2028-01-02'],
])('from 2 January, taps on %j lead to %s', async (taps, date) => {
  await initLang('zh')
  const show = ref(false)
  const picked: string[] = []
  const root = document.createElement('div')
  const app = createApp(() =>
    h(DatePicker, {
      show: show.value,
      title: '',
      value: '',
      first: '2027-01-02',
      last: '2028-01-02',
      onPick: (chosen: string) => picked.push(chosen),
    }),
  )
  app.provide(pageKey, new Page('/a', { path: 'a', title: '' }, DatePicker)).mount(root)
  onTestFinished(() => app.unmount())
  show.value = true
  await nextTick()
  for (const text of taps) {
    ;[...root.querySelectorAll('li')].find(({ textContent }) => textContent === text)!.click()
    await nextTick()
  }
  root.querySelector<HTMLElement>('.confirm')!.click()
  expect(picked).toEqual([date])
})
