import { expect, test } from 'vitest'
import { costOf, goodsSettings, newLine } from './goods'

const [above, atLeast, exactly] = [1, 2, 3]

type Line = [price: number, amount: number]
type Rule = [discount: number, price: number, discountRule: number]

test.each<[Line[], Rule[], subTotal: string, payableTotal: string, discount: number]>([
  [
    [
      [12.5, 3],
      [0.1, 1],
    ],
    [],
    '37.60',
    '37.60',
    10,
  ],
  // The last matching rule counts.
  [
    [[250, 1]],
    [
      [9, 100, atLeast],
      [8, 200, atLeast],
    ],
    '250.00',
    '200.00',
    8,
  ],
  [
    [[250, 1]],
    [
      [8, 200, atLeast],
      [9, 100, atLeast],
    ],
    '250.00',
    '225.00',
    9,
  ],
  [[[100, 1]], [[8, 100, above]], '100.00', '100.00', 10],
  [[[100, 1]], [[8, 100, exactly]], '100.00', '80.00', 8],
  [
    [
      [33.3, 3],
      [0.1, 1],
    ],
    [[5, 100, exactly]],
    '100.00',
    '50.00',
    5,
  ],
  // Half a cent is rounded up, even if the binary fraction is slightly lower.
  [[[0.1, 1]], [[8.5, 0, above]], '0.10', '0.09', 8.5],
  [[[1.005, 1]], [], '1.01', '1.01', 10],
])('the cost of %j with the discounts %j', (lines, rules, subTotal, payableTotal, discount) => {
  const goods = lines.map(([price, amount]) => ({ ...newLine(), id: '1', price, amount }))
  const settings = goodsSettings({
    isDiscount: true,
    discountList: rules.map(([discount, price, discountRule]) => ({ discount, price, discountRule })),
  })
  expect(costOf([...goods, newLine()], settings)).toEqual({ subTotal, payableTotal, discount })
})

test('amounts may be texts; without an amount there is neither an item nor a discount', () => {
  const { list, discountList } = goodsSettings({
    list: [{ id: '1', price: '12.50' }, { id: '2' }],
    discountList: [{ discount: '8', price: '100', discountRule: above }, { discountRule: atLeast }],
  })
  expect(list).toEqual([{ id: '1', price: 12.5 }])
  expect(discountList).toEqual([{ discount: 8, price: 100, discountRule: above }])
})
