import { DAY_NODES, END_HALF_HOUR_NODES, START_HALF_HOUR_NODES } from '@/environment/formats'
import { t } from '@/lang'
import type { Grid } from './spaceTypes'

/** In hours of the day: 9.5 is 9:30. */
export interface TimeRange {
  start: number
  end: number
}

const OPENING = 9
const CLOSING = 18

/** Ranges with their own price. */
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

/** `taken` contains the half hours that can't be booked. */
export function isFree({ start, end }: TimeRange, taken: readonly number[]): boolean {
  return end <= CLOSING && !taken.some((time) => time >= start && time < end)
}

const slots = (starts: readonly number[], length: number): TimeRange[] =>
  starts.map((start) => ({ start, end: start + length }))

/** The cells of a time line. */
export const CELLS: Record<Grid, readonly TimeRange[]> = {
  hour: slots(DAY_NODES, 1),
  halfHour: slots([...START_HALF_HOUR_NODES, 17.5], 0.5),
  halfDay: [SHORTCUTS.morning, SHORTCUTS.afternoon],
}

/** The ranges from which a form selects the first free one. */
const FIRST_CHOICES: Record<Grid, readonly TimeRange[]> = {
  hour: CELLS.hour,
  halfHour: slots(START_HALF_HOUR_NODES, 1),
  halfDay: CELLS.halfDay,
}

export function firstFree(grid: Grid, taken: readonly number[]): TimeRange | undefined {
  return FIRST_CHOICES[grid].find((range) => isFree(range, taken))
}

/** Returns "9:30" for 9.5. */
export function clockText(time: number): string {
  return `${Math.floor(time)}:${time % 1 ? '30' : '00'}`
}

/** A row of a wheel, and whether it can be chosen. */
export interface TimeOption {
  value: number
  text: string
  isFree: boolean
}

/** The two wheels for a range: one for its start, the other for its length or its end. */
export interface Wheels {
  starts(taken: readonly number[]): TimeOption[]
  ends(start: number, taken: readonly number[]): TimeOption[]
  /** Returns the new range after the wheel of starts was turned. */
  startAt(range: TimeRange, start: number, taken: readonly number[]): TimeRange
  endAt(range: TimeRange, end: number, taken: readonly number[]): TimeRange
}

const option = (value: number, range: TimeRange, taken: readonly number[], text = clockText(value)) => ({
  value,
  text,
  isFree: isFree(range, taken),
})

/** Returns the next free start, or the last one if there is none later. */
function freeStart(options: readonly TimeOption[], wanted: number): number {
  const free = options.filter((start) => start.isFree).map(({ value }) => value)
  return free.find((value) => value >= wanted) ?? free.at(-1) ?? wanted
}

const LENGTHS = DAY_NODES.map((_, index) => index + 1)

const lengthText = (hours: number) =>
  hours === 1 ? t('utils.space.oneHour') : t('utils.space.hours', { number: hours })

/** Whole hours. Only a free range can be chosen. */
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

/** Half hours, at least two. A range that overlaps with a taken time is refused when it is confirmed. */
const HALF_HOURS: Wheels = {
  starts: (taken) => START_HALF_HOUR_NODES.map((start) => option(start, { start, end: start + 0.5 }, taken)),
  ends: (_, taken) => END_HALF_HOUR_NODES.map((end) => option(end, { start: end - 0.5, end }, taken)),
  startAt(_, wanted, taken) {
    const start = freeStart(HALF_HOURS.starts(taken), wanted)
    return { start, end: start + 1 }
  },
  // An end earlier than the current one makes the range one hour long.
  endAt: ({ start, end }, wanted) => ({ start, end: Math.max(wanted > end ? wanted : 0, start + 1) }),
}

/** Half days have no wheels, only their shortcuts. */
export const WHEELS: Record<Grid, Wheels | undefined> = {
  hour: HOURS,
  halfHour: HALF_HOURS,
  halfDay: undefined,
}
