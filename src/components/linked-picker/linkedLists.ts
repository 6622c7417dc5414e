import type { TextKey } from '@/lang'

export interface WheelEntry<Value> {
  readonly value: Value
  readonly text: string
}

/** The list of a wheel. It may depend on the values of the wheels before it. */
export interface LinkedList<Value> {
  /** What the user chooses with this wheel, for screen readers. */
  name: TextKey
  at: (before: readonly Value[]) => readonly WheelEntry<Value>[]
  /**
   * Selects the first row whenever the wheel before it is turned, because the new entries are unrelated to the old ones.
   */
  resets?: boolean
}

/**
 * Returns the position of each wheel for the wanted values. If a list lacks a value, uses the nearest number or the
 * first row.
 */
export function wheelsFor<Value>(
  lists: readonly LinkedList<Value>[],
  wanted: readonly (Value | undefined)[],
): { entries: readonly WheelEntry<Value>[]; row: number }[] {
  const before: Value[] = []
  return lists.map(({ at }, wheel) => {
    const entries = at(before)
    const row = nearestRow(entries, wanted[wheel])
    if (entries[row]) before.push(entries[row].value)
    return { entries, row }
  })
}

function nearestRow<Value>(entries: readonly WheelEntry<Value>[], wanted: Value | undefined): number {
  const row = entries.findIndex(({ value }) => value === wanted)
  if (row >= 0 || typeof wanted !== 'number') return Math.max(0, row)
  const distances = entries.map(({ value }) => Math.abs(Number(value) - wanted))
  return Math.max(0, distances.indexOf(Math.min(...distances)))
}

/** Returns the wanted values after a wheel was turned. */
export function turned<Value>(
  lists: readonly LinkedList<Value>[],
  wanted: readonly (Value | undefined)[],
  wheel: number,
  value: Value | undefined,
): (Value | undefined)[] {
  return lists.map((list, index) => {
    if (index === wheel) return value
    return index === wheel + 1 && list.resets ? undefined : wanted[index]
  })
}
