import { AndroidSettings, IOSSettings, NativeSettings } from 'capacitor-native-settings'
import type { SettingsPage } from '../systemSettings'

const PAGES: Record<SettingsPage, [AndroidSettings, IOSSettings]> = {
  WIFI_SETTINGS: [AndroidSettings.Wifi, IOSSettings.WiFi],
  APP_DETAIL_SETTINGS: [AndroidSettings.ApplicationDetails, IOSSettings.App],
  LOCATION_SOURCE_SETTINGS: [AndroidSettings.Location, IOSSettings.LocationServices],
}

export async function jumpTo(page: SettingsPage): Promise<void> {
  const [optionAndroid, optionIOS] = PAGES[page]
  await NativeSettings.open({ optionAndroid, optionIOS })
}
