export interface WheelEntry<Value> {
  readonly value: Value
  readonly text: string
}

/** The list of a wheel, which hangs on where the wheels before it stand. */
export interface LinkedList<Value> {
  at: (before: readonly Value[]) => readonly WheelEntry<Value>[]
  /** Whenever the wheel before it is turned, it begins with its first row: its entries have nothing to do with the old ones. */
  beginsAnew?: boolean
}

/**
 * What the wheels show for the values that are wanted. Where a list lacks its value, the wheel stands at the nearest
 * number, or at its first row.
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

/** What is wanted once a wheel was turned to a value. */
export function turned<Value>(
  lists: readonly LinkedList<Value>[],
  wanted: readonly (Value | undefined)[],
  wheel: number,
  value: Value | undefined,
): (Value | undefined)[] {
  return lists.map((list, index) => {
    if (index === wheel) return value
    return index === wheel + 1 && list.beginsAnew ? undefined : wanted[index]
  })
}
