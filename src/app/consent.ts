import { nextTick } from 'vue'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { topPage } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import { navigationHere } from './navigation'

/** Somebody has agreed on this phone, signed in or not. */
const AGREED_ON_DEVICE = 'agreeProtocolAndPrivacyPolicy'

export const hasAgreedOnDevice = () => Boolean(storage.read(AGREED_ON_DEVICE))
export const agreeOnDevice = () => storage.write(AGREED_ON_DEVICE, true)

let questions = 0

/**
 * Nobody signs in without agreeing. A guest reads the privacy policy first, and says there whether he agrees: to what he
 * asked for last.
 */
export async function askForConsent(): Promise<boolean> {
  const hasAgreed = () => useAppStore().isLogin || hasAgreedOnDevice()
  if (hasAgreed()) return true
  const question = (questions += 1)
  const { navigateTo } = navigationHere()
  if (!(await navigateTo('agreement/agreement', { type: 'privacy', isAsked: 'true' }))) return false
  showToast({ title: t('pages.login.errAgree') })
  await new Promise((resolve) => topPage.value?.on('unload', resolve))
  // The page below has the word again only when this one has closed.
  await nextTick()
  return question === questions && hasAgreed()
}
