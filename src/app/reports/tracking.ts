import { isLogin, sessionUser } from '@/apis/config/tokens'
import { environment } from '@/environment'
import { Analytics } from '@/platform/reports'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import { noCommonTrackFields } from '@/store/ofUser'

type Properties = Record<string, unknown>

const analytics = new Analytics(commonProperties)

/** Sets the site for the analytics service. Called at start-up and after every change of site. */
export function trackingInit(): void {
  const { trackingBaseUrl, trackingRemarkPre } = environment
  const site = encodeURIComponent(useAppStore().lbsDefault.id)
  analytics.configure(`${trackingBaseUrl}?project=velmoraplus&remark=${trackingRemarkPre}_${site}`)
  analytics.start()
}

/**
 * The site and the user, for all events. Data about the user is kept after their session, but only sent while it lasts.
 */
function commonProperties(): Properties {
  const { lbsDefault: site, commonFieldsTrackObj } = useAppStore()
  const { buildingUnits, companyNames, position, isAuthMobile, isAuthIdentity, projectName } = isLogin()
    ? commonFieldsTrackObj
    : noCommonTrackFields()
  const userId = isLogin() ? sessionUser() : ''
  return {
    saglobal_product_name: 'velmoraplus_c',
    saglobal_digital_brand_id: site.brand.id,
    saglobal_digital_brand_name: site.brand.name,
    saglobal_lbs_id: site.id,
    saglobal_lbs_name: site.name,
    saglobal_open_id: userId && storage.read('OPENID'),
    saglobal_profile_id: userId,
    saglobal_building_unit: buildingUnits,
    saglobal_company: companyNames,
    saglobal_position: position,
    saglobal_is_auth_mobile: isAuthMobile,
    saglobal_is_auth_identity: isAuthIdentity,
    saglobal_project: projectName,
  }
}

/** For partner sites, which count visits for the same campaigns. */
export const campaignFields = () => ({ sa_utm: analytics.campaign.sa_utm, tpName: analytics.campaign.tpName })

/** The analytics service identifies a user by their id and the site. */
export function trackLogin(userId: string, siteId: string): void {
  if (userId) analytics.login(`${userId}_${siteId}`)
}
/** For users who are signed in but not yet reported, for example after a restart. */
export const trackKnownUser = (userId: string, siteId: string) =>
  analytics.user().startsWith(`${userId}_`) || trackLogin(userId, siteId)
export const trackLogout = () => analytics.logout()
/** For events about a user whose session has just ended. */
export const trackedUser = (): Properties => ({ distinct_id: analytics.user(), ...commonProperties() })
/** Reports the shared page, without the fields of its address: they may identify the user. */
export const trackShare = (path: string) => analytics.track('page_share', { page: path.split('?')[0] })

/** The steps that most events share. Steps of a single event are written as numbers. */
const STEPS = {
  show: 1,
  /** The user does what the event is about. */
  act: 100,
  succeed: 200,
  fail: 400,
  /** The app requests the data of the page. */
  ask: 600,
  answer: 700,
  noAnswer: 800,
}
export type Step = keyof typeof STEPS | number

/** Steps that contain the time since the last main step, and the main steps. */
const TIMED_STEPS = [STEPS.succeed, STEPS.fail, STEPS.answer, STEPS.noAnswer]
const MAIN_STEPS = [STEPS.act, STEPS.ask]

const OWNER = 'velmoraplus'

/** Reports the numbered steps of an event. */
export class TrackFactory {
  private static readonly instances = new Map<string, TrackFactory>()

  readonly eventData: Properties
  private readonly timeStart = Date.now()
  private apiTimeStart = this.timeStart

  constructor(
    readonly eventName: string,
    eventData: Properties = {},
    private readonly isUpload = true,
    owner = OWNER,
    autoStart = true,
  ) {
    this.eventData = { ...eventData, owner }
    if (autoStart) this.track('show')
  }

