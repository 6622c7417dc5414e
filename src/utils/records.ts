/** Records as they come from a service: nested, with anything at their ends. */
export type PlainRecord = Record<string, unknown>

export function isPlainRecord(value: unknown): value is PlainRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

/** One level deep, each value under its dotted path. */
export function flatten(record: PlainRecord, prefix = ''): PlainRecord {
  const flat: PlainRecord = {}
  for (const [key, value] of Object.entries(record)) {
    if (isPlainRecord(value)) Object.assign(flat, flatten(value, `${prefix}${key}.`))
    else flat[prefix + key] = value
  }
  return flat
}

/** A copy of `base` with everything that `over` has to say written over it. */
export function overlaid(base: unknown, over: unknown): PlainRecord {
  const result = isPlainRecord(base) ? { ...base } : {}
  for (const [key, value] of Object.entries(isPlainRecord(over) ? over : {})) {
    if (value !== '' && value !== null && value !== undefined) result[key] = value
  }
  return result
}

const UNSAFE_KEYS = new Set(['__proto__', 'constructor', 'prototype'])

/**
 * Rebuilds the tree from dotted paths. What comes first stays: a path that runs through a text, or ends on a
 * group, is left out, and so is one that would reach into the objects of the language itself.
 */
export function reshape(flat: unknown): PlainRecord {
  const tree: PlainRecord = {}
  for (const [path, value] of Object.entries(isPlainRecord(flat) ? flat : {})) {
    const steps = path.split('.')
    const name = steps.pop()!
    if (UNSAFE_KEYS.has(name) || steps.some((step) => UNSAFE_KEYS.has(step))) continue
    const group = steps.reduce<unknown>(
      (place, step) => (isPlainRecord(place) ? (place[step] ??= {}) : undefined),
      tree,
    )
    if (isPlainRecord(group) && !isPlainRecord(group[name])) group[name] = value
  }
  return tree
}
