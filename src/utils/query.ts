/** Returns the query of an address as a record. Fields without a value are left out. */
export function queryStringToObject(url: string): Record<string, string> {
  const query = url.split('?')[1] ?? ''
  return Object.fromEntries(
    query.split('&').flatMap((pair) => {
      const [name = '', value] = pair.split('=')
      return value ? [[name, decodeURIComponent(value)]] : []
    }),
  )
}

/** Returns the address with `params` added to its query. A field without a value is kept as "name=". */
export function objectToQueryString(url: string, params: Record<string, unknown>, encode = true): string {
  const write = encode ? encodeURIComponent : String
  const [base = ''] = url.split('?')
  const fields = Object.entries({ ...queryStringToObject(url), ...params })
  return base + joinPairs(fields.map(([name, value]) => `${write(name)}=${write(String(value ?? ''))}`))
}

export function stringifyQuery(record: Record<string, unknown>): string {
  const fields = Object.entries(record).filter(([, value]) => value !== undefined)
  return joinPairs(
    fields.map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`),
  )
}

function joinPairs(pairs: string[]): string {
  return pairs.length ? `?${pairs.join('&')}` : ''
}

/** Reads "?a=1&b=2". Always ignores the first character. */
export function formatParams(query: string): Record<string, string | undefined> {
  const pieces = query.slice(1).split('&').filter(Boolean)
  return Object.fromEntries(
    pieces.map((piece) => {
      const [name = '', value] = piece.split('=')
      return [decodeURIComponent(name), value && decodeURIComponent(value)]
    }),
  )
}
