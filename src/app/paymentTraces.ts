import { shallowRef } from 'vue'
import { isNumber, recordOf } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import type { PaymentEvent } from './paymentState'

/** What a payment leaves behind on this phone until the order's service has decided. */
interface Trace {
  event: Extract<PaymentEvent, 'started' | 'ok'>
  at: number
}

const isTrace = recordOf<Trace>({ at: isNumber })
const isTraces = (value: unknown): value is Record<string, Trace> =>
  typeof value === 'object' && value !== null && Object.values(value).every(isTrace)

/**
 * Stays when the user signs out, for he may come back before the service has decided. It holds order numbers and times
 * only.
 */
const KEY = 'PAYMENTS_IN_PROGRESS'

/** A payment app that was opened and never heard of again has reported what it took long before this is over. */
const SILENCE = 15 * 60_000

/** Not every service can be asked. By then all have decided. */
const LONGEST = 30 * 24 * 3600_000

const read = () => storage.read(KEY, isTraces) ?? {}
const traces = shallowRef(read())

/** The payments as other tabs have left them. */
export function refreshTraces(): void {
  traces.value = read()
}

export function lastEvent(type: string, id: string): PaymentEvent | undefined {
  const trace = traces.value[`${type}/${id}`]
  const isStale = trace?.event === 'started' && Date.now() - trace.at > SILENCE
  return isStale ? undefined : trace?.event
}

/** Nothing: the payment was given up, or the service has decided. */
export function leaveTrace(type: string, id: string, event?: Trace['event']): void {
  const now = Date.now()
  const order = `${type}/${id}`
  const others = Object.entries(read()).filter(([name, { at }]) => name !== order && now - at < LONGEST)
  storage.write(KEY, { ...Object.fromEntries(others), ...(event && { [order]: { event, at: now } }) })
  refreshTraces()
}
