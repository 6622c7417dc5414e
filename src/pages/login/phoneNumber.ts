import { isWrongNumber } from '@/app/zoneCode'
import { t } from '@/lang'
import type { ToastOptions } from '@/platform/messages'

/** What to tell a user whose phone number is missing or can't be right. */
export function complaintAbout(phoneNumber: string): ToastOptions | undefined {
  if (!phoneNumber) return { title: t('pages.login.errPhoneNumber'), duration: 1000 }
  if (isWrongNumber(phoneNumber)) return { title: t('pages.login.errPhoneNumberInvalid'), duration: 3000 }
  return undefined
}
