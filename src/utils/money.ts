import { UNKNOWN } from './unknown'

/** Removes the commas between thousands, since `parseFloat` reads "1,200" as 1. */
const withoutCommas = (text: string) => text.replace(/(\d)[,，](?=\d{3}(?!\d))/g, '$1')

/** The amount at the beginning of a text, such as "1,200 元". NaN if there is none. */
export const leadingAmount = (text: string) => parseFloat(withoutCommas(text))

/** Reads an amount of a service, which may be a number or a text. Returns undefined if it isn't known. */
export function amountOf(value: unknown): number | undefined {
  const isWritten = typeof value === 'string' && value.trim() !== ''
  const amount = isWritten ? Number(withoutCommas(value)) : value
  return typeof amount === 'number' && Number.isFinite(amount) ? amount : undefined
}

/** Formats an amount of a service. Returns "-", not "¥0.00", if it isn't known. */
export function priceOf(value: unknown, prefix?: string): string {
  const amount = amountOf(value)
  return amount === undefined ? UNKNOWN : formatPrice(amount, prefix)
}

/** Adds amounts in yuan. Counts in whole cents, so that 0.1 and 0.2 make exactly 0.3. */
export function addUp(amounts: readonly number[]): number {
  return amounts.reduce((cents, amount) => cents + Math.round(amount * 100), 0) / 100
}

export function formatMoney(amount: number): string {
  return `¥ ${amount.toFixed(2)}`
}

/** Returns "¥0.00" for anything that isn't an amount. */
export function formatPrice(value: unknown, prefix = '¥'): string {
  const amount = typeof value === 'string' ? leadingAmount(value) : value
  const shown = typeof amount === 'number' && Number.isFinite(amount) ? amount : 0
  return prefix + shown.toLocaleString('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 })
}
