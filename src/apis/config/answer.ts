import { momentOf, textOf } from '@/utils/clock'
import { isPlainRecord, type PlainRecord } from '@/utils/records'

/** The form of data that a client expects. */
export type Form = keyof typeof READERS | 'reply'

const EMPTY_PAGE = { content: [], first: true, last: true, totalPages: 0, totalElements: 0 }

const isEmpty = (data: unknown) => data === undefined || data === null || data === ''

/** Each function returns the data, or `undefined` if it has another form. */
const READERS = {
  list: (data: unknown) => (isEmpty(data) ? [] : Array.isArray(data) ? data : undefined),
  page: (data: unknown) => {
    if (isEmpty(data)) return EMPTY_PAGE
    return isPlainRecord(data) ? { ...data, content: data.content ?? [] } : undefined
  },
  record: (data: unknown) => (isPlainRecord(data) ? data : undefined),
  /** `false` and 0 also mean that there is no record. */
  optional: (data: unknown) => (data ? (isPlainRecord(data) ? data : undefined) : null),
  value: (data: unknown) => (isEmpty(data) || typeof data === 'object' ? undefined : data),
  /** Some services answer "yes" with a record and "no" with nothing. */
  yes: (data: unknown) => Boolean(data),
  done: () => null,
  /** A service returns the new record, its id alone, or nothing. In all cases the record was made. */
  made: (data: unknown) => {
    if (isPlainRecord(data)) return data
    return typeof data === 'number' || (data && typeof data === 'string') ? { id: String(data) } : {}
  },
}

/** Returns the data of a response. Most services put it into an envelope with a `code`; the others send it directly. */
export function answerIn(body: unknown, form: Form): unknown {
  const tidied = tidy(body)
  if (form === 'reply') return tidied ?? undefined
  const saysNothing = form === 'optional' && isPlainRecord(body) && 'data' in body && !body.data
  const isEnvelope = isPlainRecord(tidied) && ('code' in tidied || saysNothing)
  return READERS[form](isEnvelope ? tidied.data : tidied)
}

const TEXTS =
  /(^id|^mallid|^vipcode|Id|_id|^ids|Ids|IdSet|[nN]o|[nN]ame|(building|company|room|[uU]nit)Number)$/

/** This field holds what the app itself has written, so its content stays unchanged. */
const OWN = 'customFields'

/** "2027-01-01T09:00:00.000+0800" */
const MOMENT = /^\d{4}-\d\d-\d\dT\d\d:\d\d(:\d\d)?(\.\d+)?(Z|[+-]\d\d:?\d\d)?$/

/** A date that doesn't exist stays as it was written. */
function timeOf(text: string): string {
  const moment = momentOf(text)
  return Number.isNaN(moment) ? text : textOf(moment)
}

/**
 * Services write the same value in different ways. Here, null fields are removed, ids and names become texts, and times
 * become the buildings' local time as "YYYY-MM-DD HH:mm:ss".
 */
function tidy(value: unknown, name = ''): unknown {
  if (typeof value === 'number') return TEXTS.test(name) ? String(value) : value
  if (typeof value === 'string') return MOMENT.test(value) ? timeOf(value) : value
  if (Array.isArray(value)) return value.filter((entry) => entry !== null).map((entry) => tidy(entry, name))
  if (!isPlainRecord(value)) return value
  const record: PlainRecord = {}
  for (const [field, content] of Object.entries(value)) {
    if (content !== null) record[field] = field === OWN ? content : tidy(content, field)
  }
  return record
}
