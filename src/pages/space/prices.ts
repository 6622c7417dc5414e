import type { SpacePrices } from '@/apis/flexibleSpace'
import { t } from '@/lang'
import { shortcutOf, type TimeRange } from './times'

type Unit = 'hour' | 'halfDay' | 'fullDay'

/** The price by which a range is let: that with the VIP room, then that of the whole or half day, then that of the hour. */
function chosenPrice(prices: SpacePrices, range: TimeRange, withVipRoom: boolean) {
  const shortcut = shortcutOf(range)
  const unit: Unit = !shortcut ? 'hour' : shortcut === 'fullDay' ? 'fullDay' : 'halfDay'
  const ofUnit = {
    hour: [],
    halfDay: [withVipRoom ? prices.pricePerHalfDayVip : undefined, prices.pricePerHalfDay],
    fullDay: [withVipRoom ? prices.pricePerDayVip : undefined, prices.pricePerDay],
  }[unit].find((price) => price !== undefined)
  return ofUnit === undefined
    ? { unit: 'hour' as const, price: prices.pricePerHour }
    : { unit, price: ofUnit }
}

/** Yuan. Without an answer the space can't be booked at that time: only 0 is free. */
export function getTotalFee(prices: SpacePrices, range: TimeRange, withVipRoom = false): number | undefined {
  const { unit, price } = chosenPrice(prices, range, withVipRoom)
  if (price === undefined) return undefined
  return unit === 'hour' ? (Math.round(price * 100) * (range.end - range.start)) / 100 : price
}

/** "¥30.00/小时" */
export function getUnitPrice(prices: SpacePrices, range: TimeRange, withVipRoom = false): string {
  const { unit, price } = chosenPrice(prices, range, withVipRoom)
  return price === undefined ? '' : `¥${price.toFixed(2)}/${t(`utils.space.${unit}`)}`
}
