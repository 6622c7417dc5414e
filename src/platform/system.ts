import { isText } from './shapes'
import { storage } from './storage'

export interface SystemInfo {
  /** "ios" or "android" on a phone, else the browser's own name. */
  platform: string
  /** In pixels; 0 if the system reports none. */
  statusBarHeight: number
  /** The size of the area that the app fills, in pixels. */
  screenWidth: number
  screenHeight: number
  safeAreaInsets: { top: number; right: number; bottom: number; left: number }
}

/** In pixels. The app keeps phone width in a wide window; the style sheet has the same limit. */
const WIDEST = 430

/** Measures each value only when it is read, because measuring makes the browser lay out the page. */
export function getSystemInfo(): SystemInfo {
  return {
    platform: browserName(),
    statusBarHeight: 0,
    get screenWidth() {
      return Math.min(innerWidth, WIDEST)
    },
    get screenHeight() {
      return innerHeight
    },
    get safeAreaInsets() {
      return safeAreaInsets()
    },
  }
}

export function isPhone(): boolean {
  return ['ios', 'android'].includes(getSystemInfo().platform)
}

function browserName(): string {
  return /(Edg|Firefox|Chrome|Safari)\//.exec(navigator.userAgent)?.[1]?.toLowerCase() ?? 'browser'
}

function safeAreaInsets(): SystemInfo['safeAreaInsets'] {
  const style = getComputedStyle(document.documentElement)
  const inset = (side: string) => parseFloat(style.getPropertyValue(`--safe-area-${side}`)) || 0
  return { top: inset('top'), right: inset('right'), bottom: inset('bottom'), left: inset('left') }
}

/** Returns an id that stays the same until the app is removed. */
export function getDeviceId(): string {
  const known = storage.read('DEVICE_ID', isText)
  if (known) return known
  const fresh = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) =>
    byte.toString(16).padStart(2, '0'),
  ).join('')
  storage.write('DEVICE_ID', fresh)
  return fresh
}
