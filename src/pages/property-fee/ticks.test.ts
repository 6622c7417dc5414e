import { expect, test } from 'vitest'
import type { PropertyBill } from '@/apis/billing'
import { ticksFor } from './ticks'

const bill = (id: string, paymentStatus = 'UNPAID', amt?: number) =>
  ({ id, paymentStatus, amt }) as PropertyBill
const bills = [bill('a', 'PART_PAID', 5), bill('b', 'UNPAID', 5), bill('c', 'UNPAID', 0), bill('d')]

test.each([
  ['when the list opens', [], ['b', 'c']],
  ['when the user returns from the order', ['c'], ['c']],
  ['when one of them was paid meanwhile', ['b', 'gone'], ['b']],
  ['when all of them were paid meanwhile', ['gone'], ['b', 'c']],
  ['when one of them can now only be paid at the counter', ['a', 'b'], ['b']],
])('the selected bills %s', (_, before, ticked) => {
  expect([...ticksFor(bills, new Set(before))]).toEqual(ticked)
})
