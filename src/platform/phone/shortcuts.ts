import { Capacitor } from '@capacitor/core'
import { AppShortcuts } from '@capawesome/capacitor-app-shortcuts'
import type { AppShortcut, ShortcutLaunch } from '../shortcuts'

/** The shortcut that has opened the app, until it is read. Stored, because the app may restart first. */
const LAUNCH = 'SHORTCUT_LAUNCH'
void AppShortcuts.addListener('click', ({ shortcutId }) => sessionStorage.setItem(LAUNCH, shortcutId))

export function setAppShortcuts(shortcuts: readonly AppShortcut[]): void {
  const isIphone = Capacitor.getPlatform() === 'ios'
  const shown = shortcuts.map(({ type, title, icon }) => ({
    id: type,
    title,
    // Android phones show it as the long title, iPhones below the title.
    description: isIphone ? '' : title,
    androidIcon: `shortcut_${icon}`,
    iosIcon: `shortcut-${icon}`,
  }))
  void AppShortcuts.set({ shortcuts: shown })
}

const EVENT_DELAY = 200

export async function takeShortcutLaunch(): Promise<ShortcutLaunch | undefined> {
  // The phone sends the shortcut a moment after it shows the app.
  await new Promise((resolve) => setTimeout(resolve, EVENT_DELAY))
  const type = sessionStorage.getItem(LAUNCH)
  sessionStorage.removeItem(LAUNCH)
  return type ? { type } : undefined
}
