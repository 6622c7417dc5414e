import { presetAnswer } from './devicePanel'

/** In degrees. */
export interface Coordinates {
  latitude: number
  longitude: number
}

/** In milliseconds, with the time in which the browser asks for permission: users may overlook that question. */
const TIMEOUT = 15_000

/** By the error code of the browser. */
const FAILURES: Record<number, string> = {
  1: 'getLocation:fail permission denied',
  2: 'getLocation:fail no location providers',
}

/** Returns false if location is switched off on the phone. Browsers can't tell, so `getPosition` finds out. */
export async function isLocationServiceOn(): Promise<boolean> {
  return presetAnswer('location service') !== 'off'
}

/** Returns the phone's position in WGS-84. Rejects with the platform's message. */
export function getPosition(): Promise<Coordinates> {
  return new Promise((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude } }) => resolve({ latitude, longitude }),
      ({ code }) => reject(new Error(FAILURES[code])),
    )
    setTimeout(() => reject(new Error('getLocation:fail timeout')), TIMEOUT)
  })
}