  /**
   * Returns the tracker with this name and its fields, also if another page has created it. With `forceNew`, creates a
   * new one.
   */
  static getInstance(
    eventName: string,
    eventData?: Properties,
    forceNew = false,
    isUpload?: boolean,
    owner?: string,
    autoStart?: boolean,
  ): TrackFactory {
    const known = forceNew ? undefined : this.instances.get(eventName)
    const tracker = known ?? new TrackFactory(eventName, eventData, isUpload, owner, autoStart)
    this.instances.set(eventName, tracker)
    return tracker
  }

  static destroy(eventName: string): void {
    this.instances.delete(eventName)
  }

  /**
   * Clears the fields of all trackers, because they may be about the user who has signed out. Pages may still use the
   * trackers.
   */
  static forgetUser(): void {
    for (const { eventData } of this.instances.values()) {
      for (const name of Object.keys(eventData)) if (name !== 'owner') eventData[name] = undefined
    }
  }

  /** An error while the fields are collected must not affect the user, so functions are called inside a `try`. */
  track(step: Step, extra: Properties | (() => Properties) = {}): void {
    try {
      this.send(typeof step === 'number' ? step : STEPS[step], typeof extra === 'function' ? extra() : extra)
    } catch (error) {
      reportError(error)
    }
  }

  private send(action: number, extra: Properties): void {
    const now = Date.now()
    if (MAIN_STEPS.includes(action)) {
      this.apiTimeStart = now
      this.eventData.user_mainstory_timecost = now - this.timeStart
    }
    const event = {
      ...this.eventData,
      ...extra,
      action,
      current_event_duration: now - this.timeStart,
      ...(TIMED_STEPS.includes(action) && { api_timecost: now - this.apiTimeStart }),
    }
    if (this.isUpload) analytics.track(this.eventName, event)
  }
}

/** Returns the app-wide tracker of an event. It only reports the steps of pages, not its own start. */
export const tracker = (event: string) =>
  TrackFactory.getInstance(event, undefined, false, true, undefined, false)

/** Returns the query that says where a shared link was made. */
export function buildShareSource(feature: string, suffix = ''): string {
  const { appId, lbsId, isLogin, userInfo } = useAppStore()
  const source =
    `channel=${appId}&utm_channel=${appId}&utm_method=sh&utm_source=sh_wechat` +
    `&utm_function=${feature}${suffix}&utm_lbs=${lbsId}`
  return isLogin && userInfo.data?.id ? `${source}&utm_user=${userInfo.data.id}` : source
}

export interface TrackedAgreement {
  protocolName?: string
  protocolCurrentVersion?: string
  privacyPolicyName?: string
  privacyCurrentVersion?: string
}

export function trackObj(scene: string | number, agreement: TrackedAgreement = {}) {
  const { protocolName, protocolCurrentVersion, privacyPolicyName, privacyCurrentVersion } = agreement
  const agreementTracker = (title?: string, version?: string) =>
    new TrackFactory('agreement', { scene, agreement_title: title, agreement_version: version })
  return {
    agreementTrackObject: agreementTracker(protocolName, protocolCurrentVersion),
    privacyTrackObject: agreementTracker(privacyPolicyName, privacyCurrentVersion),
  }
}

export interface TrackedSite {
  name: string
  id: string
  cityName?: string
  tagName?: string
  scene?: string
  format?: string
  keywordType?: string
  searchKeyword?: string
  resultsNum?: number
  lbsListId?: string
}

export function lbsTrackObj(lbs: TrackedSite, withSearch = false) {
  const search = {
    keyword_type: lbs.keywordType,
    search_keyword: lbs.searchKeyword,
    results_num: lbs.resultsNum,
    lbs_list_id: lbs.lbsListId,
  }
  const site = {
    lbs_name: lbs.name,
    lbs_id: lbs.id,
    district: lbs.cityName,
    tag: lbs.tagName,
    scene: lbs.scene,
    format: lbs.format,
  }
  return { lbsTrackObject: new TrackFactory('lbs', withSearch ? { ...site, ...search } : site) }
}
