import { App } from '@capacitor/app'
import { AppLauncher } from '@capacitor/app-launcher'
import { StatusBar, Style } from '@capacitor/status-bar'
import { isOutsideAddress } from '../runtime'

export {
  clearLaunchArguments,
  getLaunchArguments,
  isOutsideAddress,
  onSystemThemeChange,
  restart,
  setUiStyle,
  whenIdle,
} from '../runtime'

export function openOutside(address: string): boolean {
  if (!isOutsideAddress(address)) return false
  void AppLauncher.openUrl({ url: address })
  return true
}

/** Ends the app. On an iPhone, only the user can do that. */
export function quit(): void {
  App.exitApp().catch(() => undefined)
}

/**
 * Sets the colour of the status bar's text: black on light backgrounds, white on dark ones. iPhones show the page itself
 * behind it.
 */
export function setTopColor(color: string): void {
  const style = brightness(color) > 0.75 ? Style.Light : Style.Dark
  for (const change of [StatusBar.setStyle({ style }), StatusBar.setBackgroundColor({ color })]) {
    change.catch(() => undefined)
  }
}

/** Returns the perceived brightness: 0 for "#000000", 1 for "#ffffff". */
function brightness(color: string): number {
  const [red = 0, green = 0, blue = 0] = (color.match(/\w\w/g) ?? []).map((part) => parseInt(part, 16) / 255)
  return 0.3 * red + 0.59 * green + 0.11 * blue
}
