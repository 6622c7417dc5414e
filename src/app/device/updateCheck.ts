import { get } from '@/apis/config/request'
import { appVersionJson, shortVersionName } from '@/environment'
import { APP_PACKAGE } from '@/environment/settings'
import { t } from '@/lang'
import { openOutside, quit } from '@/platform/runtime'
import { getSystemInfo } from '@/platform/system'
import { showModal } from '../modal'

interface NewestVersion {
  version: string
  /** 1: older versions can no longer be used. */
  forceUpdate: number
}

/** The content of the version file: the newest version of each app on each platform. */
type AppVersionInfo = Partial<Record<string, Partial<Record<string, NewestVersion>>>>

let isChecking = false

/** Checks whether the user must install a new version. If so, they can't do anything else in the app. */
export function checkAppUpdate(): void {
  const { platform } = getSystemInfo()
  if (isChecking || (platform !== 'ios' && platform !== 'android')) return
  isChecking = true
  void demandUpdate(platform)
    // The request itself shows its failure.
    .catch(() => undefined)
    .finally(() => (isChecking = false))
}

async function demandUpdate(platform: 'ios' | 'android'): Promise<void> {
  const versions = await get.record<AppVersionInfo>(`${appVersionJson}?t=${Date.now()}`, undefined, {
    requireLogin: false,
    skipCodeCheck: true,
  })
  const newest = versions[APP_PACKAGE.id]?.[platform]
  if (newest?.forceUpdate !== 1 || !isNewer(newest.version)) return
  await confirmUpdate()
  openOutside(platform === 'ios' ? APP_PACKAGE.appStore : androidUpdatePage())
  quit()
}

/** "4.10.0" comes after "4.2.0". */
function isNewer(version: string): boolean {
  return padded(version) > padded(shortVersionName)
}

function padded(version: string): string {
  return version
    .split('.')
    .map((part) => part.padStart(5, '0'))
    .join('.')
}

/** The phone's "back" closes the dialog without an answer, so it opens again. */
async function confirmUpdate(): Promise<void> {
  const answer = await showModal({
    title: t('utils.appUpdater.appModalTitle'),
    content: t('utils.appUpdater.appModalContent'),
    confirmText: t('utils.appUpdater.appModalButton'),
    showCancel: false,
  })
  if (answer !== 'confirm') await confirmUpdate()
}

function androidUpdatePage(): string {
  const page = new URL(APP_PACKAGE.androidUpdatePage)
  page.searchParams.append('android_app_update', '1')
  page.searchParams.append('v', shortVersionName)
  return page.href
}
