import { getSystemInfo } from '@/platform/system'
import { useAppStore } from './app'

/** Height of a page's navigation bar with the status bar, in pixels. Also puts it into the store. */
export function getNavigationBarHeight(): number {
  const height = getSystemInfo().statusBarHeight + 44
  useAppStore().navigationPaddingTop = height
  return height
}

/** Place of the menu buttons in a navigation bar, in pixels. Only `top` depends on the phone. */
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
