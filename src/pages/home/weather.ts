import type { Weather } from '@/apis/buildingEnvironment'
import { getLang, t, type TextKey } from '@/lang'
import type { DayPeriod } from './dayPeriod'

/** Codes that share their name and picture with another code. */
const SAME_AS: Partial<Record<string, string>> = { 21: '08', 22: '09', 23: '10', 32: '07', 33: '14' }

/** These have a different picture at night. */
const WITH_SKY = ['00', '01', '03', '13']

export interface Sky {
  /** Missing if there is no picture for the code. */
  icon?: string
  text?: TextKey
}

/** Returns the name and the picture of the weather. The service's code is the file name of a picture. */
export function skyOf(weatherPic: string, period: DayPeriod): Sky {
  const file = weatherPic.split('/').at(-1)!.split('.')[0]!
  const code = SAME_AS[file] ?? file
  const name = `w${code}` as keyof typeof names
  const names = getLang('pages.packageProfile.weather')
  if (!(name in names)) return {}
  const light = WITH_SKY.includes(code) ? (period === 'night' ? 'n' : 'd') : ''
  return { icon: name + light, text: `pages.packageProfile.weather.${name}` }
}

const BANDS: [limit: number, text: TextKey][] = [
  [35, 'pages.packageProfile.envInfo.pm25Quality01'],
  [75, 'pages.packageProfile.envInfo.pm25Quality02'],
  [115, 'pages.packageProfile.envInfo.pm25Quality03'],
  [150, 'pages.packageProfile.envInfo.pm25Quality04'],
  [250, 'pages.packageProfile.envInfo.pm25Quality05'],
  [Infinity, 'pages.packageProfile.envInfo.pm25Quality06'],
]

/** Returns a word for the air quality, or "-" if it wasn't measured. */
export function airQuality(pm25: Weather['pm25']): string {
  const value = Number(pm25 || 0)
  if (value === 0) return '-'
  const band = BANDS.find(([limit]) => value <= limit)
  return band ? t(band[1]) : ''
}
