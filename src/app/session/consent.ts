import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import { navigationHere, topPageClosed } from '../routing/navigation'

/** Set when anybody has agreed on this phone, signed in or not. */
const AGREED_ON_DEVICE = 'agreeProtocolAndPrivacyPolicy'

export const hasAgreedOnDevice = () => Boolean(storage.read(AGREED_ON_DEVICE))
export const agreeOnDevice = () => storage.write(AGREED_ON_DEVICE, true)

let questions = 0

/**
 * Returns true if the user has agreed to the privacy policy. Signing in requires that, so only guests are asked: the
 * policy opens, and they accept or refuse it there. If several functions ask, only the last one continues.
 */
export async function askForConsent(): Promise<boolean> {
  const hasAgreed = () => useAppStore().isLogin || hasAgreedOnDevice()
  if (hasAgreed()) return true
  const question = (questions += 1)
  const { navigateTo } = navigationHere()
  if (!(await navigateTo('agreement/agreement', { type: 'privacy', isAsked: 'true' }))) return false
  showToast({ title: t('pages.login.errAgree') })
  await topPageClosed()
  return question === questions && hasAgreed()
}
