import { expect, test } from 'vitest'
import { deduplicate, differenceWith } from './lists'

test('returns the elements that another list lacks', () => {
  expect(differenceWith([1, 2, 3], [2])).toEqual([1, 3])
  expect(differenceWith(undefined, [2])).toEqual([])
})

test('keeps only the first of several elements with the same value', () => {
  const [first, second, again] = [{ id: 1 }, { id: 2 }, { id: 1 }]
  expect(deduplicate([first, second, again], 'id')).toEqual([first, second])
})
