import { getLang, t } from '@/lang'
import { hideLoading, type ModalOptions } from '@/platform/messages'
import { requestPermission } from '@/platform/permissions'
import { getPosition, isLocationServiceOn, type Coordinates } from '@/platform/position'
import { getSystemInfo } from '@/platform/system'
import { wgs84ToGcj02 } from '@/utils/coordinates'
import { offerSettings } from '../device/phoneSettings'

export const GeolocationErrorCode = {
  /** Refused permanently. */
  AUTH_DENIED: 'AUTH_DENIED',
  /** Refused this time. */
  AUTH_DENIED_PRESENT: 'AUTH_DENIED_PRESENT',
  LOCATION_SERVICES_NOT_ENABLED: 'LOCATION_SERVICES_NOT_ENABLED',
  REQUEST_FREQUENTLY: 'REQUEST_FREQUENTLY',
  NO_LOCATION_PROVIDERS_AVAILABLE: 'NO_LOCATION_PROVIDERS_AVAILABLE',
} as const
export type GeolocationErrorCode = keyof typeof GeolocationErrorCode

export interface LocationRequest {
  /** Latitude 0 means that the position is unknown. */
  success(position: Coordinates): void
  /** Receives a code, or the platform's error if there is no code for it. */
  fail(failure: GeolocationErrorCode | Error): void
  openLocationSettingTips: ModalOptions
  locationAuthTips: ModalOptions
}

/**
 * Passes the phone's position to `success`, in the coordinates of Chinese maps. If location is switched off, offers the phone's
 * settings.
 */
export async function getLocation(request: LocationRequest): Promise<void> {
  const answer = await locate().catch(reasonOf)
  if (typeof answer === 'object' && 'latitude' in answer) return request.success(answer)
  request.fail(answer)
  if (answer === GeolocationErrorCode.LOCATION_SERVICES_NOT_ENABLED) {
    await offerSettings(request.openLocationSettingTips, 'LOCATION_SOURCE_SETTINGS')
  }
  if (answer === GeolocationErrorCode.AUTH_DENIED) {
    await offerSettings(request.locationAuthTips)
  }
}

/**
 * Returns the position for a list of nearby sites, or a text that tells the user why it is unknown. The text is empty
 * if they have already read the reason.
 */
export function locateUser(): Promise<Coordinates | string> {
  return new Promise((resolve) => {
    void getLocation({
      success: resolve,
      fail: (failure) => resolve(wordsFor(failure)),
      openLocationSettingTips: getLang('permission.location.openLocationSettingTips'),
      locationAuthTips: getLang('permission.location.locationAuthTips'),
    })
  })
}

function wordsFor(failure: GeolocationErrorCode | Error): string {
  switch (failure) {
    case 'AUTH_DENIED':
    case 'LOCATION_SERVICES_NOT_ENABLED':
      return ''
    case 'AUTH_DENIED_PRESENT':
      return t('permission.location.authError')
    case 'REQUEST_FREQUENTLY':
      return t('permission.location.requestFrequentlyError')
    case 'NO_LOCATION_PROVIDERS_AVAILABLE':
      return t('permission.location.locationProvidersError')
    default:
      return t('permission.location.settingError')
  }
}

async function locate(): Promise<Coordinates | GeolocationErrorCode> {
  if (!(await isLocationServiceOn())) return GeolocationErrorCode.LOCATION_SERVICES_NOT_ENABLED
  const permission = await requestPermission('ACCESS_LOCATION')
  if (permission === -1) return GeolocationErrorCode.AUTH_DENIED
  if (permission !== 1) return GeolocationErrorCode.AUTH_DENIED_PRESENT
  // Android phones take no position. Callers read 0, 0 as unknown.
  if (getSystemInfo().platform === 'android') {
    hideLoading()
    return { latitude: 0, longitude: 0 }
  }
  return wgs84ToGcj02(await getPosition())
}

function reasonOf(failure: Error): GeolocationErrorCode | Error {
  const text = failure.message.toLowerCase()
  if (text.includes('permission')) return GeolocationErrorCode.AUTH_DENIED_PRESENT
  if (text.includes('频繁调用')) return GeolocationErrorCode.REQUEST_FREQUENTLY
  if (text.includes('providers')) return GeolocationErrorCode.NO_LOCATION_PROVIDERS_AVAILABLE
  return failure
}
