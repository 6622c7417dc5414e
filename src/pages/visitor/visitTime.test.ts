import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { turned, wheelsFor } from '@/components/linked-picker/linkedLists'
import { initLang } from '@/lang'
import { timeLists, valuesOf, visitStart } from './visitTime'

beforeEach(() => initLang('zh'))
afterEach(() => void vi.useRealTimers())

const at = (time: string) => vi.useFakeTimers({ now: new Date(`2027-03-10T${time}`) })
const today = '2027-03-10'

/** Returns what the wheels of hours and minutes offer, and the time that they show. */
function wheels(date: string, wanted: readonly (string | number | undefined)[]) {
  const [types, ...lists] = wheelsFor(timeLists(date), wanted)
  return {
    types: types!.entries.length,
    offered: lists.map(({ entries }) => entries.map(({ text }) => text).join(' ')),
    stands: lists.map(({ entries, row }) => entries[row]?.text).join(':'),
  }
}

const LATE = '20 21 22 23'

test.each([
  ['19:59', '', [LATE, '00 15 30 45'], '20:00'],
  ['20:20', '', [LATE, '30 45'], '20:30'],
  ['20:20', '21:15', [LATE, '00 15 30 45'], '21:15'],
  ['20:20', '20:15', [LATE, '30 45'], '20:30'],
  ['20:50', '', ['21 22 23', '00 15 30 45'], '21:00'],
  ['23:30', '', ['23', '45'], '23:45'],
])(
  'today at %s, the wheels offer later times only, and show "%s" or the next one',
  (now, time, offered, stands) => {
    at(now)
    expect(wheels(today, time ? valuesOf(time) : ['appointed'])).toMatchObject({ stands, offered })
  },
)

test('from 23:45 on, no time is left today, but other days have some', () => {
  at('23:45')
  expect(wheels(today, ['appointed'])).toMatchObject({ types: 1, offered: ['', ''] })
  expect(wheels('2027-03-11', ['appointed'])).toMatchObject({ types: 2, stands: '00:00' })
})

test('another hour starts with its first minutes', () => {
  const lists = timeLists('2027-03-11')
  const later = turned(lists, valuesOf('15:45'), 1, 16)
  expect(wheels('2027-03-11', later).stands).toBe('16:00')
})

test.each([
  ['15:04:50', today, '', `${today} 15:05:10`],
  ['15:04:50', today, '16:15', `${today} 16:15:00`],
  ['23:59:39', today, 'now', `${today} 23:59:59`],
  ['23:59:40', today, 'now', undefined],
  ['23:59:40', today, '09:00', undefined],
  ['23:59:40', '2027-03-11', '09:00', '2027-03-11 09:00:00'],
])('at %s, a visit on %s at "%s" begins at %s', (time, date, chosen, start) => {
  at(time)
  expect(visitStart(date, chosen)).toBe(start)
})
