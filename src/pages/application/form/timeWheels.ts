import dayjs from 'dayjs'
import { dateLists, valuesOf, type DateSpan } from '@/components/date-picker/dateLists'
import { wheelsFor } from '@/components/linked-picker/linkedLists'
import { getCurrentLang, getLang } from '@/lang'
import { chinaTime } from '@/utils/dates'

/** What the user chooses with a group of wheels: a day and a time ("moment"), or only one of them. */
export type WheelKind = 'moment' | 'day' | 'clock'

/** What the user chooses with each wheel of a group. */
export function unitsOf(kind: WheelKind) {
  const day = ['year', 'month', 'day'] as const
  const clock = ['hour', 'minute'] as const
  return [...(kind === 'clock' ? [] : day), ...(kind === 'day' ? [] : clock)]
}

export interface TimeWheels {
  /** The days that can be chosen, "YYYY-MM-DD". */
  first: string
  last: string
  minuteStep: number
}

const MOMENT = 'YYYY-MM-DD HH:mm'

export interface WheelEntry {
  value: number
  text: string
}

/** Returns the entries of each wheel in a group. They depend on the rows that the wheels show now. */
export function columnsAt(
  kind: WheelKind,
  { first, last, minuteStep }: TimeWheels,
  rows: readonly number[],
): WheelEntry[][] {
  const { year, month, day, hour, minute } = getLang('pages.packageApply.applyLaunch')
  const days = () => {
    const [years = [], months = [], daysOfMonth = []] = daysAt({ first, last }, rows)
    // With six wheels, there is no room for a word after the year.
    return [
      labelled(years, kind === 'day' ? '' : year),
      labelled(months, month, ({ value }) => String(value + 1)),
      labelled(daysOfMonth, day),
    ]
  }
  const clock = () => [
    labelled(steps(24, 1), hour),
    labelled(steps(60, minuteStep), minute, ({ value }) => String(value).padStart(2, '0')),
  ]
  return [...(kind === 'clock' ? [] : days()), ...(kind === 'day' ? [] : clock())]
}

function daysAt(span: DateSpan, rows: readonly number[]) {
  const before: number[] = []
  return dateLists(span).map(({ at }, wheel) => {
    const entries = at(before)
    before.push(entries[Math.min(rows[wheel] ?? 0, entries.length - 1)]!.value)
    return entries
  })
}

const steps = (end: number, step: number) =>
  Array.from({ length: Math.ceil(end / step) }, (_, row) => ({ value: row * step }))

function labelled(
  entries: readonly { value: number }[],
  unit: string,
  write = ({ value }: { value: number }) => String(value),
): WheelEntry[] {
  const shownUnit = getCurrentLang() === 'zh' ? unit : ''
  return entries.map((entry) => ({ value: entry.value, text: write(entry) + shownUnit }))
}

/** Returns the rows that the wheels show for a time, or for now. Minutes are rounded down to the step. */
export function rowsOf(kind: WheelKind, { first, last, minuteStep }: TimeWheels, time = ''): number[] {
  const moment = time ? dayjs(time) : chinaTime()
  const span = { first, last }
  const days = wheelsFor(dateLists(span), valuesOf(moment.format('YYYY-MM-DD'), span)).map(({ row }) => row)
  const clock = [moment.hour(), Math.floor(moment.minute() / minuteStep)]
  return [...(kind === 'clock' ? [] : days), ...(kind === 'day' ? [] : clock)]
}

/**
 * Returns the rows after a wheel was turned. Another year starts with its first month, another month with its first
 * day.
 */
export function turnWheel(kind: WheelKind, rows: readonly number[], wheel: number, row: number): number[] {
  const resets = kind === 'clock' ? 0 : ([2, 1][wheel] ?? 0)
  return rows.map((old, index) =>
    index === wheel ? row : index > wheel && index <= wheel + resets ? 0 : old,
  )
}

/** Returns the time that the wheels show. Without wheels for the day, it is today. */
export function timeAt(kind: WheelKind, wheels: TimeWheels, rows: readonly number[]): string {
  const values = columnsAt(kind, wheels, rows).map(
    (column, index) => column[Math.min(rows[index] ?? 0, column.length - 1)]!.value,
  )
  const today = chinaTime()
  const [year = 0, month = 0, day = 0] =
    kind === 'clock' ? [today.year(), today.month(), today.date()] : values.splice(0, 3)
  const [hour = 0, minute = 0] = values
  return dayjs(new Date(year, month, day, hour, minute)).format(kind === 'day' ? 'YYYY-MM-DD' : MOMENT)
}
