import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { columnsAt, rowsOf, timeAt, turnWheel, type WheelKind } from './timeWheels'

const wheels = { first: '2026-12-20', last: '2027-04-20', minuteStep: 15 }
const texts = (kind: WheelKind, rows: number[]) =>
  columnsAt(kind, wheels, rows).map((column) => [column[0]!.text, column.at(-1)!.text])

beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 0, 20, 10, 52) }))
afterEach(() => void vi.useRealTimers())

test.each([
  ['moment', '2027-03-05 18:07', '2027-03-05 18:00'],
  ['moment', '', '2027-01-20 10:45'],
  ['day', '2026-12-31', '2026-12-31'],
  // Before the first day that can be chosen.
  ['day', '2026-12-01', '2026-12-20'],
  ['clock', '2026-12-31 23:59', '2027-01-20 23:45'],
] as const)('for the %s "%s" the wheels show "%s"', (kind, time, shown) => {
  expect(timeAt(kind, wheels, rowsOf(kind, wheels, time))).toBe(shown)
})

test('the wheels only offer days that can be chosen', () => {
  expect(texts('moment', [0, 0, 0, 0, 0])).toEqual([
    ['2026年', '2027年'],
    ['12月', '12月'],
    ['20日', '31日'],
    ['0时', '23时'],
    ['00分', '45分'],
  ])
  expect(texts('day', [1, 3, 0]).slice(1)).toEqual([
    ['1月', '4月'],
    ['1日', '20日'],
  ])
})

test.each([
  ['moment', 0, [1, 0, 0, 7, 2]],
  ['moment', 1, [3, 1, 0, 7, 2]],
  ['moment', 3, [3, 4, 5, 1, 2]],
  ['clock', 0, [1, 4]],
] as const)('a %s: turning wheel %i resets the wheels that depend on it', (kind, wheel, turned) => {
  expect(turnWheel(kind, kind === 'clock' ? [3, 4] : [3, 4, 5, 7, 2], wheel, 1)).toEqual(turned)
})
