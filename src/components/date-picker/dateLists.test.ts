import { beforeAll, expect, test } from 'vitest'
import { wheelsFor } from '@/components/linked-picker/linkedLists'
import { initLang } from '@/lang'
import { dateLists } from './dateLists'

beforeAll(() => initLang('zh'))

const year = { first: '2027-03-10', last: '2028-03-10' }

test.each([
  ['the first month begins with the first day', year, [2027, 2, 1], ['3月 … 12月', '10日 … 31日'], '10日'],
  ['the months in between have all their days', year, [2027, 3, 20], ['3月 … 12月', '1日 … 30日'], '20日'],
  ['the last month ends with the last day', year, [2028, 2, 31], ['1月 … 3月', '1日 … 10日'], '10日'],
  [
    'a month that the year lacks is replaced by the nearest one',
    year,
    [2028, 9, 5],
    ['1月 … 3月', '1日 … 10日'],
    '5日',
  ],
  [
    'only the last day of each month is offered',
    { ...year, monthEnds: true },
    [2028, 1, 31],
    ['1月 … 3月', '29日 … 29日'],
    '29日',
  ],
])('%s', (_, span, wanted, spans, day) => {
  const [, ...wheels] = wheelsFor(dateLists(span), wanted)
  expect(wheels.map(({ entries }) => `${entries[0]!.text} … ${entries.at(-1)!.text}`)).toEqual(spans)
  expect(wheels[1]!.entries[wheels[1]!.row]!.text).toBe(day)
})
