import { expect, test } from 'vitest'
import { createApp } from 'vue'
import WholeDates from './WholeDates.vue'

test.each<[text: unknown, whole: string[]]>([
  ['2027-01-02 09:00 - 11:30', ['2027-01-02', '09:00 -', '11:30']],
  ['2027年1月2日 至 1月5日', ['2027年1月2日', '1月5日']],
  ['Jan 2, 2027 at 9:00 AM', ['Jan 2, 2027', '9:00 AM']],
  ['1号楼-1201', []],
  // Some services send a number where a text is expected.
  [1201, []],
])("in %s, the parts %j don't break", (text, whole) => {
  const root = document.createElement('div')
  const app = createApp(WholeDates, { text })
  // Vue warns that a number isn't a text.
  app.config.warnHandler = () => {}
  app.mount(root)
  expect(root.textContent).toBe(String(text))
  // Screen readers would leave out a space that isn't in an element.
  expect([...root.children].map((part) => part.textContent).join('')).toBe(String(text))
  expect([...root.querySelectorAll('.whole')].map((part) => part.textContent)).toEqual(whole)
})
