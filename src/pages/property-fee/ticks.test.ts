import { expect, test } from 'vitest'
import type { PropertyBill } from '@/apis/billing'
import { ticksFor } from './ticks'

const bill = (id: string, paymentStatus = 'UNPAID', amt?: number) =>
  ({ id, paymentStatus, amt }) as PropertyBill
const bills = [bill('a', 'PART_PAID', 5), bill('b', 'UNPAID', 5), bill('c', 'UNPAID', 0), bill('d')]

test.each([
  ['at the first sight', [], ['b', 'c']],
  ['after a visit to the order', ['c'], ['c']],
  ['when one has been paid since', ['b', 'gone'], ['b']],
  ['when all have been paid since', ['gone'], ['b', 'c']],
  ['when one can only be settled at the counter now', ['a', 'b'], ['b']],
])('%s', (_, before, ticked) => {
  expect([...ticksFor(bills, new Set(before))]).toEqual(ticked)
})
