import { t } from '@/lang'
import * as platform from '@/platform/messages'
import type { ModalAnswer, ModalOptions } from '@/platform/messages'

/** Asks the user a question, with buttons in the app's language. */
export function showModal(options: ModalOptions): Promise<ModalAnswer> {
  return platform.showModal({
    cancelText: t('components.halfDialog.cancel'),
    confirmText: t('components.halfDialog.confirm'),
    ...options,
  })
}
