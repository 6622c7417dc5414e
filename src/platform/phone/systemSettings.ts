import { AndroidSettings, IOSSettings, NativeSettings } from 'capacitor-native-settings'
import type { SettingsPage } from '../systemSettings'

const PAGES: Record<SettingsPage, AndroidSettings> = {
  WIFI_SETTINGS: AndroidSettings.Wifi,
  APP_DETAIL_SETTINGS: AndroidSettings.ApplicationDetails,
  LOCATION_SOURCE_SETTINGS: AndroidSettings.Location,
}

/** iPhones only let apps open their own settings page. The App Store refuses apps that try to open others. */
export async function jumpTo(page: SettingsPage): Promise<void> {
  await NativeSettings.open({ optionAndroid: PAGES[page], optionIOS: IOSSettings.App })
}
