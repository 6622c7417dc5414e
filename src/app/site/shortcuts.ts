import { t } from '@/lang'
import {
  setAppShortcuts,
  takeShortcutLaunch,
  type ShortcutLaunch as LaunchOption,
} from '@/platform/shortcuts'

/** Adds the pass code to the menu of the app's icon, with a title in the current language. */
export function addAppShortcuts(): void {
  setAppShortcuts([
    {
      id: 'qrcode',
      type: 'qrcode',
      title: t('pages.tabbar.qrcode.index.passCode'),
      icon: 'qrcode',
      userInfo: { a: 1, b: 'aaa' },
    },
  ])
}

export function removeAllAppShortcuts(): void {
  setAppShortcuts([])
}

export type ShortcutLaunch =
  | { launchViaShortcut: true; launchOption: LaunchOption }
  | { launchViaShortcut: false; launchOption?: undefined }

/** Returns the shortcut that opened the app, if any. Each launch is returned once. */
export async function checkAppShortcutLaunch(): Promise<ShortcutLaunch> {
  const launchOption = await takeShortcutLaunch()
  return launchOption ? { launchViaShortcut: true, launchOption } : { launchViaShortcut: false }
}
