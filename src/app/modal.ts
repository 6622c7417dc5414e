import { t } from '@/lang'
import * as platform from '@/platform/messages'
import type { ModalAnswer, ModalOptions } from '@/platform/messages'
import { topPage } from '@/platform/pages'

/**
 * Asks the user a question, with buttons in the app's language. If a link opens another page, the question waits on its own
 * page: its answer could otherwise count for another site. Notices without a choice stay visible.
 */
export function showModal(options: ModalOptions): Promise<ModalAnswer> {
  return platform.showModal({
    cancelText: t('components.halfDialog.cancel'),
    confirmText: t('components.halfDialog.confirm'),
    page: options.showCancel === false ? undefined : topPage.value,
    ...options,
  })
}
