import { expect, test } from 'vitest'
import { createApp } from 'vue'
import WholeWords from './WholeWords.vue'

// Chromium leaves out a space that is a text of its own, so that "Phone number" became "Phonenumber".
test.each([
  ['Phone number', ['Phone number']],
  ['沪F·30A61', ['沪F·30A61']],
  ['2号楼电梯检修通知', ['2号楼', '电梯', '检修', '通知']],
])('screen readers read %s as %j', (text, parts) => {
  const root = document.createElement('div')
  createApp(WholeWords, { text }).mount(root)
  const nodes = [...root.querySelector('span')!.childNodes].filter((node) => node instanceof Text)
  expect(nodes.map(({ data }) => data).filter(Boolean)).toEqual(parts)
})
