import dayjs from 'dayjs'
import 'dayjs/locale/zh'
import { getCurrentLang, t, type Lang } from '@/lang'
import { chinaTimeText } from './clock'
import { UNKNOWN } from './unknown'

/** Texts are times in China: "YYYY-MM-DD" or "YYYY-MM-DD HH:mm:ss". */
export type DateLike = string | number | Date | dayjs.Dayjs

/**
 * The current date and time in China. Don't compare moments with it, but with `momentOf`: if the phone's time zone skips an
 * hour in spring, that hour is wrong here. Not in `clock`, which the app needs to start: dayjs would make the start slower.
 */
export const chinaTime = () => dayjs(chinaTimeText())

/** Formats a date in the current language. Returns "-" if there is no date. */
export function dateAs(pattern: string, date?: DateLike): string {
  return date === undefined || date === '' ? UNKNOWN : dayjs(date).locale(getCurrentLang()).format(pattern)
}

/** "2027/02/01-2027/02/28" */
export function datePeriod(...days: (DateLike | undefined)[]): string {
  const known = days.filter((day) => day !== undefined && day !== '')
  return known.map((day) => dateAs('YYYY/MM/DD', day)).join('-') || UNKNOWN
}

export function dateWithLang(patterns: Record<Lang, string>, date?: DateLike): string {
  return dateAs(patterns[getCurrentLang()], date)
}

export function dateFormatYearMonth(date?: DateLike): string {
  return dateWithLang({ zh: 'YYYY年M月', en: 'MMM, YYYY' }, date)
}

export function dateFormatDateWithoutYear(date?: DateLike): string {
  return dateWithLang({ zh: 'M月D日', en: 'MMM D' }, date)
}

export function dateFormatDate(date?: DateLike): string {
  return dateWithLang({ zh: 'YYYY年M月D日', en: 'MMM D, YYYY' }, date)
}

export function dateFormatWithoutYear(date?: DateLike): string {
  return dateWithLang({ zh: 'M月D日 HH:mm', en: 'MMM D, HH:mm' }, date)
}

export function dateFormatWithYear(date?: DateLike): string {
  return dateWithLang({ zh: 'YYYY年M月D日 HH:mm', en: 'MMM D, YYYY HH:mm' }, date)
}

export function dateFormatDateInterval(start?: DateLike, end?: DateLike): string {
  return dateFormatDate(start) + intervalWord() + dateFormatDate(end)
}

/** Leaves out the year of the end if it is the same as that of the start. */
export function dateFormatDateIntervalWithinYear(start?: DateLike, end?: DateLike): string {
  const isWithinYear = dateAs('YYYY', start) === dateAs('YYYY', end)
  return (
    dateFormatDate(start) + intervalWord() + (isWithinYear ? dateFormatDateWithoutYear : dateFormatDate)(end)
  )
}

function intervalWord(): string {
  return getCurrentLang() === 'zh' ? ' 至 ' : ' to '
}

/** The date, followed by "today", "tomorrow" or the weekday. */
export function formatDate(date?: DateLike): string {
  if (date === undefined || date === '') return UNKNOWN
  return dateWithLang({ zh: 'M月D日 ', en: 'MMM D, ' }, date) + dayName(dayjs(date))
}

function dayName(date: dayjs.Dayjs): string {
  if (date.isSame(chinaTime(), 'day')) return t('utils.datetime.today')
  if (date.isSame(chinaTime().add(1, 'day'), 'day')) return t('utils.datetime.tomorrow')
  return dateAs('ddd', date)
}

export interface Workday<Value extends DateLike> {
  value: Value
  shortText: string
  text: string
}

export function formatWorkdays<Value extends DateLike>(dates: Value[]): Workday<Value>[] {
  return dates.map((value) => ({
    value,
    shortText: dateFormatDateWithoutYear(value),
    text: formatDate(value),
  }))
}

/** Turns the 24-hour clock of "YYYY-MM-DD HH:mm:ss" into the 12-hour one. */
export function formatDateTimeAMPM(text: string): string {
  if (!text) return UNKNOWN
  return text.replace(/(\d+):(\d+):\d+$/, (_, hours: string, minutes: string) => {
    const hour = Number(hours)
    return `${hour > 12 ? hour - 12 : hour}:${minutes} ${hour < 12 ? 'AM' : 'PM'}`
  })
}

/** The time of day has no leading zeros: "2027-03-07 9:5:7". */
export function getTodayDate(withTime = false): string {
  return chinaTime().format(withTime ? 'YYYY-MM-DD H:m:s' : 'YYYY-MM-DD')
}

/** Today, or the earliest birthday that can be picked. */
export function getDate(kind?: 'birthdayStartDate'): string {
  return kind ? `${chinaTime().year() - 70}-01-01` : getTodayDate()
}
