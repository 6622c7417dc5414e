type PathValue = string | number | readonly (string | number)[]

/**
 * Builds the path of a call: path`/customer/vehicles/${id}`. Every value is encoded, so that it stays one segment;
 * the ids of a list are joined by ",". Values that would lead to another path are refused.
 */
export function path(texts: TemplateStringsArray, ...values: PathValue[]): string {
  return String.raw({ raw: texts }, ...values.map(segment))
}

function segment(value: PathValue): string {
  const encoded = [value].flat().map((part) => encodeURIComponent(part))
  if (encoded.some((part) => part === '.' || part === '..'))
    throw new Error(`Not part of a path: ${String(value)}`)
  return encoded.join(',')
}
