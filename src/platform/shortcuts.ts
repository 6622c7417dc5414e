import { clearLaunchArguments, getLaunchArguments } from './runtime'

/** What a long press on the app's icon offers. */
export interface AppShortcut {
  id: string
  title: string
  /** Name of its drawing among the app's shortcut icons. */
  icon: string
  /** Handed back at launch, as is `userInfo`. */
  type: string
  userInfo: Record<string, unknown>
}

export type ShortcutLaunch = Pick<AppShortcut, 'type'> & Partial<Pick<AppShortcut, 'userInfo'>>

/** Puts these in the place of all that the app has. In a browser it has none. */
export const setAppShortcuts: (shortcuts: readonly AppShortcut[]) => void = () => {}

/** The shortcut that the app was just opened through, if any. Each launch is told once. */
export async function takeShortcutLaunch(): Promise<ShortcutLaunch | undefined> {
  const launchArguments = getLaunchArguments()
  clearLaunchArguments()
  try {
    const launch = JSON.parse(launchArguments) as ShortcutLaunch | null
    return launch?.type ? launch : undefined
  } catch {
    return undefined
  }
}
