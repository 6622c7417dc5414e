import { expect, test } from 'vitest'
import type { PointsMonth } from '@/apis/points'
import { iconOf, joinMonths } from './history'

const part = (month: string, ...numbers: number[]) =>
  ({ month, incomePoints: 9, details: numbers.map((number) => ({ number })) }) as PointsMonth

test('a month that continues on the next page is one month, and records without points are left out', () => {
  const pages = [part('2026-12', 5, 0), part('2026-11', 3), part('2026-11', -2), part('2026-10', 0)]
  const months = joinMonths(pages).map(({ month, details }) => [month, details.map(({ number }) => number)])
  expect(months).toEqual([
    ['2026-12', [5]],
    ['2026-11', [3, -2]],
  ])
  // The original pages are unchanged.
  expect(pages[1]!.details).toHaveLength(1)
})

test.each([
  ['XS0069', 20, 'wx-point'],
  ['DH0001', -200, 'exchange-points'],
  ['XS0001', 20, 'sale-point'],
])('a record %s of %i points has the icon "%s"', (remark, number, icon) =>
  expect(iconOf({ remark, number })).toContain(icon),
)
