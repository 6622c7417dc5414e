import { expect, test } from 'vitest'
import { masked } from './masking'

test.each([
  ['https://gateway.example/c/api/repair/v1/orders/R2027010100000001?token=abc', '/c/api/repair/v1/orders/*'],
  [
    '/payment/v1/services/session/0f8fad5b-d9cb-469f-a165-70867728950e/transactions',
    '/payment/v1/services/session/*/transactions',
  ],
  ['/parking/%E6%B2%AAA12345', '/parking/*'],
  ['Page not found: /pages/visitor/detail?visitId=7#x', 'Page not found: /pages/visitor/detail'],
  [
    'at pay (https://app.example/assets/index.a1b2c3d4.js:12:345)',
    'at pay (/assets/index.a1b2c3d4.js:12:345)',
  ],
  [
    '{"code":"200404","message":"沪A12345 of 13800000001 is unknown"}',
    '{"code":"200404","message":"* of * is unknown"}',
  ],
])('%s is reported as %s', (text, expected) => {
  expect(masked(text)).toBe(expected)
})
