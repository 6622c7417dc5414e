import { expect, test } from 'vitest'
import { createApp, h } from 'vue'
import TevInfiniteList from './TevInfiniteList.vue'

test.each([
  [{ pageLoading: true, pageError: true, empty: true }, ['tev-page-loading']],
  [{ pageError: true, empty: true }, ['tev-page-error']],
  [{ empty: true, noMore: true, listError: true }, ['tev-list-empty']],
  [{}, ['item']],
  [{ listLoading: true, listError: true, noMore: true }, ['item', 'tev-list-loading', 'tev-no-more']],
  [{ listError: true, noMore: true }, ['item', 'tev-list-error', 'tev-no-more']],
])('%o shows %o', (flags, expected) => {
  const root = document.createElement('div')
  createApp(() => h(TevInfiniteList, flags, () => h('p', { class: 'item' }))).mount(root)
  expect([...root.children].map(({ className }) => /tev-[\w-]+|item/.exec(className)?.[0])).toEqual(expected)
})
