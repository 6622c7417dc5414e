import { expect, test } from 'vitest'
import { deduplicate, differenceWith } from './lists'

test('elements that another list lacks', () => {
  expect(differenceWith([1, 2, 3], [2])).toEqual([1, 3])
  expect(differenceWith(undefined, [2])).toEqual([])
})

test('of elements with the same value only the first stays', () => {
  const [first, second, again] = [{ id: 1 }, { id: 2 }, { id: 1 }]
  expect(deduplicate([first, second, again], 'id')).toEqual([first, second])
})
