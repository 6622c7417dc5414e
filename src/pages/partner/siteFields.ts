import { memberCode } from '@/app/user/member'
import { getCurrentLang } from '@/lang'
import { useAppStore } from '@/store/app'
import type { PartnerFields } from './partnerAddress'
import { businessFormat, knownCampaign, openId, profileId, themeName, unionId, workFields } from './visitor'

/*
 * The fields that each partner receives, in the order that it expects. `query` is the query with which the page was
 * opened.
 */

type Query = Readonly<Partial<Record<string, string>>>

/** Empty for guests. */
type Session = string

const source = ({ source_type, source_name, source_id }: Query) => ({ source_type, source_name, source_id })

/**
 * Uses the site in the link, also if that site couldn't be opened. Links that were built without a site contain
 * "undefined".
 */
const linked = (id: string | undefined, current: string) => (id && id !== 'undefined' ? id : current)

export function eventFields(query: Query, format: string, sessionId: Session): PartnerFields {
  const { appId, lbsId, brandId, commonFieldsTrackObj } = useAppStore()
  return {
    format,
    sessionId,
    fromPage: query.fromPage,
    openId: openId(),
    appId,
    mallId: linked(query.mallId, lbsId),
    groupId: linked(query.groupId, brandId),
    vipCode: sessionId && memberCode(),
    activityRecordId: query.activityRecordId,
    id: query.id,
    tab: query.tab,
    isLogin: sessionId ? '1' : '0',
    fun: query.fun,
    project: 'velmoraplus',
    distinctId: '',
    ...source(query),
    themeName: themeName(),
    profile_id: profileId(),
    ...workFields(),
    ...(!sessionId && { is_auth_mobile: '0' }),
    project_name: commonFieldsTrackObj.projectName,
    channelId: query.channelId,
    pageType: query.pageType,
    ...knownCampaign(),
  }
}

export function couponFields(query: Query, format: string, sessionId: Session): PartnerFields {
  const { lbsId, lbsDefault, commonFieldsTrackObj } = useAppStore()
  return {
    format,
    sessionId,
    fromPage: query.fromPage,
    lbsId: linked(query.lbsId, lbsId),
    vipCode: sessionId && memberCode(),
    couponCode: query.couponCode,
    id: query.id,
    isLogin: sessionId ? '1' : '0',
    platform: 'app',
    payMsg: query.payMsg,
    project: 'velmoraplus',
    distinctId: '',
    ...source(query),
    profile_id: profileId(),
    ...workFields(),
    ...(!sessionId && { is_auth_mobile: '0' }),
    project_name: commonFieldsTrackObj.projectName,
    groupId: lbsDefault.brand.id,
    openId: openId(),
    couponBatchId: query.couponBatchId,
    ...knownCampaign(),
  }
}

/** Leases and feedback receive the user in one record. */
export function leaseFields(query: Query, sessionId: Session): PartnerFields {
  const { appId, lbsId, brandId, userInfo } = useAppStore()
  const global = {
    runtime: 'APP-PLUS-WEBVIEW',
    format: businessFormat(),
    sessionId,
    openId: openId(),
    appId,
    mallId: lbsId,
    groupId: brandId,
    vipCode: '',
    tevUserId: userInfo.data?.id ?? '',
    applicationType: 'VELMORA',
    themeName: themeName(),
    custTypeId: 0,
  }
  return { page: query.page, query: query.query, global }
}

export function feedbackFields(query: Query, sessionId: Session): PartnerFields {
  const { appId, lbsId, brandId, brandName, lbsName, lbsDefault, userInfo } = useAppStore()
  const global = {
    runtime: 'MP-WEIXIN-WEBVIEW',
    format: businessFormat(),
    sessionId,
    openId: openId(),
    appId,
    mallId: lbsId,
    groupId: brandId,
    groupName: brandName,
    lbsName,
    projectId: lbsDefault.projectId,
    vipCode: '',
    tevUserId: userInfo.data?.id ?? '',
    applicationType: 'VELMORA',
    themeName: themeName(),
    profileId: profileId() ?? '',
    unionId: unionId() ?? '',
    distinctId: profileId() ?? '',
    ...workFields(),
    ...knownCampaign(),
  }
  return { page: query.page, query: query.query, global }
}

export function questionnaireFields(query: Query, tokenId: Session): PartnerFields {
  const { lbsId, brandId } = useAppStore()
  const isMine = query.type === 'my'
  return {
    tokenId,
    lbsId: isMine ? lbsId : linked(query.lbsId, lbsId),
    brandId: isMine ? brandId : linked(query.brandId, brandId),
    ...(!isMine && { id: query.id, sceneId: query.sceneId }),
    platform: 'app-plus-velmora',
    ...(!isMine && { type: 'writeIn' }),
    weChart: 'true',
    source_type: query.source_type,
    source_id: query.source_id,
    source_name: query.source_name,
    ...(query.from && { from: query.from }),
  }
}

