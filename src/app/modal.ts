import { t } from '@/lang'
import * as platform from '@/platform/messages'
import type { ModalAnswer, ModalOptions } from '@/platform/messages'
import { useThemeStore } from '@/store/theme'

/** Asks the user, with buttons in the app's language and the site's colour. */
export function showModal(options: ModalOptions): Promise<ModalAnswer> {
  return platform.showModal({
    cancelText: t('components.halfDialog.cancel'),
    confirmText: t('components.halfDialog.confirm'),
    confirmColor: useThemeStore().primaryColor,
    ...options,
  })
}
