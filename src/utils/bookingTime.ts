import { t } from '@/lang'

/**
 * Formats the hours of a booking and its duration. `second` is the number of hours or, in mode "halfHour", the hour at
 * which the booking ends.
 */
export function formatBookingTime(start: number, second: number, mode?: 'halfHour'): string {
  const end = mode === 'halfHour' ? second : start + second
  const gap = mode === 'halfHour' ? '  ' : '     '
  return `${clock(start)} - ${clock(end)}${gap}${durationLabel(start, end - start)}`
}

function clock(hour: number): string {
  const wholeHour = Math.floor(hour)
  return `${String(wholeHour).padStart(2, '0')}:${hour > wholeHour ? '30' : '00'}`
}

function durationLabel(start: number, duration: number): string {
  if (start === 9 && duration === 4) return t('utils.datetime.morning')
  if (start === 14 && duration === 4) return t('utils.datetime.afternoon')
  if (start === 9 && duration === 9) return t('utils.datetime.fullDay')
  if (duration === 1) return t('utils.datetime.hour')
  return t('utils.datetime.hours', { number: duration })
}
