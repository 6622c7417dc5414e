import { expect, test } from 'vitest'
import { priceText } from './prices'

test.each([
  ['15', '¥ 15.00'],
  [' 12.5', '¥ 12.50'],
  ['30 元/盏', '¥ 30.00'],
  ['1,200 元', '¥ 1200.00'],
  ['按实际用料', '按实际用料'],
])('the price "%s" is shown as "%s"', (price, text) => {
  expect(priceText(price)).toBe(text)
})
