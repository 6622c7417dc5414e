import { getSystemInfo } from '@/platform/system'
import { useAppStore } from './app'

/** Height in pixels of the bar that a page draws itself, status bar included. */
export function getNavigationBarHeight(): number {
  const height = getSystemInfo().statusBarHeight + 44
  useAppStore().navigationPaddingTop = height
  return height
}

/** Where a bar keeps its capsule of buttons, in pixels. Only `top` follows the phone. */
export function getMenuButtonBoundingClientRect() {
  return {
    width: 87,
    height: 32,
    top: getSystemInfo().statusBarHeight + 6,
    right: 368,
    bottom: 80,
    left: 281,
  }
}
