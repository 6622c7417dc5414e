import { getCurrentLang, initLang, t, type Lang } from '@/lang'
import { showToast } from '@/platform/messages'
import { renewTexts } from './textOverlay'

/** For the user who wants to read the app in another language. */
export async function chooseLanguage(lang: Lang): Promise<void> {
  // The operator's texts come beside the pack.
  if (lang !== getCurrentLang()) renewTexts().catch(() => undefined)
  try {
    if (!(await initLang(lang))) showToast({ title: t('pages.packageProfile.languageSwitch.notKept') })
  } catch {
    showToast({ title: t('pages.packageProfile.languageSwitch.error') })
  }
}
