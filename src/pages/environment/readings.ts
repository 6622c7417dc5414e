import { t, type TextKey } from '@/lang'

/** Missing sensors send 0 or nothing. */
type Value = number | undefined

export const temperatureText = (value: Value) => (value ? `${value}°C` : '- °C')
export const co2Text = (value: Value) => `${value || '-'} PPM`
export const humidityText = (value: Value) => (value ? `${value}% RH` : '- RH')
export const shortHumidityText = (value: Value) => (value ? `${value}%` : '-')

/** Returns the entry of the first limit that the value doesn't exceed. */
const upTo = <Entry>(value: number, limits: readonly [limit: number, entry: Entry][]): Entry =>
  limits.find(([limit]) => value <= limit)![1]

const RATINGS: [limit: number, texts: [short: TextKey, long: TextKey]][] = [
  [35, ['pages.packageProfile.envInfo.pm25Quality01', 'pages.packageProfile.envInfo.pm25Quality01']],
  [75, ['pages.packageProfile.envInfo.pm25Quality02', 'pages.packageProfile.envInfo.pm25Quality02']],
  [115, ['pages.packageProfile.envInfo.pm25Quality03', 'pages.packageProfile.envInfo.pm25Quality07']],
  [150, ['pages.packageProfile.envInfo.pm25Quality04', 'pages.packageProfile.envInfo.pm25Quality08']],
  [250, ['pages.packageProfile.envInfo.pm25Quality05', 'pages.packageProfile.envInfo.pm25Quality09']],
  [Infinity, ['pages.packageProfile.envInfo.pm25Quality06', 'pages.packageProfile.envInfo.pm25Quality10']],
]

export function pm25Rating(value: Value, length: 'short' | 'long' = 'short'): string {
  if (!value) return '-'
  const [short, long] = upTo(value, RATINGS)
  return t(length === 'short' ? short : long)
}

/** The grade of the air. It sets the colours of the whole page. */
export type Pm25Mode = 'OPTIMAL' | 'GOOD' | 'MILD_POLLUTION' | 'HEAVY_POLLUTION'

export function pm25Mode(value: Value = 0): Pm25Mode {
  return upTo(value, [
    [35, 'OPTIMAL'],
    [115, 'GOOD'],
    [150, 'MILD_POLLUTION'],
    [Infinity, 'HEAVY_POLLUTION'],
  ])
}

const within = (percent: number, most: number) => Math.round(Math.max(0, Math.min(percent, most)))

/** The position of a marker on its bar, in percent. */
export const co2Position = (value: Value = 0) => within((100 * (value - 350)) / 1650, 80)
export const humidityPosition = (value: Value = 0) => within(value - 8, 90)
