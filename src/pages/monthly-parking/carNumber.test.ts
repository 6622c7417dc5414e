import { expect, test } from 'vitest'
import { isCarNumber } from './carNumber'

test.each([
  ['A12345', true],
  ['12345A', false],
  ['AB12345D', true],
  ['AB1234挂', true],
  ['ABI234挂', false],
  ['ab12345', true],
  ['AB1234567', false],
])('the plate "沪%s" is valid: %s', (text, isGood) => {
  expect(isCarNumber(text)).toBe(isGood)
})
