import { nextTick } from 'vue'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { topPage } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import { navigationHere } from './navigation'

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
  await new Promise((resolve) => topPage.value?.on('unload', resolve))
  // The page below is on top only after this one has closed.
  await nextTick()
  return question === questions && hasAgreed()
}
