import { askDevice } from './devicePanel'

/** Pages of the phone's settings: its WiFi, this app's permissions, its location service. */
export type SettingsPage = 'WIFI_SETTINGS' | 'APP_DETAIL_SETTINGS' | 'LOCATION_SOURCE_SETTINGS'

/** Leaves the app for a page of the phone's settings. A browser has none that could be opened. */
export async function jumpTo(page: SettingsPage): Promise<void> {
  await askDevice('system settings', page, ['opened'])
}
