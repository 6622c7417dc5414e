import { Capacitor } from '@capacitor/core'
import { getSystemInfo as getWebInfo, type SystemInfo } from '../system'

export { getDeviceId } from '../system'

export function getSystemInfo(): SystemInfo {
  const info = getWebInfo()
  // iPhones draw the app beneath their status bar, Android phones below it.
  return { ...info, platform: Capacitor.getPlatform(), statusBarHeight: info.safeAreaInsets.top }
}

export const isPhone = () => Capacitor.isNativePlatform()
