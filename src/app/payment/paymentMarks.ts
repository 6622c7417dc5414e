import { bytesToHex, randomBytes } from '@noble/hashes/utils.js'
import { shallowRef } from 'vue'
import { isText, recordOf } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import type { PaymentEvent, ServiceState } from './paymentState'

/**
 * Stored on this phone for each order whose payment has started, and shared by all tabs. It prevents a second payment.
 * It never expires: only the order's service or the user can end it.
 */
interface Mark {
  event: PaymentEvent
  /** Distinguishes several attempts to pay the same order. */
  attempt: string
}

const isMark = recordOf<Mark>({ event: (event): event is Mark['event'] => isText(event) })
const isMarks = (value: unknown): value is Record<string, Mark> =>
  typeof value === 'object' && value !== null && Object.values(value).every(isMark)

/** Holds order numbers only. Kept on sign-out: the user may return before the service has decided. */
const KEY = 'PAYMENTS_IN_PROGRESS'

/** If there are more marks, the oldest are deleted. */
const MOST = 100

const read = () => storage.read(KEY, isMarks) ?? {}
const marks = shallowRef(read())

/** Reads the marks again, because other tabs may have changed them. */
export function refreshMarks(): void {
  marks.value = read()
}

// Browsers delay events in hidden tabs.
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

/**
 * The service has decided. For a paid order the mark stays, so that it is known to be paid while the service is down.
 */
export function settlePayment(type: string, id: string, state: ServiceState): void {
  const order = nameOf(type, id)
  const mark = read()[order]
  if (state !== 'paid') {
    if (mark) change(order)
  } else if (mark?.event !== 'paid') change(order, { event: 'paid', attempt: mark?.attempt ?? '' })
}

/** One attempt to pay an order. */
export interface Attempt {
  /** Returns true if the attempt hasn't ended, and no other one has started in any tab. */
  isLatest(): boolean
  markPaid(): void
  /**
   * Nothing was paid, or the user says so. Removes the mark of this attempt. Returns false if the order still has a
   * mark: another attempt may have started, or this one may have succeeded.
   */
  end(): boolean
}

function attemptAt(order: string, attempt: string): Attempt {
  const isLatest = () => {
    const mark = read()[order]
    return mark?.attempt === attempt && mark.event === 'started'
  }
  return {
    isLatest,
    markPaid() {
      if (read()[order]?.event !== 'paid') change(order, { event: 'ok', attempt })
    },
    end() {
      if (isLatest()) change(order)
      else refreshMarks()
      return !read()[order]
    },
  }
}

/** Returns the last attempt while its mark exists. */
export function lastAttempt(type: string, id: string): Attempt | undefined {
  const order = nameOf(type, id)
  const mark = read()[order]
  return mark && attemptAt(order, mark.attempt)
}

/** Starts an attempt. Returns undefined if the order may already be being paid. */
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
