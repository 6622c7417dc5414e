import { presetAnswer } from './devicePanel'

/** Degrees. */
export interface Coordinates {
  latitude: number
  longitude: number
}

const TIMEOUT = 15_000

/** By the browser's number. */
const FAILURES: Record<number, string> = {
  1: 'getLocation:fail permission denied',
  2: 'getLocation:fail no location providers',
  3: 'getLocation:fail timeout',
}

/** Whether the phone locates at all. A browser doesn't know; its own attempt tells. */
export async function isLocationServiceOn(): Promise<boolean> {
  return presetAnswer('location service') !== 'off'
}

/** Where the phone is, in WGS-84. Rejects with the platform's own words. */
export function getPosition(): Promise<Coordinates> {
  return new Promise((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude } }) => resolve({ latitude, longitude }),
      ({ code }) => reject(new Error(FAILURES[code])),
      { timeout: TIMEOUT },
    )
  })
}
