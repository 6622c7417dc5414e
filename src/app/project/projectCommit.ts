import { Abandoned, showFailure } from '@/apis/config/failures'
import { sessionUser } from '@/apis/config/tokens'
import { getBrandDetailV2 } from '@/apis/hiveView'
import { brandAndAgreementCheck, brandAndAgreementEstablish } from '@/apis/profile'
import { stage } from '@/environment'
import { VELMORA_ON_MODEL } from '@/environment/projects'
import { t } from '@/lang'
import { announce, hideLoading, showLoading, showToast } from '@/platform/messages'
import { useAppStore } from '@/store/app'
import type { Brand, Lbs } from '@/store/records'
import { executeCommonFieldsTrackObj } from '../reports/commonTrackFields'
import { tracker, trackingInit, trackLogin, trackObj, type TrackFactory } from '../reports/tracking'
import { navigationHere } from '../routing/navigation'
import { activateSite } from '../site/currentSite'
import { siteName } from '../site/siteName'
import { soon } from '../soon'
import { offerMall } from './mallMiniProgram'

/** What else happens when a signed-in user chooses a site. */
interface Rules {
  /** Checks whether the user has accepted the brand's membership agreement, and makes them a member if not. */
  checksMembership: boolean
  /**
   * Renews the membership before the site changes. Some choosers only do that if the user has accepted the privacy
   * policy.
   */
  renewsMembership: 'always' | 'with policy'
  /** Reports the user's id for the new site. */
  identifies: boolean
  refreshesTrackFields: boolean
  /** Reports the choice as an answer to a message box. */
  hasMessageBox: boolean
}

const RULES = {
  page: {
    checksMembership: true,
    renewsMembership: 'with policy',
    identifies: true,
    refreshesTrackFields: true,
    hasMessageBox: true,
  },
  popup: {
    checksMembership: true,
    renewsMembership: 'with policy',
    identifies: true,
    refreshesTrackFields: false,
    hasMessageBox: true,
  },
  search: {
    checksMembership: true,
    renewsMembership: 'always',
    identifies: true,
    refreshesTrackFields: true,
    hasMessageBox: false,
  },
  firstRun: {
    checksMembership: false,
    renewsMembership: 'always',
    identifies: false,
    refreshesTrackFields: false,
    hasMessageBox: false,
  },
} satisfies Record<string, Rules>

export type Chooser = keyof typeof RULES

export type AgreementTrackers = ReturnType<typeof trackObj>

/** Asks the user to accept the agreements of a new brand. Returns false if they refuse. */
export type AskAgreement = (brand: Brand, trackers: AgreementTrackers) => Promise<boolean>

let isCommitting = false

/**
 * Opens the site that the user has chosen, and then the home tab. Other choices are ignored meanwhile. After a failure,
 * the user reads the reason and stays at the current site.
 */
export async function commitProject(site: Lbs, chooser: Chooser, askAgreement?: AskAgreement): Promise<void> {
  if (isCommitting) return
  isCommitting = true
  const { switchTab } = navigationHere()
  showLoading(t('apis.request.loading'))
  try {
    const isCurrent = await commit(site, RULES[chooser], askAgreement)
    hideLoading()
    if (!isCurrent) return
    useAppStore().triggerHomeLBSPopUp = false
    await switchTab('home')
    announce(siteName(site))
  } catch (failure) {
    hideLoading()
    showFailure(failure)
  } finally {
    isCommitting = false
  }
}

async function commit(site: Lbs, rules: Rules, askAgreement?: AskAgreement): Promise<boolean> {
  const store = useAppStore()
  const { isHere } = navigationHere()
  const place = { brandId: site.brand.id, lbsId: site.id }
  // A failure is shown by the request, and doesn't prevent the change of site. But if the user has to sign in and
  // doesn't, the site stays.
  const join = () =>
    brandAndAgreementEstablish(place).catch((failure) => {
      if (failure instanceof Abandoned) throw failure
    })

  const check = store.isLogin && rules.checksMembership ? await brandAndAgreementCheck(place) : undefined
  const isMember = Boolean(check?.membershipAgreementReminder)
  if (isMember) agreementTracker?.track('act')
  else if (check) {
    if (!(await acceptsBrand(place.brandId, rules, askAgreement))) return false
    void join()
  }
  if (rules.hasMessageBox) {
    const button_click_name = t('pages.tabbar.general.chooseProject.confirm')
    messageBox().track('act', { ...messageBoxFields(), button_click_name })
  }

  const renews = rules.renewsMembership === 'always' || (isMember && check?.privacyPolicyReminder === 1)
  if (store.isLogin && renews) await join()

  if (site.format === 'RETAIL') {
    hideLoading()
    if (isHere()) await offerMall({ ...place, isMembership: VELMORA_ON_MODEL[stage].includes(site.id) })
    return false
  }

  const [failure, isCurrent] = await activateSite(site.id, 'chosen')
  if (!isCurrent) {
    if (!failure) showToast({ title: t('apis.request.error') })
    return false
  }
  if (store.isLogin && rules.identifies) trackLogin(sessionUser(), site.id)
  if (store.isLogin && rules.refreshesTrackFields) {
    await soon(executeCommonFieldsTrackObj())
    trackingInit()
  }
  return true
}

/** The tracker of the last new brand. The user's next choice as a member reports that they have accepted. */
let agreementTracker: TrackFactory | undefined

async function acceptsBrand(brandId: string, rules: Rules, askAgreement?: AskAgreement): Promise<boolean> {
  const [entry] = await getBrandDetailV2({ brandId, needProtocolAndPrivacyPolicy: false })
  if (!entry) throw new Error(t('apis.request.error'))
  const trackers = trackObj(2, entry.brand)
  agreementTracker = trackers.agreementTrackObject
  if (rules.hasMessageBox) {
    messageBox().track('show', { screen: 1 })
    messageBox().track(2, messageBoxFields())
  }
  if (!askAgreement) return true
  hideLoading()
  const hasAccepted = await askAgreement(entry.brand, trackers)
  if (hasAccepted) showLoading(t('apis.request.loading'))
  return hasAccepted
}

const messageBox = () => tracker('message_box')

const messageBoxFields = () => ({
  scene: 1,
  button_list_name: [
    t('pages.tabbar.general.chooseProject.cancel'),
    t('pages.tabbar.general.chooseProject.confirm'),
  ],
})
