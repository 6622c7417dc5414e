import { isText } from './shapes'
import { storage } from './storage'

export interface SystemInfo {
  /** "ios" or "android" on a phone, else the browser's own name. */
  platform: string
  /** Pixels; 0 when the system reports none. */
  statusBarHeight: number
  /** Size of the part of the screen that the app fills, in pixels. */
  screenWidth: number
  screenHeight: number
  safeAreaInsets: { top: number; right: number; bottom: number; left: number }
}

/** The app keeps phone width on a wide window; the style sheet sets the same limit. */
const WIDEST = 430

/** Measures only what is asked for: the browser has to lay out the page for it. */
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

/** Stays the same for as long as the app is installed. */
export function getDeviceId(): string {
  const known = storage.read('DEVICE_ID', isText)
  if (known) return known
  const fresh = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) =>
    byte.toString(16).padStart(2, '0'),
  ).join('')
  storage.write('DEVICE_ID', fresh)
  return fresh
}
