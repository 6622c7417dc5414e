import { isPlainRecord } from '@/utils/records'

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
  optional: (data: unknown) => (isEmpty(data) ? null : isPlainRecord(data) ? data : undefined),
  value: (data: unknown) => (isEmpty(data) || typeof data === 'object' ? undefined : data),
  done: () => null,
}

/** Most services put their data into an envelope, which has a `code`; the others send the bare data. */
export function answerIn(body: unknown, form: Form): unknown {
  if (form === 'reply') return body ?? undefined
  return READERS[form](isPlainRecord(body) && 'code' in body ? body.data : body)
}
