/*
 * What the services put on each record: its id, and times in China's time zone.
 */

let lastId = 880_000_000_000_000_100n

/** Ids are strings, because they are longer than a JavaScript number can hold. */
export function newId(): string {
  lastId += 1n
  return String(lastId)
}

/** The time as the services write it: "YYYY-MM-DD HH:mm:ss". */
export function now(): string {
  return daysAgo(0)
}

/** In the same form. A negative number is a day to come. */
export function daysAgo(days: number): string {
  return new Date(Date.now() - days * 86_400_000).toLocaleString('sv-SE')
}
