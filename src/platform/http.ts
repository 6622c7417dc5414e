import { whenIdle } from './runtime'
import { webFetch } from './webFetch'

export type HttpFields = Record<string, unknown>

export interface HttpRequest {
  url: string
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE'
  header?: Record<string, string>
  /**
   * The query fields of a GET request; lists are joined by ",". Otherwise the body: a form if the header says so, else
   * JSON. A text is sent as it is.
   */
  data?: HttpFields | readonly unknown[] | string
  /** In milliseconds; 60,000 by default. */
  timeout?: number
}

export interface HttpReply {
  statusCode: number
  /** Parsed if the body is JSON, else its text. */
  data: unknown
  header: Record<string, string>
}

/** Thrown when there was no response. */
export class HttpFailure extends Error {
  readonly errno = 5

  constructor(readonly errMsg: string) {
    super(errMsg)
  }
}

let runningRequests = 0

export async function http(request: HttpRequest): Promise<HttpReply> {
  const { method = 'GET', header = {}, data, timeout = 60_000 } = request
  const inQuery = method === 'GET' && isFields(data)
  const url = inQuery ? withQuery(request.url, data) : request.url
  const content = method === 'GET' || data === undefined ? {} : contentOf(data, header)
  runningRequests += 1
  try {
    const response = await webFetch(url, {
      method,
      headers: header,
      // The browser asks the server before it uses a cached response.
      cache: 'no-cache',
      ...content,
      signal: AbortSignal.timeout(timeout),
    })
    const text = await response.text()
    return { statusCode: response.status, data: parsed(text), header: Object.fromEntries(response.headers) }
  } catch (error) {
    const timedOut = error instanceof DOMException && error.name === 'TimeoutError'
    throw new HttpFailure(timedOut ? 'request:fail timeout' : 'request:fail net::ERR_FAILED')
  } finally {
    runningRequests -= 1
  }
}

const QUIET_TIME = 1000

/**
 * Runs a task when all requests of the page and its pictures are done and the phone is idle. For work that isn't urgent
 * and mustn't slow down the rest.
 */
export function whenQuiet(task: () => void, since = performance.now()): void {
  const arrivals = performance
    .getEntriesByType('resource')
    .map(({ startTime, duration }) => startTime + duration)
  const isQuiet = runningRequests === 0 && performance.now() - Math.max(since, ...arrivals) >= QUIET_TIME
  if (isQuiet) whenIdle(task)
  else setTimeout(whenQuiet, QUIET_TIME / 4, task, since)
}

function isFields(data: HttpRequest['data']): data is HttpFields {
  return typeof data === 'object' && !Array.isArray(data)
}

function withQuery(url: string, fields: HttpFields): string {
  const joined = Object.entries(fields).map(([name, value]) => [
    name,
    Array.isArray(value) ? value.join() : value,
  ])
  const query = formOf(Object.fromEntries(joined)).toString()
  return query ? url + (url.includes('?') ? '&' : '?') + query : url
}

function contentOf(
  data: NonNullable<HttpRequest['data']>,
  headers: Record<string, string>,
): Pick<RequestInit, 'body' | 'headers'> {
  if (typeof data === 'string') return { body: data }
  const type = Object.entries(headers).find(([name]) => name.toLowerCase() === 'content-type')?.[1]
  if (type?.includes('x-www-form-urlencoded') && isFields(data)) return { body: formOf(data) }
  return {
    body: JSON.stringify(data),
    headers: type ? headers : { ...headers, 'Content-Type': 'application/json' },
  }
}

function formOf(fields: HttpFields): URLSearchParams {
  const form = new URLSearchParams()
  for (const [name, value] of Object.entries(fields)) {
    if (value === undefined || value === null) continue
    form.append(name, typeof value === 'object' ? JSON.stringify(value) : String(value))
  }
  return form
}

/** Numbers with this many digits are ids. JavaScript would round them. */
const LONG_NUMBER = /^\d{16,}$/

type Reviver = (name: string, value: unknown, context?: { source?: string }) => unknown

/** Older browsers don't pass `source`, the original text of a value. */
const keepLongNumbers: Reviver = (_, value, { source = '' } = {}) =>
  typeof value === 'number' && LONG_NUMBER.test(source) ? source : value

function parsed(text: string): unknown {
  if (LONG_NUMBER.test(text)) return text
  try {
    return JSON.parse(text, /\d{16}/.test(text) ? keepLongNumbers : undefined)
  } catch {
    return text
  }
}
