import { watch } from 'vue'
import { clearExpiredCacheItems } from '@/apis/config/cache'
import { setSessionKeeper } from '@/apis/config/request'
import { isLogin, restoreSession } from '@/apis/config/tokens'
import { unifiedCount } from '@/apis/messageCenter'
import { getSceneUser } from '@/apis/questionnaire'
import { WECHAT } from '@/environment/settings'
import { getCurrentLang, setCurrentLang, t } from '@/lang'
import type { AppLife, OpenOptions } from '@/platform/appLife'
import { setConsentQuestion } from '@/platform/consent'
import { EventBus } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { setAppInFront, startOver, topPage } from '@/platform/pages'
import { onRefused } from '@/platform/permissions'
import { clearLaunchArguments, onSystemThemeChange, quit, setUiStyle } from '@/platform/runtime'
import { getSystemInfo, isPhone } from '@/platform/system'
import { useAppStore } from '@/store/app'
import { renewDay } from '@/utils/clock'
import { isNetworkSetProxy, onNetworkStatusChange } from './device/networkNotice'
import { offerPermission } from './device/phoneSettings'
import { checkAppUpdate } from './device/updateCheck'
import { trackingInit, trackKnownUser } from './reports/tracking'
import { navigationHere, pageAddress, type Navigation } from './routing/navigation'
import { askForConsent } from './session/consent'
import { followOtherTabs, getUserInfo, sessionKeeper, tellOfAnotherUser } from './session/session'
import { initLbs, keepSitesOfPages, returnToSavedSite, visitLinkedSite } from './site/currentSite'
import { hasSavedPassCode, restoreSite } from './site/savedSite'
import { addAppShortcuts, checkAppShortcutLaunch } from './site/shortcuts'

/** In milliseconds. After being in the background for this long, the app restarts. */
const LONGEST_ABSENCE = 30 * 60_000
/** In milliseconds. Browsers may run timers of hidden pages only once a minute. */
const TIMER_DELAY = 60_000
const CACHE_PURGE_DELAY = 30_000
const DAY_CHECK_INTERVAL = 60_000
const QUESTIONNAIRE_DELAY = 1000

let hiddenSince: number | undefined
let absenceTimer: ReturnType<typeof setTimeout> | undefined

export const appLife: AppLife = {
  launch() {
    // The first requests contain the app's id, so it is set before them.
    const store = useAppStore()
    store.appId = WECHAT.appId
    restoreSession()
    store.setLoginStatus(isLogin())
    askAfterSiteChange()
    reportWhoIsHere()
    followOtherTabs()
    keepSitesOfPages()
    setSessionKeeper(sessionKeeper)
    // Shows the stored site immediately, and loads its latest data after the first page is drawn.
    if (restoreSite()) setTimeout(() => void initLbs())
    else void initLbs()
    trackingInit()
    setTimeout(clearExpiredCacheItems, CACHE_PURGE_DELAY)
    setInterval(renewDay, DAY_CHECK_INTERVAL)
    onNetworkStatusChange()
    keepLanguage()
    followLanguage()
    // The app has no dark theme, so the system must not draw dark controls in it.
    setUiStyle('light')
    onSystemThemeChange((theme) => {
      if (theme === 'dark') setUiStyle('light')
    })
    void isNetworkSetProxy()
    EventBus.on('NO_PICTURE', () => showToast({ title: t('apis.request.noPicture') }))
    EventBus.on('PICTURE_FAILED', () => showToast({ title: t('apis.request.error') }))
    setConsentQuestion(askForConsent)
    onRefused((what) => offerPermission(`get${what}Error`))
    tellOfAnotherUser()
  },

  show(options) {
    clearTimeout(absenceTimer)
    // Phones pause the timers of hidden apps, so the time is measured as well.
    if (absence() >= LONGEST_ABSENCE && isPhone()) {
      restart()
      return false
    }
    hiddenSince = undefined
    renewDay()
    setAppInFront(true)
    countCampaign(options)
    takeOverSite(options)
    void refresh()
    return true
  },

  hide() {
    setAppInFront(false)
    hiddenSince = Date.now()
    clearTimeout(absenceTimer)
    absenceTimer = setTimeout(() => {
      const { platform } = getSystemInfo()
      if (platform === 'ios') restart()
      // If the timer was paused, it fires when the user comes back. Ending the app then would look like a crash.
      if (platform === 'android' && absence() < LONGEST_ABSENCE + TIMER_DELAY) quit()
    }, LONGEST_ABSENCE)
    clearLaunchArguments()
  },
}

/** Opens the home tab without any pages below. */
const restart = () => void startOver(pageAddress('home'))

const absence = () => (hiddenSince === undefined ? 0 : Date.now() - hiddenSince)

async function refresh(): Promise<void> {
  const inFront = pageInFront()
  const store = useAppStore()
  const wasLogin = store.isLogin
  if (wasLogin) await getUserInfo()
  checkAppUpdate()
  const { launchOption } = await checkAppShortcutLaunch()
  if (launchOption?.type !== 'qrcode') return
  const { isHere, switchTab } = await inFront
  // The user may have opened another page meanwhile, or their session has expired and they haven't signed in again.
  if (!isHere() || wasLogin !== store.isLogin) return
  await returnToSavedSite()
  store.passFromShortcut = Boolean(store.applicationConfiguration.accessPermitSwitch)
  await switchTab(store.passFromShortcut ? 'qrcode' : 'home')
}

/** At the start, the first page is still loading. */
async function pageInFront(): Promise<Navigation> {
  if (!topPage.value) await new Promise((resolve) => watch(topPage, resolve, { once: true }))
  return navigationHere()
}

/** Stores the default language if none is stored, because the permission questions on phones read it there. */
function keepLanguage(): void {
  setCurrentLang(getCurrentLang())
}

function followLanguage(): void {
  watch(getCurrentLang, () => {
    // The title of the shortcut depends on the language.
    if (hasSavedPassCode()) addAppShortcuts()
  })
}

const CAMPAIGN_FIELDS = ['external_id', 'sa_utm', 'task_id'] as const

function countCampaign({ query }: OpenOptions): void {
  if (query?.type !== 'ump') return
  const fields = CAMPAIGN_FIELDS.flatMap((name) => (query[name] ? [[name, query[name]]] : []))
  // If counting fails, the user isn't affected.
  unifiedCount(Object.fromEntries(fields)).catch(() => undefined)
}

/** Opens the site in a link. Mini programs that pass data handle the site in another way. */
function takeOverSite({ query, referrerInfo }: OpenOptions): void {
  if (query?.brandId && !referrerInfo?.extraData) void visitLinkedSite(query.lbsId)
}

/** Reports the user when both their id and the site are known, whichever comes first. */
function reportWhoIsHere(): void {
  const store = useAppStore()
  watch([() => store.userInfo.data?.id, () => store.lbsId], ([userId, siteId]) => {
    if (userId && siteId) trackKnownUser(userId, siteId)
  })
}

/** Tells the questionnaire service when a signed-in user changes the site. */
function askAfterSiteChange(): void {
  const store = useAppStore()
  watch(
    () => store.lbsId,
    () => {
      setTimeout(() => {
        // The response isn't needed.
        if (store.isLogin && store.lbsId) getSceneUser({ triggerPoint: 0 }).catch(() => undefined)
      }, QUESTIONNAIRE_DELAY)
    },
  )
}
