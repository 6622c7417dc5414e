/*
 * Checks for values from storage or messages: they may come from an older version, another program or an interrupted
 * write. Each reader states the shape that it expects.
 */

export type Shape<Value> = (value: unknown) => value is Value

export const isText: Shape<string> = (value) => typeof value === 'string'
export const isNumber: Shape<number> = (value) => typeof value === 'number'

export function listOf<Item>(isItem: Shape<Item>): Shape<Item[]> {
  return (value) => Array.isArray(value) && value.every(isItem)
}

export const isTextRecord = (value: unknown): value is Record<string, string> =>
  isRecord(value) && Object.values(value).every(isText)

/** Checks for a record with these fields. Fields that aren't listed are not checked. */
export function recordOf<Fields extends object>(fields: {
  [Name in keyof Fields]?: Shape<Fields[Name]>
}): Shape<Fields> {
  return (value): value is Fields =>
    isRecord(value) &&
    Object.entries(fields as Record<string, Shape<unknown>>).every(([name, fits]) => fits(value[name]))
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null
}
