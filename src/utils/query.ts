/** The query of an address. Pairs without a value are left out. */
export function queryStringToObject(url: string): Record<string, string> {
  const query = url.split('?')[1] ?? ''
  return Object.fromEntries(
    query.split('&').flatMap((pair) => {
      const [name = '', value] = pair.split('=')
      return value ? [[name, decodeURIComponent(value)]] : []
    }),
  )
}

/** The address with `params` written over its query. What has no value keeps its name. */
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

/** Reads "?a=1&b=2"; the first character is dropped, whatever it is. */
export function formatParams(query: string): Record<string, string | undefined> {
  const pieces = query.slice(1).split('&').filter(Boolean)
  return Object.fromEntries(
    pieces.map((piece) => {
      const [name = '', value] = piece.split('=')
      return [decodeURIComponent(name), value && decodeURIComponent(value)]
    }),
  )
}
