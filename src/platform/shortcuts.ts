import { clearLaunchArguments, getLaunchArguments } from './runtime'

/** An entry in the menu that a long press on the app's icon opens. */
export interface AppShortcut {
  id: string
  title: string
  /** The name of its picture among the app's shortcut icons. */
  icon: string
  /** Passed back at launch, like `userInfo`. */
  type: string
  userInfo: Record<string, unknown>
}

export type ShortcutLaunch = Pick<AppShortcut, 'type'> & Partial<Pick<AppShortcut, 'userInfo'>>

/** Replaces all shortcuts of the app. Browsers have none. */
export const setAppShortcuts: (shortcuts: readonly AppShortcut[]) => void = () => {}

/** Returns the shortcut that opened the app, if any. Each launch is returned once. */
export async function takeShortcutLaunch(): Promise<ShortcutLaunch | undefined> {
  const launchArguments = getLaunchArguments()
  clearLaunchArguments()
  try {
    // Most starts have none.
    const launch = JSON.parse(launchArguments || 'null') as ShortcutLaunch | null
    return launch?.type ? launch : undefined
  } catch {
    return undefined
  }
}
