import { AndroidSettings, IOSSettings, NativeSettings } from 'capacitor-native-settings'
import type { SettingsPage } from '../systemSettings'

const PAGES: Record<SettingsPage, AndroidSettings> = {
  WIFI_SETTINGS: AndroidSettings.Wifi,
  APP_DETAIL_SETTINGS: AndroidSettings.ApplicationDetails,
  LOCATION_SOURCE_SETTINGS: AndroidSettings.Location,
}

/** An iPhone lets apps open their own page only, and the App Store refuses those that try another one. */
export async function jumpTo(page: SettingsPage): Promise<void> {
  await NativeSettings.open({ optionAndroid: PAGES[page], optionIOS: IOSSettings.App })
}
