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
import { $on } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { setAppInFront, startOver, topPage } from '@/platform/pages'
import { onRefused } from '@/platform/permissions'
import { clearLaunchArguments, onSystemThemeChange, quit, setUiStyle } from '@/platform/runtime'
import { tabStorage } from '@/platform/storage'
import { getSystemInfo, isPhone } from '@/platform/system'
import { useAppStore } from '@/store/app'
import { renewDay } from '@/utils/clock'
import { askForConsent } from './consent'
import { navigationHere, pageAddress, type Navigation } from './navigation'
import { isNetworkSetProxy, onNetworkStatusChange } from './networkNotice'
import { offerPermission } from './phoneSettings'
import { followOtherTabs, followSignIns, getUserInfo, sessionKeeper, tellOfAnotherUser } from './session'
import { addAppShortcuts, checkAppShortcutLaunch } from './shortcuts'
import { hasSavedPassCode, restoreSite } from './savedSite'
import {
  activateLinkedSite,
  changeLbsAfterLogin,
  changeLbsAtNextStart,
  initLbs,
  returnToSavedSite,
} from './site'
import { trackingInit, trackKnownUser } from './tracking'
import { checkAppUpdate } from './updateCheck'

/** An app that was out of sight for so long starts afresh. */
const LONGEST_ABSENCE = 30 * 60_000
/** Browsers let the timers of hidden pages go once a minute. */
const TIMER_DELAY = 60_000
const CACHE_PURGE_DELAY = 30_000
const DAY_CHECK_INTERVAL = 60_000
const QUESTIONNAIRE_DELAY = 1000

let hiddenSince: number | undefined
let absenceTimer: ReturnType<typeof setTimeout> | undefined

export const appLife: AppLife = {
  launch() {
    // The first calls leave as soon as the site is known, and tell who asks.
    const store = useAppStore()
    store.appId = WECHAT.appId
    restoreSession()
    store.setLoginStatus(isLogin())
    askAfterSiteChange()
    reportWhoIsHere()
    followOtherTabs()
    setSessionKeeper(sessionKeeper)
    followSignIns({ follow: changeLbsAfterLogin, prepare: changeLbsAtNextStart })
    // Whatever page comes first finds the site of the last time and, once it is drawn, what it offers today.
    if (restoreSite()) setTimeout(() => void initLbs())
    else void initLbs()
    trackingInit()
    setTimeout(clearExpiredCacheItems, CACHE_PURGE_DELAY)
    setInterval(renewDay, DAY_CHECK_INTERVAL)
    onNetworkStatusChange()
    keepLanguage()
    followLanguage()
    // The app has no dark colours, so what the system draws in it stays light.
    setUiStyle('light')
    onSystemThemeChange((theme) => {
      if (theme === 'dark') setUiStyle('light')
    })
    void isNetworkSetProxy()
    $on('onLbsHasBeenSelected', () => tabStorage.write(HAS_CHOSEN, 'true'))
    $on('NO_PICTURE', () => showToast({ title: t('apis.request.noPicture') }))
    $on('PICTURE_FAILED', () => showToast({ title: t('apis.request.error') }))
    setConsentQuestion(askForConsent)
    onRefused((what) => offerPermission(`get${what}Error`))
    tellOfAnotherUser()
  },

  show(options) {
    clearTimeout(absenceTimer)
    // Phones hold the timers of hidden apps, so the absence is measured as well.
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
      // A phone that held the timer lets it go as the user comes back, who would see the app close.
      if (platform === 'android' && absence() < LONGEST_ABSENCE + TIMER_DELAY) quit()
    }, LONGEST_ABSENCE)
    clearLaunchArguments()
  },
}

/** Nothing of before lies below the home. */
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
  // On a slow network the user has gone on meanwhile. Who has just left the sign-in page isn't led there again.
  if (!isHere() || wasLogin !== store.isLogin) return
  await returnToSavedSite()
  store.passFromShortcut = Boolean(store.applicationConfiguration.accessPermitSwitch)
  await switchTab(store.passFromShortcut ? 'qrcode' : 'home')
}

/** When the app starts, its first page is still on the way. */
async function pageInFront(): Promise<Navigation> {
  if (!topPage.value) await new Promise((resolve) => watch(topPage, resolve, { once: true }))
  return navigationHere()
}

/** With no choice stored this writes the default, so that every page finds one. */
function keepLanguage(): void {
  setCurrentLang(getCurrentLang())
}

function followLanguage(): void {
  watch(getCurrentLang, () => {
    // The shortcut on the home screen has a title.
    if (hasSavedPassCode()) addAppShortcuts()
  })
}

const CAMPAIGN_FIELDS = ['external_id', 'sa_utm', 'task_id'] as const

function countCampaign({ query }: OpenOptions): void {
  if (query?.type !== 'ump') return
  const fields = CAMPAIGN_FIELDS.flatMap((name) => (query[name] ? [[name, query[name]]] : []))
  // A campaign that isn't counted is nothing to the user.
  unifiedCount(Object.fromEntries(fields)).catch(() => undefined)
}

/** In this tab the user has chosen a site after he had followed a link. */
const HAS_CHOSEN = 'HAS_CHOSEN_SITE'

/**
 * A link may name the site that it belongs to; a mini program that hands data over has chosen another way. A reload
 * doesn't undo what the user has chosen after the link.
 */
function takeOverSite({ query, referrerInfo, isAgain }: OpenOptions): void {
  if (!query?.brandId || referrerInfo?.extraData) return
  if (isAgain && tabStorage.read(HAS_CHOSEN)) return
  tabStorage.remove(HAS_CHOSEN)
  void activateLinkedSite(query.lbsId, 'visited')
}

/** The analytics service knows a user by himself and his site. Either may be known first. */
function reportWhoIsHere(): void {
  const store = useAppStore()
  watch([() => store.userInfo.data?.id, () => store.lbsId], ([userId, siteId]) => {
    if (userId && siteId) trackKnownUser(userId, siteId)
  })
}

/** The questionnaire service has its say when a signed-in user comes to another site. */
function askAfterSiteChange(): void {
  const store = useAppStore()
  watch(
    () => store.lbsId,
    () => {
      setTimeout(() => {
        // Nobody waits for the answer.
        if (store.isLogin && store.lbsId) getSceneUser({ triggerPoint: 0 }).catch(() => undefined)
      }, QUESTIONNAIRE_DELAY)
    },
  )
}
