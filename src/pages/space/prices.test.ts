import { expect, test } from 'vitest'
import { getTotalFee, getUnitPrice } from './prices'

const desk = { pricePerHour: 30, pricePerHalfDay: 100, pricePerDay: 180 }
const hall = { ...desk, pricePerHalfDayVip: 150, pricePerDayVip: undefined }
const morning = { start: 9, end: 13 }
const day = { start: 9, end: 18 }

test.each([
  ['half a day', desk, morning, false, 100, '¥100.00/半天'],
  ['four hours that aren’t half a day', desk, { start: 10, end: 14 }, false, 120, '¥30.00/小时'],
  ['one and a half hours', { pricePerHour: 10.1 }, { start: 9.5, end: 11 }, false, 15.15, '¥10.10/小时'],
  [
    'three hours at 0.10, without a rounding error',
    { pricePerHour: 0.1 },
    { start: 9, end: 12 },
    false,
    0.3,
    '¥0.10/小时',
  ],
  ['a hall with the VIP room', hall, morning, true, 150, '¥150.00/半天'],
  ['a hall without the VIP room', hall, morning, false, 100, '¥100.00/半天'],
  ['a hall with a VIP room that has no price', hall, day, true, 180, '¥180.00/全天'],
  ['a day that has no price of its own', { pricePerHour: 30 }, day, false, 270, '¥30.00/小时'],
  ['an hour that is free of charge', { pricePerHour: 0 }, { start: 9, end: 10 }, false, 0, '¥0.00/小时'],
  ['a space without prices', {}, { start: 9, end: 10 }, false, undefined, ''],
])('the price of %s', (_, prices, range, withVipRoom, fee, unitPrice) => {
  expect(getTotalFee(prices, range, withVipRoom)).toBe(fee)
  expect(getUnitPrice(prices, range, withVipRoom)).toBe(unitPrice)
})
