import { t } from '@/lang'
import {
  setAppShortcuts,
  takeShortcutLaunch,
  type ShortcutLaunch as LaunchOption,
} from '@/platform/shortcuts'

/** A long press on the app's icon offers the pass code. Its title has the language of the moment. */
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

/** Whether the app was just opened through a shortcut. Each launch is reported once. */
export async function checkAppShortcutLaunch(): Promise<ShortcutLaunch> {
  const launchOption = await takeShortcutLaunch()
  return launchOption ? { launchViaShortcut: true, launchOption } : { launchViaShortcut: false }
}
