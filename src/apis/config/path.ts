type PathValue = string | number | readonly (string | number)[]

/**
 * Builds the address of a call: path`/customer/vehicles/${id}`. Every value is encoded, so that it stays one segment or
 * one field of the query; the ids of a list are joined by ",", without those that are missing. What would lead to another
 * path is refused: an empty id means the whole collection.
 */
export function path(texts: TemplateStringsArray, ...values: PathValue[]): string {
  const isInQuery = (index: number) => texts.slice(0, index + 1).some((text) => text.includes('?'))
  return String.raw({ raw: texts }, ...values.map((value, index) => encoded(value, isInQuery(index))))
}

function encoded(value: PathValue, isInQuery: boolean): string {
  const parts = [value].flat().filter((part) => part !== '')
  if (!isInQuery && (parts.length === 0 || parts.some((part) => part === '.' || part === '..'))) {
    throw new URIError(`Not part of a path: ${String(value)}`)
  }
  return parts.map((part) => encodeURIComponent(part)).join(',')
}
