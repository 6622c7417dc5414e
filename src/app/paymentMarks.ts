import { bytesToHex, randomBytes } from '@noble/hashes/utils.js'
import { shallowRef } from 'vue'
import { isText, recordOf } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import type { OrderWord, PaymentEvent } from './paymentState'

/** What a payment leaves behind on this phone, for all tabs. No clock ends it. */
interface Mark {
  event: PaymentEvent
  /** Tells the attempts to pay the same order apart. */
  attempt: string
}

const isMark = recordOf<Mark>({ event: (event): event is Mark['event'] => isText(event) })
const isMarks = (value: unknown): value is Record<string, Mark> =>
  typeof value === 'object' && value !== null && Object.values(value).every(isMark)

/** It holds order numbers only, and stays when the user signs out: he may come back before the service has decided. */
const KEY = 'PAYMENTS_IN_PROGRESS'

/** The oldest are forgotten. */
const MOST = 100

const read = () => storage.read(KEY, isMarks) ?? {}
const marks = shallowRef(read())

/** The marks as all tabs have left them. */
export function refreshMarks(): void {
  marks.value = read()
}

// A browser holds back what happens to a tab that nobody sees.
document.addEventListener('visibilitychange', refreshMarks)
addEventListener('storage', ({ key }) => {
  if (key === KEY || key === null) refreshMarks()
})

function change(order: string, mark?: Mark): void {
  const others = Object.entries(read()).filter(([name]) => name !== order)
  storage.write(KEY, Object.fromEntries([...others, ...(mark ? [[order, mark] as const] : [])].slice(-MOST)))
  refreshMarks()
}

const nameOf = (type: string, id: string) => `${type}/${id}`

export const lastEvent = (type: string, id: string): PaymentEvent | undefined =>
  marks.value[nameOf(type, id)]?.event

/** The service has decided. That an order is paid stays known for the times when the service can't be asked. */
export function settlePayment(type: string, id: string, word: OrderWord): void {
  const order = nameOf(type, id)
  const mark = read()[order]
  if (word !== 'paid') {
    if (mark) change(order)
  } else if (mark?.event !== 'paid') change(order, { event: 'paid', attempt: mark?.attempt ?? '' })
}

/** One opening of the payment app. */
export interface Attempt {
  /** It hasn't ended, and no other one has begun, in any tab. */
  isLatest(): boolean
  isPaid(): void
  /**
   * Nothing was paid, or the user says so of a payment app that never answered. Ends only its own mark, and answers
   * whether the order has none any more: another attempt may have begun, or this one may have been paid after all.
   */
  isOver(): boolean
}

function attemptAt(order: string, attempt: string): Attempt {
  const isLatest = () => {
    const mark = read()[order]
    return mark?.attempt === attempt && mark.event === 'started'
  }
  return {
    isLatest,
    isPaid() {
      if (read()[order]?.event !== 'paid') change(order, { event: 'ok', attempt })
    },
    isOver() {
      if (isLatest()) change(order)
      else refreshMarks()
      return !read()[order]
    },
  }
}

/** The last one, as long as its mark stands. */
export function lastAttempt(type: string, id: string): Attempt | undefined {
  const order = nameOf(type, id)
  const mark = read()[order]
  return mark && attemptAt(order, mark.attempt)
}

/** Begins to pay an order. Answers nothing while it may be being paid already. */
export function beginPayment(type: string, id: string): Attempt | undefined {
  const order = nameOf(type, id)
  if (read()[order]) {
    refreshMarks()
    return undefined
  }
  const attempt = bytesToHex(randomBytes(8))
  change(order, { event: 'started', attempt })
  return attemptAt(order, attempt)
}
