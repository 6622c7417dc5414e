import { getLang } from '@/lang'
import type { ModalOptions } from '@/platform/messages'
import { jumpTo, type SettingsPage } from '@/platform/systemSettings'
import { showModal } from '../modal'

/** Tells the user what the phone doesn't allow, and offers to open its settings. */
export async function offerSettings(
  reason: ModalOptions,
  page: SettingsPage = 'APP_DETAIL_SETTINGS',
): Promise<void> {
  if ((await showModal(reason)) === 'confirm') await jumpTo(page)
}

/** For permissions that were refused permanently. */
export function offerPermission(missing: 'getCameraError' | 'getAlbumError'): Promise<void> {
  const texts = getLang('pages.autoPoints.selfServicePoints')
  return offerSettings({
    title: texts[`${missing}Title`],
    content: texts[missing],
    cancelText: texts[`${missing}Cancel`],
    confirmText: texts[`${missing}Confirm`],
  })
}
