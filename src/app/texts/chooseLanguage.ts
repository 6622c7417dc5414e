import { getCurrentLang, initLang, t, type Lang } from '@/lang'
import { showToast } from '@/platform/messages'
import { renewTexts } from './textOverlay'

/** Changes the app's language. */
export async function chooseLanguage(lang: Lang): Promise<void> {
  // Loads the operator's texts at the same time.
  if (lang !== getCurrentLang()) renewTexts().catch(() => undefined)
  try {
    if (!(await initLang(lang))) showToast({ title: t('pages.packageProfile.languageSwitch.notKept') })
  } catch {
    showToast({ title: t('pages.packageProfile.languageSwitch.error') })
  }
}
