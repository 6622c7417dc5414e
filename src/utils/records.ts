/** A record of a service: nested, with values that nobody has checked yet. */
export type PlainRecord = Record<string, unknown>

export function isPlainRecord(value: unknown): value is PlainRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

/** Makes a nested record flat. The new keys are dotted paths, such as "pages.login.copyright". */
export function flatten(record: PlainRecord, prefix = ''): PlainRecord {
  const flat: PlainRecord = {}
  for (const [key, value] of Object.entries(record)) {
    if (isPlainRecord(value)) Object.assign(flat, flatten(value, `${prefix}${key}.`))
    else flat[prefix + key] = value
  }
  return flat
}

/** Returns a copy of `base` with the fields of `over` written over it, except empty ones. */
export function overlaid(base: unknown, over: unknown): PlainRecord {
  const result = isPlainRecord(base) ? { ...base } : {}
  for (const [key, value] of Object.entries(isPlainRecord(over) ? over : {})) {
    if (value !== '' && value !== null && value !== undefined) result[key] = value
  }
  return result
}

const UNSAFE_KEYS = new Set(['__proto__', 'constructor', 'prototype'])

/**
 * The opposite of `flatten`. If two paths contradict each other ("a" and "a.b"), the first one counts. Leaves out paths
 * with unsafe keys, which could change JavaScript's own objects.
 */
export function unflatten(flat: unknown): PlainRecord {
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
