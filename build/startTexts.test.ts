import { expect, test } from 'vitest'
import { textsUsedIn } from './startTexts.ts'

const TEXTS = { a: { one: '1', two: { x: 'x', y: 'y' }, three0: '0', three1: '1' }, b: { name: 'b' } }

test.each([
  ["t('a.one')", { a: { one: '1' } }],
  ["getLang('a.two').x + t('a.two.y')", { a: { two: { x: 'x', y: 'y' } } }],
  ['t(`a.two.${key}`) + t(`a.three${count}`)', { a: { two: TEXTS.a.two, three0: '0', three1: '1' } }],
  ['a.length + c.one + b.constructor', {}],
])('texts used in the code: %s', (code, texts) => {
  expect(textsUsedIn(code, TEXTS)).toEqual(texts)
})
