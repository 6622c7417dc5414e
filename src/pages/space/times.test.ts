import { describe, expect, test } from 'vitest'
import { firstFree, isFree, SHORTCUTS, WHEELS } from './times'

const { hour, halfHour } = WHEELS
/** Returns both half hours of each hour. */
const hours = (...starts: number[]) => starts.flatMap((start) => [start, start + 0.5])

test.each([
  ['hour', hours(9, 10), { start: 11, end: 12 }],
  ['hour', [9.5], { start: 10, end: 11 }],
  ['halfHour', [9.5], { start: 10, end: 11 }],
  ['halfHour', [9, 9.5], { start: 10, end: 11 }],
  ['halfDay', [9], SHORTCUTS.afternoon],
  ['halfDay', [10, 15], undefined],
] as const)('in steps of one %s, with %j taken, a form starts with %j', (grid, taken, expected) => {
  expect(firstFree(grid, taken)).toEqual(expected)
})

test.each([
  [13, ['morning', 'afternoon']],
  [12, ['afternoon']],
])('if the hour from %i o’clock is taken, %j can be booked', (taken, free) => {
  const names = Object.entries(SHORTCUTS).filter(([, range]) => isFree(range, hours(taken)))
  expect(names.map(([name]) => name)).toEqual(free)
})

describe('the wheels of whole hours', () => {
  const range = { start: 9, end: 10 }

  test.each([
    [9, [], 9],
    [9, [15, 15.5, 12, 12.5], 3],
    [16, [], 2],
    [17, [], 1],
  ])('from %i with %j taken, up to %i hours can be chosen', (start, taken, longest) => {
    expect(hour!.ends(start, taken).filter(({ isFree: isOffered }) => isOffered)).toHaveLength(longest)
  })

  test('a length that overlaps with a taken time is reduced to the longest free one', () => {
    expect(hour!.endAt(range, 15, hours(12))).toEqual({ start: 9, end: 12 })
  })

  test('a taken start is replaced by the next free one, or by the last one if there is none later', () => {
    expect(hour!.startAt(range, 12, hours(12))).toEqual({ start: 13, end: 14 })
    expect(hour!.startAt(range, 17, hours(16, 17))).toEqual({ start: 15, end: 16 })
  })
})

describe('the wheels of half hours', () => {
  const range = { start: 9, end: 12 }

  test('another start, or an earlier end, makes the range one hour long', () => {
    expect(halfHour!.startAt(range, 11, [])).toEqual({ start: 11, end: 12 })
    expect(halfHour!.endAt(range, 11.5, [])).toEqual({ start: 9, end: 10 })
    expect(halfHour!.endAt(range, 13.5, [])).toEqual({ start: 9, end: 13.5 })
  })

  test('an end is disabled if the half hour before it is taken', () => {
    const [ten, halfPast] = halfHour!.ends(9, [9.5])
    expect([ten!.isFree, halfPast!.isFree]).toEqual([false, true])
  })
})
