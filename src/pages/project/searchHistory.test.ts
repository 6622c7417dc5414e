import { beforeEach, expect, test, vi } from 'vitest'
import { addToHistory, readHistory, type SearchRecord } from './searchHistory'

const DAY = 86_400_000

beforeEach(() => {
  vi.useFakeTimers({ now: 1000 * DAY })
  localStorage.clear()
})

const stored = () => JSON.parse(localStorage.getItem('LBS_SEARCH_RECORDS') ?? 'null') as SearchRecord[] | null

test('the history keeps the latest eight searches, each until ninety days after it was first made', () => {
  let history: SearchRecord[] = []
  for (const text of 'abcdefgh') history = addToHistory(history, text)
  vi.advanceTimersByTime(89 * DAY)
  history = addToHistory(history, 'c')
  history = addToHistory(history, 'i')
  expect(history.map(({ record }) => record).join('')).toBe('ichgfedb')
  expect(stored()).toEqual(history)

  vi.advanceTimersByTime(DAY)
  expect(readHistory().map(({ record }) => record)).toEqual(['i'])
  vi.advanceTimersByTime(90 * DAY)
  expect(readHistory()).toEqual([])
  expect(stored()).toBeNull()
})
