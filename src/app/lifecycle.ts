import { Lang, initLang, getCurrentLang } from '@/lang'
import { showToast } from '@/platform/messages'
import { setAppInFront } from '@/platform/pages'
import { clearLaunchArguments, onSystemThemeChange, quit, restart, setUiStyle } from '@/platform/runtime'
import { getSystemInfo, isPhone } from '@/platform/system'
import type { AppLife, OpenOptions } from '@/platform/appLife'
import { useAppStore } from '@/store/app'
import { setDateLocale } from '@/utils/dates'
import { isNetworkSetProxy, onNetworkStatusChange } from './networkNotice'

/** An app that was out of sight for so long starts afresh. */
const LONGEST_ABSENCE = 30 * 60_000

let hiddenSince: number | undefined
let absenceTimer: ReturnType<typeof setTimeout> | undefined

export const appLife: AppLife = {
  launch() {
    onNetworkStatusChange()
    void startLanguage()
    // The app has no dark colours, so what the system draws in it stays light.
    setUiStyle('light')
    onSystemThemeChange((theme) => {
      if (theme === 'dark') setUiStyle('light')
    })
    isNetworkSetProxy()
  },

  show(options) {
    clearTimeout(absenceTimer)
    // Phones hold the timers of hidden apps, so the absence is measured as well.
    const absence = hiddenSince === undefined ? 0 : Date.now() - hiddenSince
    hiddenSince = undefined
    if (absence >= LONGEST_ABSENCE && isPhone()) return restart()
    setAppInFront(true)
    takeOverSite(options)
  },

  hide() {
    setAppInFront(false)
    hiddenSince = Date.now()
    clearTimeout(absenceTimer)
    absenceTimer = setTimeout(() => {
      const { platform } = getSystemInfo()
      if (platform === 'ios') restart()
      if (platform === 'android') quit()
    }, LONGEST_ABSENCE)
    clearLaunchArguments()
  },
}

/** With no choice stored this writes the default, so that every page finds one. */
async function startLanguage(): Promise<void> {
  try {
    const lang = getCurrentLang()
    setDateLocale(lang)
    await initLang(lang)
  } catch (error) {
    showToast({ title: (error as Error).message })
    await initLang(Lang.ZH)
  }
}

/** A link may name the site that it belongs to; a mini program that hands data over has chosen another way. */
function takeOverSite({ query, referrerInfo }: OpenOptions): void {
  if (!query?.brandId || referrerInfo?.extraData) return
  const store = useAppStore()
  store.brandId = query.brandId
  store.setLbsId(query.lbsId ?? '')
}