export function spaceFields(query: Query, sessionId: Session, isAuth: boolean): PartnerFields {
  const { appId, lbsId, lbsName, brandId, lbsDefault, userInfo } = useAppStore()
  const { nickName: name, openId: openid, phoneNumber: mobile } = userInfo.data ?? {}
  return {
    ...(query.spaceType && { spaceType: query.spaceType }),
    param: { lang: getCurrentLang(), sessionId, name, openid, mobile },
    mini: {
      isAuth,
      fromPage: lbsDefault.format,
      appId,
      lbsId,
      lbsName,
      projectId: lbsDefault.projectId,
      brandId,
    },
  }
}

/** The shop whose QR code the user has scanned at its till. */
export interface Till {
  tenantConfigId: string
  tenantId: string
  fromPage: string
}

export function offerFields(sessionId: Session, till?: Till): PartnerFields {
  const { appId, lbsId, brandId, lbsDefault } = useAppStore()
  return {
    toPage: till ? 'payment' : 'shops',
    query: till
      ? { tenantConfigId: String(till.tenantConfigId), tenantId: till.tenantId }
      : { channel: 'CRM' },
    global: {
      runtime: 'MP-WEIXIN-WEBVIEW',
      sessionId,
      openId: openId(),
      appId,
      lbsId,
      brandId,
      fromPage: till?.fromPage,
      custTypeId: 0,
      format: lbsDefault.format,
      themeName: themeName(),
    },
  }
}

/** Both parking sites get these fields last. They replace fields of the page with the same name. */
function parkingFields(groupName = '', format?: string): PartnerFields {
  const { brandId, isLogin, lbsName, lbsDefault, userInfo } = useAppStore()
  return {
    groupName,
    profileId: profileId(),
    unionId: unionId(),
    distinctId: '',
    ...workFields(),
    tevUserId: userInfo.data?.id,
    vipCode: isLogin ? memberCode() : '',
    openId: openId(),
    ...(format && { format }),
    groupId: brandId,
    lbsName,
    projectId: lbsDefault.projectId,
    themeName: themeName(),
    applicationType: 'VELMORA',
    sa_utm: '',
    tpName: '',
    ...knownCampaign(),
  }
}

export function monthlyParkingFields(query: Query, sessionId: Session): PartnerFields {
  const { appId: wxAppId, brandName, lbsId, isLogin } = useAppStore()
  return {
    ...(isLogin && query),
    lbsId,
    wxAppId,
    isLogin,
    lang: getCurrentLang(),
    ...(isLogin && { sessionId }),
    platform: 'APP-PLUS',
    ...parkingFields(brandName, businessFormat()),
    v: Date.now(),
  }
}

interface Driver {
  sessionId: Session
  mobile?: string
}

const DRIVER_FIELDS = ['fromPage', 'unlicensed', 'vehicleNo', 'format']
const GATES = ['unlicensedIn', 'unlicensedOut']

/** A guest is only known by their WeChat id and needs few fields. */
export function parkingFeeFields(query: Query, isHome: boolean, driver?: Driver): PartnerFields {
  const { appId, lbsId, brandId, brandDefault } = useAppStore()
  const [mallId, groupId] = [linked(query.lbsId, lbsId), linked(query.brandId, brandId)]
  const site = { mallId, lbsId: mallId, brandId: groupId, groupId }
  const end = { isHome, ...parkingFields(brandDefault.name) }
  if (driver) {
    return {
      ...query,
      format: query.format,
      sessionId: driver.sessionId,
      fromPage: query.fromPage,
      appId,
      loginCount: query.loginCount,
      ...site,
      'Accept-Language': getCurrentLang(),
      isLogin: 'haveLoggedIn',
      vipCode: '',
      source: 'TEV',
      mobile: driver.mobile,
      tevUserId: '',
      custTypeId: 3,
      unionId: '',
      openId: '',
      uniPlatform: 'MP-WEIXIN',
      ...end,
    }
  }
  const { type = '', code, parkingFeeIsLogin } = query
  return {
    openId: '',
    appId,
    ...site,
    loginCount: query.loginCount,
    isLogin: 'loginDenied',
    source: 'TEV',
    'Accept-Language': getCurrentLang(),
    custTypeId: 3,
    unionId: '',
    uniPlatform: 'MP-WEIXIN',
    ...Object.fromEntries(DRIVER_FIELDS.flatMap((name) => (query[name] ? [[name, query[name]]] : []))),
    ...(parkingFeeIsLogin === 'loginDenied' && { parkingFeeIsLogin }),
    ...(GATES.includes(type) && { type, code }),
    ...end,
  }
}
