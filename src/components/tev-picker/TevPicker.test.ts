import { expect, test } from 'vitest'
import { createApp, h, nextTick, reactive } from 'vue'
import { pageKey } from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import TevPicker from './TevPicker.vue'

const option = (value: string) => ({ value, text: value })

test('if the selected row is removed from the list, the last row is selected; an empty list can only be closed', async () => {
  const props = reactive({ show: false, options: ['a', 'b', 'c'].map(option) })
  const events: unknown[] = []
  const root = document.createElement('div')
  const app = createApp(() =>
    h(TevPicker, {
      ...props,
      onConfirm: ({ value }) => events.push(value),
      onCancel: (answer) => events.push(answer),
    }),
  )
  app.provide(pageKey, new Page('/a', { path: 'a', title: '' }, TevPicker)).mount(root)

  async function reopen(): Promise<void> {
    props.show = false
    await nextTick()
    props.show = true
    await nextTick()
    await nextTick()
  }
  const confirm = () => root.querySelector<HTMLElement>('.confirm')!.click()

  await reopen()
  root.querySelector<HTMLElement>('li:last-child')!.click()
  confirm()
  props.options = ['a', 'b'].map(option)
  await reopen()
  confirm()
  props.options = []
  await reopen()
  confirm()
  app.unmount()
  expect(events).toEqual(['c', 'b', { showDateSelect: false }])
})
