import { expect, test } from 'vitest'
import type { WaterfallItem, WaterfallTab } from '@/apis/cms'
import { itemResource } from './resourceReports'
import { periodText, statusText } from './waterfallTexts'

type Detail = NonNullable<WaterfallItem['detail']>

test.each<[type: string, detail: Partial<Detail>, text: string]>([
  ['coupon', { couponStatus: 0 }, '已领取 0'],
  ['coupon', { couponStatus: 2 }, '已领完'],
  ['coupon', { couponStatus: 2, nextExchangeStartDate: '2027-01-02' }, '当日告罄'],
  ['coupon', { couponStatus: 7 }, ''],
  ['activity', { activityStatus: 'CANCELED' }, '已结束'],
  ['activity', { activityStatus: 'toString' }, ''],
  ['detailPage', { activityStatus: 'END' }, ''],
])('%s %j has the status "%s"', (type, detail, text) => {
  expect(statusText({ type, detail } as WaterfallItem)).toBe(text)
})

test('a period is shown by its days if both are known', () => {
  const item = (detail: Partial<Detail>) => ({ timePeriodEnabled: true, detail }) as WaterfallItem
  const startDate = '2027-01-02 10:00:00'
  expect(periodText(item({ startDate, endDate: '2027-02-01T00:00' }))).toBe('2027-01-02 ～ 2027-02-01')
  expect(periodText(item({ startDate }))).toBe('')
})

test('items are numbered through all tabs', () => {
  const item = (id: string) => ({ id, name: id, type: 'coupon' }) as WaterfallItem
  const tabs = [
    { name: 'first', content: [item('a'), item('b'), item('c')] },
    { name: 'second', content: [item('d'), item('e')] },
  ] as WaterfallTab[]
  expect(itemResource('05', tabs, 1, tabs[1]!.content[1]!)).toMatchObject({
    id: 'waterfall_05_02_02',
    rank: 5,
    tab: 'second',
  })
})
