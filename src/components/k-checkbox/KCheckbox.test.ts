import { expect, test } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import KCheckbox, { type CheckboxItem } from './KCheckbox.vue'

function mountGroup(value: number[], items: CheckboxItem[], limit?: number) {
  const given = ref(value)
  const reports: unknown[] = []
  const root = document.createElement('div')
  createApp(() =>
    h(KCheckbox, {
      items,
      value: given.value,
      limit,
      'onUpdate:value': (checked) => reports.push(checked),
      onCanNotAdd: (answer) => reports.push(answer),
    }),
  ).mount(root)
  const boxes = () => [...root.querySelectorAll<HTMLElement>('[role=checkbox]')]
  return { given, reports, boxes, ticks: () => boxes().map((box) => box.getAttribute('aria-checked')) }
}

const item = (value: number, rest = {}): CheckboxItem => ({ name: String(value), value, ...rest })

test('the checked values are emitted once at the start, and not when the parent changes them', async () => {
  const { given, reports, ticks } = mountGroup([3, 1], [item(1), item(2), item(3, { disabled: true })])
  expect(reports).toEqual([[1, 3]])
  given.value = [2]
  await nextTick()
  expect(ticks()).toEqual(['false', 'true', 'false'])
  expect(reports).toHaveLength(1)
})

test('at the limit nothing more can be checked, but a value can be unchecked', () => {
  const { reports, boxes } = mountGroup([], [item(1), item(2)], 1)
  boxes()[0]!.click()
  boxes()[1]!.click()
  boxes()[0]!.click()
  expect(reports).toEqual([[1], false, []])
})
