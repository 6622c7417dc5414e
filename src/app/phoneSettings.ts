import { getLang } from '@/lang'
import type { ModalOptions } from '@/platform/messages'
import { jumpTo, type SettingsPage } from '@/platform/systemSettings'
import { showModal } from './modal'

/** Tells the user what the phone keeps from the app, and leads him to where he can allow it. */
export async function offerSettings(
  reason: ModalOptions,
  page: SettingsPage = 'APP_DETAIL_SETTINGS',
): Promise<void> {
  if ((await showModal(reason)) === 'confirm') await jumpTo(page)
}

/** For what was refused for good. */
export function offerPermission(missing: 'getCameraError' | 'getAlbumError'): Promise<void> {
  const texts = getLang('pages.autoPoints.selfServicePoints')
  return offerSettings({
    title: texts[`${missing}Title`],
    content: texts[missing],
    cancelText: texts[`${missing}Cancel`],
    confirmText: texts[`${missing}Confirm`],
  })
}
