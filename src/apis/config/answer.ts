import { momentOf, textOf } from '@/utils/clock'
import { isPlainRecord, type PlainRecord } from '@/utils/records'

/** What a client wants of the reply. */
export type Form = keyof typeof READERS | 'reply'

const EMPTY_PAGE = { content: [], first: true, last: true, totalPages: 0, totalElements: 0 }

const isEmpty = (data: unknown) => data === undefined || data === null || data === ''

/** They give the data, or `undefined` for data of another form. */
const READERS = {
  list: (data: unknown) => (isEmpty(data) ? [] : Array.isArray(data) ? data : undefined),
  page: (data: unknown) => {
    if (isEmpty(data)) return EMPTY_PAGE
    return isPlainRecord(data) ? { ...data, content: data.content ?? [] } : undefined
  },
  record: (data: unknown) => (isPlainRecord(data) ? data : undefined),
  /** False and 0 say no, too. */
  optional: (data: unknown) => (data ? (isPlainRecord(data) ? data : undefined) : null),
  value: (data: unknown) => (isEmpty(data) || typeof data === 'object' ? undefined : data),
  /** Some services say yes with a record, and no with nothing. */
  yes: (data: unknown) => Boolean(data),
  done: () => null,
  /** The new record, its id alone, or nothing: that it was made is certain all the same. */
  made: (data: unknown) => {
    if (isPlainRecord(data)) return data
    return typeof data === 'number' || (data && typeof data === 'string') ? { id: String(data) } : {}
  },
}

/** Most services put their data into an envelope, which has a `code`; the others send the bare data. */
export function answerIn(body: unknown, form: Form): unknown {
  const tidied = tidy(body)
  if (form === 'reply') return tidied ?? undefined
  const saysNothing = form === 'optional' && isPlainRecord(body) && 'data' in body && !body.data
  const isEnvelope = isPlainRecord(tidied) && ('code' in tidied || saysNothing)
  return READERS[form](isEnvelope ? tidied.data : tidied)
}

const IDS = /(^id|^mallid|^vipcode|Id|_id|^ids|Ids|IdSet|[nN]o|(building|company|room|[uU]nit)Number)$/

/** What the app itself wrote comes back as it was. */
const OWN = 'customFields'

/** "2027-01-01T09:00:00.000+0800" */
const MOMENT = /^\d{4}-\d\d-\d\dT\d\d:\d\d(:\d\d)?(\.\d+)?(Z|[+-]\d\d:?\d\d)?$/

/** A day that no calendar has stays as it was written. */
function timeOf(text: string): string {
  const moment = momentOf(text)
  return Number.isNaN(moment) ? text : textOf(moment)
}

/**
 * Services write the same in several ways. Here a field that is null is absent, ids are texts, and times are those of the
 * buildings, "YYYY-MM-DD HH:mm:ss".
 */
function tidy(value: unknown, name = ''): unknown {
  if (typeof value === 'number') return IDS.test(name) ? String(value) : value
  if (typeof value === 'string') return MOMENT.test(value) ? timeOf(value) : value
  if (Array.isArray(value)) return value.filter((entry) => entry !== null).map((entry) => tidy(entry, name))
  if (!isPlainRecord(value)) return value
  const record: PlainRecord = {}
  for (const [field, content] of Object.entries(value)) {
    if (content !== null) record[field] = field === OWN ? content : tidy(content, field)
  }
  return record
}
