import { escapeText } from '../form/officeCopy'
import { hours, type TimeRangeValue } from '../form/timeRange'
import { measureWord, nameOf, type GoodsLine, type GoodsSettings } from './goods'

/* HTML of lists for the back office. Other systems parse it, so not even a space may change. */

export function timesMarkup(ranges: readonly TimeRangeValue[]): string {
  const lines = ranges.map(({ startTime, endTime, rangeTime }) =>
    rangeTime
      ? `${rangeTime.join(' - ')}    ${hours(startTime)} - ${hours(endTime)}`
      : `${startTime} - ${endTime}`,
  )
  const items = lines.map((line) => `<li>${line}</li>`).join('')
  return `<ol style="padding-left:0;margin-top: 0;margin-bottom: 0;">${items}</ol>`
}

export function goodsMarkup(lines: readonly GoodsLine[], settings: GoodsSettings): string {
  const column = (title: string, textOf: (line: GoodsLine, position: number) => string | number) => {
    const cells = lines.map((line, position) => `<div>${escapeText(textOf(line, position))}</div>`).join('')
    return `<div style="display:flex;flex-direction: column;"><div style="font-weight:500;">${title}</div>${cells}</div>`
  }
  const columns = [
    column('序号', (_, position) => position + 1),
    column('物品', (line) => nameOf(line, settings)),
    column('单价', ({ price }) => `${price}元`),
    column('数量', ({ amount }) => amount + measureWord(settings)),
  ]
  return `<div style="display:flex;gap:20px;">${columns.join('')}</div>`
}
