import { expect, test } from 'vitest'
import { addUp, amountOf, formatMoney, formatPrice } from './money'

test.each([
  [1234567.891, undefined, '¥1,234,567.89'],
  ['12.5', undefined, '¥12.50'],
  ['1,234,567.89', undefined, '¥1,234,567.89'],
  [-1234.5, '$', '$-1,234.50'],
  [0, '', '0.00'],
  ['free', undefined, '¥0.00'],
  ['', undefined, '¥0.00'],
  [NaN, undefined, '¥0.00'],
  [null, undefined, '¥0.00'],
  [undefined, undefined, '¥0.00'],
])('price %o with prefix %o', (value, prefix, shown) => {
  expect(formatPrice(value, prefix)).toBe(shown)
})

test.each([
  ['1,200.50', 1200.5],
  ['1,2', undefined],
  ['', undefined],
])('the amount "%s"', (text, amount) => {
  expect(amountOf(text)).toBe(amount)
})

test('sums are correct to the cent', () => {
  expect(addUp([0.1, 0.2, 0.3])).toBe(0.6)
  expect(addUp([1.005, 64.1, -0.3])).toBe(64.8)
})

test('formatMoney writes a space after the sign, and no commas', () => {
  expect(formatMoney(1003)).toBe('¥ 1003.00')
})
