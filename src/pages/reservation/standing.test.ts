import { expect, test } from 'vitest'
import type { LeaseOrderStatus } from '@/apis/itemLease'
import { standingOf, type Standing } from './standing'

test.each<[LeaseOrderStatus | '', enableOrder: boolean, Standing]>([
  ['', true, 'free'],
  ['', false, 'limit reached'],
  ['WAITING', false, 'free'],
  ['PAYING', false, 'deposit due'],
])('an item with the order status "%s" (may order more: %s) is: %s', (orderStatus, enableOrder, standing) => {
  expect(standingOf({ orderStatus, enableOrder })).toBe(standing)
})
