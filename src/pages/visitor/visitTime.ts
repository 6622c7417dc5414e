import type { LinkedList } from '@/components/linked-picker/linkedLists'
import { t } from '@/lang'
import { gatewayTime, textOf } from '@/utils/clock'
import { chinaTime } from '@/utils/dates'

/** "now", a quarter of an hour such as "09:15", or empty if nothing was chosen, which also means now. */
export type VisitTime = string

export const isAppointed = (time: VisitTime) => time.includes(':')

const QUARTERS_OF_A_DAY = 96

/** Returns the first quarter of an hour that can still be chosen, counted from midnight. */
function firstQuarter(date: string): number {
  const now = chinaTime()
  return now.isSame(date, 'day') ? Math.floor((now.hour() * 60 + now.minute()) / 15) + 1 : 0
}

const written = (number: unknown) => String(number).padStart(2, '0')
const entry = (value: number) => ({ value, text: written(value) })

/**
 * Returns the lists of the wheels: now or an appointed time, and for that the hours and minutes that are left on the
 * day.
 */
export function timeLists(date: string): LinkedList<string | number>[] {
  const first = firstQuarter(date)
  const quarters = Array.from({ length: QUARTERS_OF_A_DAY - first }, (_, row) => first + row)
  const hourOf = (quarter: number) => Math.floor(quarter / 4)
  const now = { value: 'now', text: t('pages.access.accessAdd.presentTime') }
  const appointed = { value: 'appointed', text: t('pages.access.accessAdd.appointedTime') }
  return [
    { name: 'pages.access.accessAdd.time', at: () => (quarters.length > 0 ? [now, appointed] : [now]) },
    {
      name: 'components.names.hour',
      at: ([type]) => (type === 'appointed' ? [...new Set(quarters.map(hourOf))].map(entry) : []),
    },
    {
      name: 'components.names.minute',
      at: ([, hour]) =>
        quarters.filter((quarter) => hourOf(quarter) === hour).map((quarter) => entry((quarter % 4) * 15)),
      // Another hour starts with its first minutes.
      resets: true,
    },
  ]
}

export function timeFrom([type, hour, minute]: readonly (string | number)[]): VisitTime {
  return type === 'appointed' ? `${written(hour)}:${written(minute)}` : 'now'
}

export const valuesOf = (time: VisitTime) =>
  isAppointed(time) ? ['appointed', ...time.split(':').map(Number)] : []

/** In milliseconds. The request takes time to arrive, and a visit can't start in the past. */
const HEAD_START = 20_000

/**
 * Returns when the visit starts, "YYYY-MM-DD HH:mm:ss". In the last seconds of a day it is too late for a visit today, and
 * the function returns undefined.
 */
export function visitStart(date: string, time: VisitTime): string | undefined {
  const soon = textOf(gatewayTime() + HEAD_START)
  if (date < soon.slice(0, 10)) return undefined
  return `${date} ${isAppointed(time) ? `${time}:00` : soon.slice(11)}`
}
