import { expect, test } from 'vitest'
import { co2Position, humidityPosition, pm25Mode, pm25Rating } from './readings'

test.each([
  [undefined, '-', '-', 'OPTIMAL'],
  [0, '-', '-', 'OPTIMAL'],
  [35, '优', '优', 'OPTIMAL'],
  [35.5, '良', '良', 'GOOD'],
  [76, '轻度', '轻度污染', 'GOOD'],
  [115.5, '中度', '中度污染', 'MILD_POLLUTION'],
  [151, '重度', '重度污染', 'HEAVY_POLLUTION'],
  [600, '严重', '严重污染', 'HEAVY_POLLUTION'],
])('PM2.5 of %s', (value, short, long, mode) => {
  expect([pm25Rating(value), pm25Rating(value, 'long'), pm25Mode(value)]).toEqual([short, long, mode])
})

test('markers stay inside their bars', () => {
  expect([undefined, 350, 1000, 1670, 5000].map(co2Position)).toEqual([0, 0, 39, 80, 80])
  expect([undefined, 5, 50, 100].map(humidityPosition)).toEqual([0, 0, 42, 90])
})
