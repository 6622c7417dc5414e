import { DAY_NODES, END_HALF_HOUR_NODES, START_HALF_HOUR_NODES } from '@/environment/formats'
import { t } from '@/lang'
import type { Grid } from './spaceTypes'

/** Hours of a day: 9.5 is half past nine. */
export interface TimeRange {
  start: number
  end: number
}

const OPENING = 9
const CLOSING = 18

/** What is let at a price of its own. */
export const SHORTCUTS = {
  morning: { start: OPENING, end: 13 },
  afternoon: { start: 14, end: CLOSING },
  fullDay: { start: OPENING, end: CLOSING },
} as const satisfies Record<string, TimeRange>
export type Shortcut = keyof typeof SHORTCUTS

export function shortcutOf({ start, end }: TimeRange): Shortcut | undefined {
  const names = Object.keys(SHORTCUTS) as Shortcut[]
  return names.find((name) => SHORTCUTS[name].start === start && SHORTCUTS[name].end === end)
}

/** `taken` has the half hours at which a space can't be booked. */
export function isFree({ start, end }: TimeRange, taken: readonly number[]): boolean {
  return end <= CLOSING && !taken.some((time) => time >= start && time < end)
}

const slots = (starts: readonly number[], length: number): TimeRange[] =>
  starts.map((start) => ({ start, end: start + length }))

/** The parts of a time line. */
export const CELLS: Record<Grid, readonly TimeRange[]> = {
  hour: slots(DAY_NODES, 1),
  halfHour: slots([...START_HALF_HOUR_NODES, 17.5], 0.5),
  halfDay: [SHORTCUTS.morning, SHORTCUTS.afternoon],
}

/** The ranges that a form offers by itself. */
const FIRST_CHOICES: Record<Grid, readonly TimeRange[]> = {
  hour: CELLS.hour,
  halfHour: slots(START_HALF_HOUR_NODES, 1),
  halfDay: CELLS.halfDay,
}

export function firstFree(grid: Grid, taken: readonly number[]): TimeRange | undefined {
  return FIRST_CHOICES[grid].find((range) => isFree(range, taken))
}

/** 9.5 is "9:30". */
export function clockText(time: number): string {
  return `${Math.floor(time)}:${time % 1 ? '30' : '00'}`
}

/** A row of a wheel, and whether it may be chosen. */
export interface TimeOption {
  value: number
  text: string
  isFree: boolean
}

/** Two wheels choose a range: one its start, the other its length, or its end. */
export interface Wheels {
  starts(taken: readonly number[]): TimeOption[]
  ends(start: number, taken: readonly number[]): TimeOption[]
  /** What the range becomes when the wheel of starts is turned to a time. */
  startAt(range: TimeRange, start: number, taken: readonly number[]): TimeRange
  endAt(range: TimeRange, end: number, taken: readonly number[]): TimeRange
}

const option = (value: number, range: TimeRange, taken: readonly number[], text = clockText(value)) => ({
  value,
  text,
  isFree: isFree(range, taken),
})

/** The next free start, or the last one when there is none later. */
function freeStart(options: readonly TimeOption[], wanted: number): number {
  const free = options.filter((start) => start.isFree).map(({ value }) => value)
  return free.find((value) => value >= wanted) ?? free.at(-1) ?? wanted
}

const LENGTHS = DAY_NODES.map((_, index) => index + 1)

const lengthText = (hours: number) =>
  hours === 1 ? t('utils.space.oneHour') : t('utils.space.hours', { number: hours })

/** Whole hours. Nothing but a free range can be chosen. */
const HOURS: Wheels = {
  starts: (taken) => CELLS.hour.map((hour) => option(hour.start, hour, taken)),
  ends: (start, taken) =>
    LENGTHS.map((hours) => option(start + hours, { start, end: start + hours }, taken, lengthText(hours))),
  startAt({ start, end }, wanted, taken) {
    const next = freeStart(HOURS.starts(taken), wanted)
    return HOURS.endAt({ start: next, end }, next + end - start, taken)
  },
  endAt({ start }, wanted, taken) {
    const longest = HOURS.ends(start, taken).findLast(({ value, isFree }) => isFree && value <= wanted)
    return { start, end: longest?.value ?? start + 1 }
  },
}

/** Half hours, at least two of them. A range that runs into a taken time is refused when it is confirmed. */
const HALF_HOURS: Wheels = {
  starts: (taken) => START_HALF_HOUR_NODES.map((start) => option(start, { start, end: start + 0.5 }, taken)),
  ends: (_, taken) => END_HALF_HOUR_NODES.map((end) => option(end, { start: end - 0.5, end }, taken)),
  startAt(_, wanted, taken) {
    const start = freeStart(HALF_HOURS.starts(taken), wanted)
    return { start, end: start + 1 }
  },
  // An earlier end begins anew with one hour.
  endAt: ({ start, end }, wanted) => ({ start, end: Math.max(wanted > end ? wanted : 0, start + 1) }),
}

/** Half days are chosen by their shortcuts alone. */
export const WHEELS: Record<Grid, Wheels | undefined> = {
  hour: HOURS,
  halfHour: HALF_HOURS,
  halfDay: undefined,
}
