import { expect, test } from 'vitest'
import { formatParams, objectToQueryString, queryStringToObject, stringifyQuery } from './query'

test.each([
  ['/p', {}],
  ['/p?a=1&b=&c=x%20y&d', { a: '1', c: 'x y' }],
  ['/p?a=1&a=2', { a: '2' }],
  ['/p?a=1?b=2', { a: '1' }],
])('the query of %s', (url, query) => {
  expect(queryStringToObject(url)).toEqual(query)
})

test.each([
  ['/p', {}, undefined, '/p'],
  ['/p?a=1&c=%26', { b: 'x y', a: 2 }, undefined, '/p?a=2&c=%26&b=x%20y'],
  ['/p?a=1', { b: 'x y' }, false, '/p?a=1&b=x y'],
  ['/p', { isLogin: false, loginCount: undefined }, undefined, '/p?isLogin=false&loginCount='],
])('%s with %o, encoded: %o', (url, params, encode, address) => {
  expect(objectToQueryString(url, params, encode)).toBe(address)
})

test('a query from a record has no undefined fields', () => {
  expect(stringifyQuery({ 'a b': '=', gone: undefined, none: null })).toBe('?a%20b=%3D&none=null')
  expect(stringifyQuery({ gone: undefined })).toBe('')
})

test('parameters of a query text', () => {
  expect(formatParams('?a%20b=%26&empty=&bare')).toEqual({ 'a b': '&', empty: '', bare: undefined })
  expect(formatParams('')).toEqual({})
})
