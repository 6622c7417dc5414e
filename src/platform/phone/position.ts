import { Geolocation } from '@capacitor/geolocation'
import type { Coordinates } from '../position'

const TIMEOUT = 15_000
/** In milliseconds. iPhones have no time limit of their own, and may have to ask the user first. */
const LONGEST_WAIT = 60_000

const REFUSED = ['OS-PLUG-GLOC-0003', 'OS-PLUG-GLOC-0008']
const TIMED_OUT = 'OS-PLUG-GLOC-0010'
const SWITCHED_OFF = 'OS-PLUG-GLOC-0007'

const codeOf = (failure: unknown) => (failure as { code?: string }).code ?? ''

export async function isLocationServiceOn(): Promise<boolean> {
  return Geolocation.checkPermissions().then(
    () => true,
    (failure) => codeOf(failure) !== SWITCHED_OFF,
  )
}

export async function getPosition(): Promise<Coordinates> {
  try {
    const { coords } = await Promise.race([Geolocation.getCurrentPosition({ timeout: TIMEOUT }), tooLate()])
    return { latitude: coords.latitude, longitude: coords.longitude }
  } catch (failure) {
    // After a failure, the iPhone's plugin would never return a position again. Clearing the last watch restarts it.
    void Geolocation.clearWatch({ id: 'none' }).catch(() => undefined)
    throw new Error(`getLocation:fail ${messageFor(codeOf(failure))}`)
  }
}

const tooLate = () =>
  new Promise<never>((_, reject) => {
    setTimeout(() => reject(Object.assign(new Error(), { code: TIMED_OUT })), LONGEST_WAIT)
  })

function messageFor(code: string): string {
  if (REFUSED.includes(code)) return 'permission denied'
  return code === TIMED_OUT ? 'timeout' : 'no location providers'
}
