import type { MiddlewareHandler } from 'hono'
import { isPlainRecord, type PlainRecord } from '../../src/utils/records'
import { putInPlace, type Change } from '../reply'
import { Choice } from './choices'

/*
 * The sample world sends all fields, in the most convenient form. Real services don't, and each differs in its own way.
 * A person or a test can select these forms here. The environment variable SPARSE selects one at the start.
 */

/** Applies a change to each record, starting with the innermost. */
const eachRecord =
  (change: (record: PlainRecord) => PlainRecord): Change =>
  (data) => {
    const again = eachRecord(change)
    if (Array.isArray(data)) return data.map(again)
    if (!isPlainRecord(data)) return data
    const entries = Object.entries(data)
    // The app's own data is returned unchanged.
    return change(Object.fromEntries(entries.map(([k, value]) => [k, k === OWN ? value : again(value)])))
  }
const OWN = 'customFields'

export const eachField = (change: (value: unknown, name: string) => unknown): Change =>
  eachRecord((record) =>
    Object.fromEntries(
      Object.entries(record).map(([name, value]) => [name, name === OWN ? value : change(value, name)]),
    ),
  )

const isEmpty = (value: unknown): boolean =>
  value === null ||
  value === undefined ||
  value === '' ||
  (Array.isArray(value) && value.length === 0) ||
  (isPlainRecord(value) && Object.keys(value).length === 0)

const withoutEmpty = eachRecord((record) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => !isEmpty(value))),
)

const ID = /(^id|^mallid|^vipcode|Id|_id|[nN]o|(building|company|room)Number)$/
const IDS = /^ids$|Ids$|IdSet$/
const FLAG = /Reminder$/
const AMOUNT = /(amount|amt|price|fee|balance|points|integral|money|total|discount)$/i

const asNumber = (value: unknown) =>
  typeof value === 'string' && /^[1-9]\d{0,14}$/.test(value) ? Number(value) : value

function otherTypes(value: unknown, name: string): unknown {
  if (ID.test(name)) return asNumber(value)
  if (IDS.test(name) && Array.isArray(value)) return value.map(asNumber)
  if (typeof value === 'number' && FLAG.test(name)) return Boolean(value)
  return typeof value === 'number' && AMOUNT.test(name) ? String(value) : value
}

const STATUS = /(status|state|type|scene|format|category)$/i
/** Fields that identify a record. */
const KEY = /^(id|orderNo|requestId|noticeId|formId)$/

/** Adds one record to each list, made from its last one. */
export const oneMore = (make: (sample: PlainRecord) => PlainRecord | undefined): Change => {
  const add: Change = (data) => {
    if (isPlainRecord(data)) return Object.fromEntries(Object.entries(data).map(([k, v]) => [k, add(v)]))
    if (!Array.isArray(data)) return data
    const sample: unknown = data.at(-1)
    const more = isPlainRecord(sample) ? make(sample) : undefined
    return more ? [...data.map(add), more] : data.map(add)
  }
  return add
}

let made = 0
const newKey = (key: unknown) => (typeof key === 'number' ? 900_000 + ++made : `${String(key)}-${++made}`)

/** A record of a kind that this version of the app doesn't know. */
function strange(sample: PlainRecord): PlainRecord | undefined {
  const isNamed = (name: string, value: unknown) => STATUS.test(name) && typeof value !== 'object'
  if (!Object.entries(sample).some(([name, value]) => isNamed(name, value))) return undefined
  return Object.fromEntries(
    Object.entries(sample).map(([name, value]) => {
      if (KEY.test(name)) return [name, newKey(value)]
      return [name, isNamed(name, value) ? (typeof value === 'number' ? 97 : 'BRAND_NEW') : value]
    }),
  )
}

/** A record with few fields besides its id. */
const bare = (sample: PlainRecord): PlainRecord =>
  Object.fromEntries(
    Object.entries(sample).flatMap(([name, value]): [string, unknown][] => {
      if (isPlainRecord(value)) return [[name, bare(value)]]
      if (KEY.test(name)) return [[name, newKey(value)]]
      return /^(code|status|inviteStatus|paymentStatus)$/.test(name) ? [[name, value]] : []
    }),
  )

const unknownFields = eachRecord((record) => ({
  ...record,
  gmtModified: 1_767_225_600_000,
  extra: { tags: [null, 1] },
}))

/** Adds an empty entry to lists, and a date that doesn't exist to records. */
function withGaps(data: unknown): unknown {
  if (Array.isArray(data)) return [...data.map(withGaps), null]
  if (!isPlainRecord(data)) return data
  const entries = Object.entries(data).map(([name, value]) => [name, name === OWN ? value : withGaps(value)])
  return { ...Object.fromEntries(entries), gmtCreate: '0000-00-00T00:00:00' }
}

const withZone = (value: unknown) =>
  typeof value === 'string' && /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/.test(value)
    ? `${value.replace(' ', 'T')}.000+0800`
    : value

const MODES = {
  full: (data) => data,
  /** Empty fields are left out. */
  a: withoutEmpty,
  /** Empty fields are null. */
  b: eachField((value) => (isEmpty(value) ? null : value)),
  /** Ids are numbers, amounts are texts, flags are booleans. */
  c: (data) => eachField(otherTypes)(Array.isArray(data) ? data.map(asNumber) : data),
  /** There are unknown fields, statuses and types. */
  d: (data) => unknownFields(oneMore(strange)(data)),
  /** Some records have little more than an id. */
  e: oneMore(bare),
  /** A record means "yes", and an empty body "no". */
  f: (data) => (data === true ? { id: 1, createTime: '2027-01-01 10:00:00' } : data === false ? null : data),
  g: withGaps,
  /** Times contain a "T" and a time zone. */
  t: eachField(withZone),
} satisfies Record<string, Change>

type Mode = keyof typeof MODES

export const shape = new Choice('Shape of answers', Object.keys(MODES) as [Mode, ...Mode[]])
shape.choose(process.env.SPARSE)

/** Changes the data inside the envelope that most services use. */
export const inData =
  (change: Change): Change =>
  (body) =>
    isPlainRecord(body) && 'code' in body ? { ...body, data: change(body.data) } : change(body)

export const sparse: MiddlewareHandler = async (context, next) => {
  await next()
  if (shape.value === 'full' || !context.res.headers.get('content-type')?.includes('json')) return
  const change = MODES[shape.value]
  await putInPlace(context, inData(change))
}
