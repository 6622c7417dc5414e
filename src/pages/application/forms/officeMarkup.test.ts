import { expect, test } from 'vitest'
import { goodsSettings, newLine } from './goods'
import { goodsMarkup, timesMarkup } from './officeMarkup'

test('times are a list, by day or by date', () => {
  const [startTime, endTime] = ['2027-01-04 18:00', '2027-01-04 22:30']
  expect(
    timesMarkup([
      { startTime, endTime },
      { startTime, endTime, rangeTime: ['2027-02-01', '2027-02-03'] },
    ]),
  ).toBe(
    '<ol style="padding-left:0;margin-top: 0;margin-bottom: 0;">' +
      '<li>2027-01-04 18:00 - 2027-01-04 22:30</li>' +
      '<li>2027-02-01 - 2027-02-03    18:00 - 22:30</li></ol>',
  )
})

test('goods are a table with four columns', () => {
  const settings = goodsSettings({ list: [{ id: '1', name: '钥匙 <A>', price: 15.5, desc: '' }], unit: 2 })
  const lines = [{ ...newLine(), id: '1', price: 15.5, amount: 3 }]
  const column = (title: string, text: string) =>
    `<div style="display:flex;flex-direction: column;"><div style="font-weight:500;">${title}</div><div>${text}</div></div>`
  expect(goodsMarkup(lines, settings)).toBe(
    '<div style="display:flex;gap:20px;">' +
      column('序号', '1') +
      column('物品', '钥匙 &lt;A&gt;') +
      column('单价', '15.5元') +
      column('数量', '3把') +
      '</div>',
  )
})
