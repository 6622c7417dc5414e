import { t } from '@/lang'
import { chinaTime, gatewayTime, textOf } from '@/utils/clock'
import { getTodayDate } from '@/utils/dates'

/** "now", "09:15" on a quarter of an hour, or empty: nothing chosen, which means now. */
export type VisitTime = string

export const isAppointed = (time: VisitTime) => time.includes(':')

const QUARTERS_OF_A_DAY = 96

/** Today the quarter of an hour that comes next, counted from midnight. Other days are still whole. */
function firstQuarter(date: string): number {
  const now = chinaTime()
  return now.isSame(date, 'day') ? Math.floor((now.hour() * 60 + now.minute()) / 15) + 1 : 0
}

const entry = (number: number) => {
  const text = String(number).padStart(2, '0')
  return { value: text, text }
}

/** Now or an appointed time, and for that the hours and the minutes that the day still has. */
export function timeColumns(date: string, [type = 0, hourRow = 0]: readonly number[]) {
  const first = firstQuarter(date)
  const types = [{ value: 'now', text: t('pages.access.accessAdd.presentTime') }]
  if (first >= QUARTERS_OF_A_DAY) return [types, [], []]
  types.push({ value: 'appointed', text: t('pages.access.accessAdd.appointedTime') })
  if (type === 0) return [types, [], []]

  const quarters = Array.from({ length: QUARTERS_OF_A_DAY - first }, (_, row) => first + row)
  const hours = [...new Set(quarters.map((quarter) => Math.floor(quarter / 4)))]
  const hour = hours[Math.min(hourRow, hours.length - 1)]
  const minutes = quarters.filter((quarter) => Math.floor(quarter / 4) === hour).map((row) => (row % 4) * 15)
  return [types, hours.map(entry), minutes.map(entry)]
}

export function timeFrom([type, hour, minute]: readonly string[]): VisitTime {
  return type === 'appointed' ? `${hour}:${minute}` : 'now'
}

/** Where the wheels stand for a time; for one that has passed, at the next. */
export function rowsOf(date: string, time: VisitTime): number[] {
  if (!isAppointed(time)) return [0, 0, 0]
  const [hour, minute] = time.split(':')
  const [, hours] = timeColumns(date, [1])
  const hourRow = Math.max(0, hours?.findIndex(({ value }) => value === hour) ?? 0)
  const [, , minutes] = timeColumns(date, [1, hourRow])
  return [1, hourRow, Math.max(0, minutes?.findIndex(({ value }) => value === minute) ?? 0)]
}

/** What is sent takes its time, and a visit doesn't begin in the past. */
const HEAD_START = 20_000

/** When the visit begins, "YYYY-MM-DD HH:mm:ss". In the last seconds of a day nothing can be sent any more. */
export function visitStart(date: string, time: VisitTime): string | undefined {
  const soon = textOf(gatewayTime() + HEAD_START)
  if (!soon.startsWith(getTodayDate())) return undefined
  return `${date} ${isAppointed(time) ? `${time}:00` : soon.slice(11)}`
}
