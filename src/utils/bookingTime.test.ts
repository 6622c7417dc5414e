import { beforeAll, expect, test } from 'vitest'
import { loadPack } from '@/lang'
import { formatBookingTime } from './bookingTime'

beforeAll(() => loadPack('zh'))

test.each([
  [9, 4, undefined, '09:00 - 13:00      上午半天'],
  [14, 4, undefined, '14:00 - 18:00      下午半天'],
  [9, 9, undefined, '09:00 - 18:00      全天'],
  [10, 1, undefined, '10:00 - 11:00      共1小时'],
  [9.5, 11, 'halfHour', '09:30 - 11:00   共1.5小时'],
  [9, 18, 'halfHour', '09:00 - 18:00   全天'],
  [16, 17.5, 'halfHour', '16:00 - 17:30   共1.5小时'],
] as const)('the hours %d and %d in mode %s are written "%s"', (start, second, mode, shown) => {
  expect(formatBookingTime(start, second, mode)).toBe(shown)
})
