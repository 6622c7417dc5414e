export function formatMoney(amount: number): string {
  return `¥ ${amount.toFixed(2)}`
}

/** Whatever is no amount shows as nothing to pay. */
export function formatPrice(value: unknown, prefix = '¥'): string {
  const amount = typeof value === 'string' ? parseFloat(value) : value
  const shown = typeof amount === 'number' && Number.isFinite(amount) ? amount : 0
  return prefix + shown.toLocaleString('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 })
}
