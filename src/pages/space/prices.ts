import type { SpacePrices } from '@/apis/flexibleSpace'
import { t } from '@/lang'
import { shortcutOf, type TimeRange } from './times'

type Unit = 'hour' | 'halfDay' | 'fullDay'

/** Returns the price for a range: with the VIP room, for the whole or half day, or by the hour. */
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

/** Returns the total in yuan; undefined if the space can't be booked at that time. Only 0 is free. */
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
