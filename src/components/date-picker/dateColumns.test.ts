import { beforeAll, expect, test } from 'vitest'
import { initLang } from '@/lang'
import { dateColumns, rowsOf } from './dateColumns'

beforeAll(() => initLang('zh'))

const span = (column: { text: string }[]) => `${column[0]!.text} … ${column.at(-1)!.text}`

test.each([
  ['the first month begins with the first day', [0, 0], ['3月 … 12月', '10日 … 31日']],
  ['months between are whole', [0, 1], ['3月 … 12月', '1日 … 30日']],
  ['the last month ends with the last day', [1, 2], ['1月 … 3月', '1日 … 10日']],
  ['a row left over from a longer year', [1, 9], ['1月 … 3月', '1日 … 10日']],
])('%s', (_, rows, spans) => {
  const [years, ...rest] = dateColumns('2027-03-10', '2028-03-10', rows)
  expect(span(years!)).toBe('2027年 … 2028年')
  expect(rest.map(span)).toEqual(spans)
})

test.each(['2027-03-10', '2027-04-01', '2028-01-31', '2028-02-29', '2028-03-10'])('%s is found', (date) => {
  const rows = rowsOf(date, '2027-03-10')
  const [year, month, day] = dateColumns('2027-03-10', '2028-03-10', rows).map(
    (column, index) => column[rows[index]!]!.value,
  )
  expect(new Date(Date.UTC(year!, month!, day)).toISOString().slice(0, 10)).toBe(date)
})
