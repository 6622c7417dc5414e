import { getSystemInfo } from '@/platform/system'
import { STATIC_CONTENT_HOST } from './settings'

/*
 * Constants of the first run, the pages and animations before the user has chosen a site. FTUE stands for "first-time
 * user experience".
 */

const MEDIA = `${STATIC_CONTENT_HOST}/tev/tev-for-consumer/static/media/`

export const ratioNumber = 1.9

export function getDeviceHeightToWidthRatio(): number {
  const { screenHeight, screenWidth } = getSystemInfo()
  return screenHeight / screenWidth
}

export function getDeviceSystem(): string {
  return getSystemInfo().platform
}

const isTall = getDeviceHeightToWidthRatio() >= ratioNumber

/** Size of the animations, before the pages scale them to the screen. */
export const FTUE_SIZE = { height: isTall ? 831.5 : 686.5, width: 375 }

export const FTUE_FIRST_PAGE_PATH = MEDIA + (isTall ? 'FTUE-First-Page.json' : 'FTUE-Size-1373px.json')
export const FTUE_LOADING_MALL =
  MEDIA + (isTall ? 'Mall-Loading-Animation.json' : 'Mall-Loading-Animation-Size-1373px.json')
export const FTUE_LOADING_APARTMENT = loadingAnimation('Apartment-Loading-Animation-size')
export const FTUE_LOADING_OFFICE = loadingAnimation('Office-Loading-Animation-Size')
export const FTUE_LOADING_RESIDENCE = loadingAnimation('Residential-Loading-Animation-size')

function loadingAnimation(name: string): string {
  return `${MEDIA}${name}-${isTall ? '1663px' : '1373px'}.json`
}

export const FTUE_FORMAT = {
  RETAIL: 'RETAIL',
  APARTMENT: 'APARTMENT',
  OFFICE: 'OFFICE',
  PARKING: 'PARKING',
  RESIDENCE: 'RESIDENCE',
} as const

export const FTUE_BACKGROUND_COLOR = { OFFICE: '#064C8A', RESIDENCE: '#C77034', RETAIL: '#000000' }

/** In metres. Sites within this distance count as nearby. */
export const MOST_FAR_DISTANCE = 1000
export const TEST_MODE = false
