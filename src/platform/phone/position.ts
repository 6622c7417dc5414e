import { Geolocation } from '@capacitor/geolocation'
import type { Coordinates } from '../position'

const TIMEOUT = 15_000

const REFUSED = ['OS-PLUG-GLOC-0003', 'OS-PLUG-GLOC-0008']
const TOO_LATE = 'OS-PLUG-GLOC-0010'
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
    const { coords } = await Geolocation.getCurrentPosition({ timeout: TIMEOUT })
    return { latitude: coords.latitude, longitude: coords.longitude }
  } catch (failure) {
    throw new Error(`getLocation:fail ${wordsFor(codeOf(failure))}`)
  }
}

function wordsFor(code: string): string {
  if (REFUSED.includes(code)) return 'permission denied'
  return code === TOO_LATE ? 'timeout' : 'no location providers'
}
