import { shallowRef } from 'vue'
import type { HttpReply } from '@/platform/http'
import { isNumber } from '@/platform/shapes'
import { storage } from '@/platform/storage'

/*
 * The services send all times in China's time zone. A phone may be in another zone, and its clock may be wrong. So take
 * "now" and "today" from this module, which knows the time from the gateway's responses.
 */

/**
 * Starts to measure time, and returns a function that gives the milliseconds since then. One clock isn't enough:
 * `Date.now()` changes when the phone's clock is set, and `performance.now()` may stop while the phone sleeps.
 */
export function stopwatch(): () => number {
  const [clock, timer] = [Date.now(), performance.now()]
  return () => Math.max(Date.now() - clock, performance.now() - timer)
}

/** The time in the gateway's latest response. */
let latest = 0

/** The gateway's time minus the phone's, in milliseconds. Stored, because a start needs it before the first response. */
const KEY = 'CLOCK_AHEAD'
const MINUTE = 60_000
const storedDelay = () => storage.read(KEY, isNumber) ?? 0

const delayAtStart = storedDelay()
let now = () => Date.now() + delayAtStart

/** Milliseconds since 1970 by the gateway's clock. */
export const gatewayTime = () => now()

/**
 * Takes the time from a response of the gateway. Some responses lack it, since not every platform lets the app read the
 * header. A response from a cache has an old time, which is ignored.
 */
export function followClock({ header }: HttpReply): void {
  const time = Date.parse(header.date ?? '')
  if (!(time > latest)) return
  latest = time
  const passed = stopwatch()
  now = () => time + passed()
  const delay = time - Date.now()
  if (Math.abs(delay - storedDelay()) > MINUTE) storage.write(KEY, delay)
}

const CHINA = 8 * 3600_000

/** Formats a moment as the services do: "YYYY-MM-DD HH:mm:ss" in China's time. */
export const textOf = (moment: number) =>
  new Date(moment + CHINA).toISOString().slice(0, 19).replace('T', ' ')

/**
 * Reads a time of the services, and returns milliseconds since 1970. The text may lack the time of day, and may name a
 * time zone. Returns NaN if there is no text.
 */
export function momentOf(text?: string | null): number {
  const [day, time = '00:00'] = (text ?? '').split(/[ T]/)
  const hasZone = /Z$|[+-]\d\d:?\d\d$/.test(time)
  // Turns "+0800" into "+08:00", since not every browser can read the first one.
  const written = hasZone ? time.replace(/(\d\d)(\d\d)$/, '$1:$2') : `${time}+08:00`
  return Date.parse(`${day}T${written}`)
}

const dayNow = () => textOf(gatewayTime()).slice(0, 10)
const day = shallowRef(dayNow())

/** Call this regularly, so that an open page shows the new date after midnight. */
export function renewDay(): void {
  day.value = dayNow()
}

/** The current time in China: "YYYY-MM-DD HH:mm:ss". Computed values that use it are updated when the day changes. */
export function chinaTimeText(): string {
  void day.value
  return textOf(gatewayTime())
}

/** Formats a moment for reports. */
export const isoTime = (moment = gatewayTime()) => new Date(moment).toISOString()
