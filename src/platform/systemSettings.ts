import { askDevice } from './devicePanel'

/** Pages of the phone's settings: WiFi, the app's permissions, the location service. */
export type SettingsPage = 'WIFI_SETTINGS' | 'APP_DETAIL_SETTINGS' | 'LOCATION_SOURCE_SETTINGS'

/** Opens a page of the phone's settings. Browsers can't open theirs. */
export async function jumpTo(page: SettingsPage): Promise<void> {
  await askDevice('system settings', page, ['opened'])
}
