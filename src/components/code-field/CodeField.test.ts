import { expect, test } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import CodeField from './CodeField.vue'

async function write(
  kind: 'digits' | 'letters' | 'plate',
  length: number,
  [before = '', after = '']: string[],
  old = '',
) {
  const code = ref(old)
  const root = document.createElement('div')
  const field = () =>
    h(CodeField, {
      kind,
      length,
      modelValue: code.value,
      'onUpdate:modelValue': (text) => (code.value = text),
    })
  createApp(field).mount(root)
  const input = root.querySelector('input')!
  input.value = before + after
  input.setSelectionRange(before.length, before.length)
  input.dispatchEvent(new InputEvent('input'))
  await nextTick()
  expect(input.value).toBe(code.value)
  return [code.value, input.selectionStart]
}

test.each([
  ['digits', 4, '12 34', '1234', 4],
  ['digits', 4, '您的验证码是１２３４，5分钟内有效', '1234', 4],
  ['digits', Infinity, '您的验证码是１２３４，5分钟内有效', '1234', 4],
  ['letters', 6, '激活码：aB 12', 'aB12', 4],
  ['plate', 7, '沪B·67890', '沪B67890', 7],
  ['plate', 7, ' 沪ｂ　678901', '沪B67890', 7],
  // The cursor is before the last character. The pasted text replaces that character.
  ['plate', 7, '沪B6·78912|0', '沪B67890', 6],
] as const)('a %s field of length %s turns "%s" into "%s"', async (kind, length, written, taken, caret) => {
  expect(await write(kind, length, written.split('|'))).toEqual([taken, caret])
})

test.each([
  ['digits', 4, '1234', '12345678', '5678', 4],
  ['digits', Infinity, '1234', '125678|34', '5678', 4],
  ['digits', Infinity, '1234', '1234验证码5678，5分钟内有效', '5678', 4],
  ['digits', Infinity, '1234', '1234验证码1234，5分钟内有效', '1234', 4],
  ['digits', 4, '123', '1234', '1234', 4],
  ['plate', 7, '沪B', '沪B67890', '沪B67890', 7],
  ['plate', 7, '沪B67890', '沪B67890京A12345', '京A12345', 7],
  ['plate', 8, '沪B67890', '沪B67890京A12345', '京A12345', 7],
  ['plate', 8, '沪', '沪AD12345', '沪AD12345', 8],
] as const)(
  'a %s field of length %s that held "%s" turns "%s" into "%s"',
  async (kind, length, old, written, taken, caret) => {
    expect(await write(kind, length, written.split('|'), old)).toEqual([taken, caret])
  },
)
