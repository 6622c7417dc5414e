import { Capacitor } from '@capacitor/core'
import { AppShortcuts } from '@capawesome/capacitor-app-shortcuts'
import type { AppShortcut, ShortcutLaunch } from '../shortcuts'

/** The shortcut that woke the app, until it is taken: an app that starts anew finds it here. */
const LAUNCH = 'SHORTCUT_LAUNCH'
void AppShortcuts.addListener('click', ({ shortcutId }) => sessionStorage.setItem(LAUNCH, shortcutId))

export function setAppShortcuts(shortcuts: readonly AppShortcut[]): void {
  const isIphone = Capacitor.getPlatform() === 'ios'
  const shown = shortcuts.map(({ type, title, icon }) => ({
    id: type,
    title,
    // The long title of Android phones; iPhones put it below the title.
    description: isIphone ? '' : title,
    androidIcon: `shortcut_${icon}`,
    iosIcon: `shortcut-${icon}`,
  }))
  void AppShortcuts.set({ shortcuts: shown })
}

const PATIENCE = 200

export async function takeShortcutLaunch(): Promise<ShortcutLaunch | undefined> {
  // The phone shows the app first, and then tells of the shortcut.
  await new Promise((resolve) => setTimeout(resolve, PATIENCE))
  const type = sessionStorage.getItem(LAUNCH)
  sessionStorage.removeItem(LAUNCH)
  return type ? { type } : undefined
}
