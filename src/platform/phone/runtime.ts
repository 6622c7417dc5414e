import { App } from '@capacitor/app'
import { AppLauncher } from '@capacitor/app-launcher'
import { isOutsideAddress } from '../runtime'

export {
  clearLaunchArguments,
  getLaunchArguments,
  isOutsideAddress,
  onSystemThemeChange,
  restart,
  setTopColor,
  setUiStyle,
  whenIdle,
} from '../runtime'

export function openOutside(address: string): boolean {
  if (!isOutsideAddress(address)) return false
  void AppLauncher.openUrl({ url: address })
  return true
}

/** Ends the app. On an iPhone only the user does that. */
export function quit(): void {
  App.exitApp().catch(() => undefined)
}
