type PathValue = string | number | readonly (string | number)[]

/**
 * Builds the address of a request: path`/customer/vehicles/${id}`. Every value is encoded, so that it stays one segment
 * or one query field. Lists of ids are joined by ",", without missing ones. Throws for values that would lead to another
 * path: an empty id would address the whole collection.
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
