import type { LinkedList } from '@/components/linked-picker/linkedLists'
import { t } from '@/lang'
import { gatewayTime, textOf } from '@/utils/clock'
import { chinaTime, getTodayDate } from '@/utils/dates'

/** "now", "09:15" on a quarter of an hour, or empty: nothing chosen, which means now. */
export type VisitTime = string

export const isAppointed = (time: VisitTime) => time.includes(':')

const QUARTERS_OF_A_DAY = 96

/** Today the quarter of an hour that comes next, counted from midnight. Other days are still whole. */
function firstQuarter(date: string): number {
  const now = chinaTime()
  return now.isSame(date, 'day') ? Math.floor((now.hour() * 60 + now.minute()) / 15) + 1 : 0
}

const written = (number: unknown) => String(number).padStart(2, '0')
const entry = (value: number) => ({ value, text: written(value) })

/** Now or an appointed time, and for that the hours and the minutes that the day still has. */
export function timeLists(date: string): LinkedList<string | number>[] {
  const first = firstQuarter(date)
  const quarters = Array.from({ length: QUARTERS_OF_A_DAY - first }, (_, row) => first + row)
  const hourOf = (quarter: number) => Math.floor(quarter / 4)
  const now = { value: 'now', text: t('pages.access.accessAdd.presentTime') }
  const appointed = { value: 'appointed', text: t('pages.access.accessAdd.appointedTime') }
  return [
    { at: () => (quarters.length > 0 ? [now, appointed] : [now]) },
    { at: ([type]) => (type === 'appointed' ? [...new Set(quarters.map(hourOf))].map(entry) : []) },
    {
      at: ([, hour]) =>
        quarters.filter((quarter) => hourOf(quarter) === hour).map((quarter) => entry((quarter % 4) * 15)),
      // Another hour is meant from its beginning.
      beginsAnew: true,
    },
  ]
}

export function timeFrom([type, hour, minute]: readonly (string | number)[]): VisitTime {
  return type === 'appointed' ? `${written(hour)}:${written(minute)}` : 'now'
}

export const valuesOf = (time: VisitTime) =>
  isAppointed(time) ? ['appointed', ...time.split(':').map(Number)] : []

/** What is sent takes its time, and a visit doesn't begin in the past. */
const HEAD_START = 20_000

/** When the visit begins, "YYYY-MM-DD HH:mm:ss". In the last seconds of a day nothing can be sent any more. */
export function visitStart(date: string, time: VisitTime): string | undefined {
  const soon = textOf(gatewayTime() + HEAD_START)
  if (!soon.startsWith(getTodayDate())) return undefined
  return `${date} ${isAppointed(time) ? `${time}:00` : soon.slice(11)}`
}
