import { initLang, t, type Lang } from '@/lang'
import { showToast } from '@/platform/messages'

/** For the user who wants to read the app in another language. */
export async function chooseLanguage(lang: Lang): Promise<void> {
  try {
    if (!(await initLang(lang))) showToast({ title: t('pages.packageProfile.languageSwitch.notKept') })
  } catch {
    showToast({ title: t('pages.packageProfile.languageSwitch.error') })
  }
}
