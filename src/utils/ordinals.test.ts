import { expect, test } from 'vitest'
import { setCurrentLang } from '@/lang'
import { getLocalizedIndex, indexForTracking } from './ordinals'

test.each([
  ['zh', 0, '一'],
  ['zh', 14, '十五'],
  ['zh', 15, '16'],
  ['en', 0, '1'],
] as const)('%s: number of the element at index %d', (lang, index, place) => {
  setCurrentLang(lang)
  expect(getLocalizedIndex(index)).toBe(place)
})

test('numbers in analytics events have two digits', () => {
  expect([0, 8, 9].map(indexForTracking)).toEqual(['01', '09', '10'])
})
