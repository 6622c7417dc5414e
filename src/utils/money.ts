import { UNKNOWN } from './unknown'

/** "1,200" is one thousand two hundred, and not one. */
const ungrouped = (text: string) => text.replace(/(\d)[,，](?=\d{3}(?!\d))/g, '$1')

/** The amount that a text begins with, such as "1,200 元". NaN when it begins with none. */
export const leadingAmount = (text: string) => parseFloat(ungrouped(text))

/** An amount as services send it: a number, or a text that is one. Nothing when it isn't known. */
export function amountOf(value: unknown): number | undefined {
  const isWritten = typeof value === 'string' && value.trim() !== ''
  const amount = isWritten ? Number(ungrouped(value)) : value
  return typeof amount === 'number' && Number.isFinite(amount) ? amount : undefined
}

/** An amount that isn't known is no "¥0.00". */
export function priceOf(value: unknown, prefix?: string): string {
  const amount = amountOf(value)
  return amount === undefined ? UNKNOWN : formatPrice(amount, prefix)
}

/** Yuan, added as whole cents: 0.1 and 0.2 make 0.3. */
export function addUp(amounts: readonly number[]): number {
  return amounts.reduce((cents, amount) => cents + Math.round(amount * 100), 0) / 100
}

export function formatMoney(amount: number): string {
  return `¥ ${amount.toFixed(2)}`
}

/** Whatever is no amount shows as nothing to pay. */
export function formatPrice(value: unknown, prefix = '¥'): string {
  const amount = typeof value === 'string' ? leadingAmount(value) : value
  const shown = typeof amount === 'number' && Number.isFinite(amount) ? amount : 0
  return prefix + shown.toLocaleString('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 })
}
