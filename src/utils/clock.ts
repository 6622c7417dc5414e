import dayjs from 'dayjs'
import { shallowRef } from 'vue'
import type { HttpReply } from '@/platform/http'
import { isNumber } from '@/platform/shapes'
import { storage } from '@/platform/storage'

/*
 * The buildings and their services keep China's time. Phones may be in any zone, and show any time: what is compared with
 * the services' times comes from here.
 */

/**
 * Measures time: what it returns tells the milliseconds since. The phone's clock may be set back meanwhile, and its timer
 * may rest while the phone sleeps.
 */
export function stopwatch(): () => number {
  const [clock, timer] = [Date.now(), performance.now()]
  return () => Math.max(Date.now() - clock, performance.now() - timer)
}

/** When the gateway sent its latest answer. */
let latest = 0

/** By how many milliseconds the phone's clock is wrong, for the questions that the next start asks first. */
const KEY = 'CLOCK_AHEAD'
const MINUTE = 60_000
const keptAhead = () => storage.read(KEY, isNumber) ?? 0

const aheadAtStart = keptAhead()
let now = () => Date.now() + aheadAtStart

/** Milliseconds since 1970 by the gateway's clock. */
export const gatewayTime = () => now()

/** Where the platform lets the app read it, every answer tells the time. One out of a cache tells that of long ago. */
export function followClock({ header }: HttpReply): void {
  const time = Date.parse(header.date ?? '')
  if (!(time > latest)) return
  latest = time
  const passed = stopwatch()
  now = () => time + passed()
  const ahead = time - Date.now()
  if (Math.abs(ahead - keptAhead()) > MINUTE) storage.write(KEY, ahead)
}

const CHINA = 8 * 3600_000

/** A moment as the services write it, "YYYY-MM-DD HH:mm:ss". */
export const textOf = (moment: number) =>
  new Date(moment + CHINA).toISOString().slice(0, 19).replace('T', ' ')

/**
 * When a text of the services is, in milliseconds since 1970. It may lack the time of day, or name its zone; one that is
 * missing is at no time, NaN.
 */
export function momentOf(text?: string | null): number {
  const [day, time = '00:00'] = (text ?? '').split(/[ T]/)
  const hasZone = /Z$|[+-]\d\d:?\d\d$/.test(time)
  // Not every browser reads a zone without its colon.
  const written = hasZone ? time.replace(/(\d\d)(\d\d)$/, '$1:$2') : `${time}+08:00`
  return Date.parse(`${day}T${written}`)
}

const dayNow = () => textOf(gatewayTime()).slice(0, 10)
const day = shallowRef(dayNow())

/** To be called every now and then: a page that is open over midnight shows the new days. */
export function renewDay(): void {
  day.value = dayNow()
}

/**
 * What the clock in the lobby shows, for days and hours. The hour that the phone's own zone leaves out in spring reads as
 * the next one: moments are compared by `momentOf`. What views compute from it is computed anew when the day changes.
 */
export function chinaTime(): dayjs.Dayjs {
  void day.value
  return dayjs(textOf(gatewayTime()))
}

/** As reports write a moment. */
export const isoTime = (moment = gatewayTime()) => new Date(moment).toISOString()
