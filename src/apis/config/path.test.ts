import { expect, test } from 'vitest'
import { path } from './path'

test.each([
  ['a/../b', '/orders/a%2F..%2Fb'],
  ['1?admin=1#x', '/orders/1%3Fadmin%3D1%23x'],
  ['%2e%2e', '/orders/%252e%252e'],
  [['7', '', 'a,b'], '/orders/7,a%2Cb'],
  [12, '/orders/12'],
])('%j stays one segment', (value, expected) => {
  expect(path`/orders/${value}`).toBe(expected)
})

test.each(['', '.', '..', [], [''], ['1', '..']])('%j would lead to another path and throws', (value) => {
  expect(() => path`/orders/${value}`).toThrow()
})

test('a query field may contain any characters', () => {
  expect(path`/orders/${7}?reason=${''}&note=${'..'}&tag=${'a&b'}`).toBe(
    '/orders/7?reason=&note=..&tag=a%26b',
  )
})
