import { expect, test } from 'vitest'
import { getCategoryIcon } from './bill'

test.each([
  ['U021', 'general/电费'],
  ['U02', 'general/category-other'],
  ['X991', 'general/category-other'],
  ['', 'general/category-other'],
  [undefined, 'general/category-other'],
])('icon for the ledger account %s', (code, icon) => {
  expect(getCategoryIcon(code)).toBe(icon)
})
