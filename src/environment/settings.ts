/*
 * Settings of a deployment: addresses, ids and phone numbers. The values here are samples. They work with the local
 * gateway, whose sample world uses the same ids.
 */

export const STAGES = ['dev', 'qa', 'sl', 'lt', 'prod'] as const
export type Stage = (typeof STAGES)[number]
export type PerStage<Value> = Record<Stage, Value>

function inEveryStage<Value>(value: Value): PerStage<Value> {
  return { dev: value, qa: value, sl: value, lt: value, prod: value }
}

export interface Hosts {
  gateway: string
  apiManagement: string
  /** Public bucket of the object store. */
  bucket: string
  packages: string
  analytics: string
  /** Receives error reports and performance data. */
  monitoring: string
  /** Web pages for temporary and monthly parking. */
  consumer: string
  events: string
  specialOffer: string
  coupons: string
  points: string
  feedback: string
  flexibleSpace: string
  lease: string
  questionnaires: string
  /** Tells whether monthly parking cards can be changed in the app. */
  crm: string
  /** The survey that asks users how they like the app. */
  survey: string
}

/** Partner sites must not share the app's origin, not even in development. This is another name of the same server. */
const LOCAL_PARTNERS = '//partners.localhost/partners'

/** An empty host means the app's own server. */
const LOCAL_HOSTS: Hosts = {
  gateway: '',
  apiManagement: '',
  bucket: '/bucket',
  packages: '/packages',
  analytics: '/reports',
  monitoring: '/reports',
  consumer: LOCAL_PARTNERS,
  events: `${LOCAL_PARTNERS}/events`,
  specialOffer: `${LOCAL_PARTNERS}/special-offers`,
  coupons: `${LOCAL_PARTNERS}/coupons`,
  points: `${LOCAL_PARTNERS}/points`,
  feedback: `${LOCAL_PARTNERS}/feedback`,
  flexibleSpace: `${LOCAL_PARTNERS}/spaces`,
  lease: `${LOCAL_PARTNERS}/lease`,
  crm: '/api/crm',
  questionnaires: `${LOCAL_PARTNERS}/questionnaires`,
  survey: `${LOCAL_PARTNERS}/questionnaires/app`,
}

/**
 * Pages on the app's origin can read its storage, with the user's session in it. In a release, the bucket and the pages
 * of partners must therefore have other origins than the app.
 */
export const HOSTS: PerStage<Hosts> = {
  ...inEveryStage(LOCAL_HOSTS),
  prod: {
    gateway: 'https://gateway.velmora.example',
    apiManagement: 'https://api.velmora.example',
    bucket: 'https://files.velmora.example',
    packages: 'https://packages.velmora.example',
    analytics: 'https://analytics.velmora.example',
    monitoring: 'https://monitoring.velmora.example',
    consumer: 'https://consumer.velmora.example',
    events: 'https://events.velmora.example',
    specialOffer: 'https://offers.velmora.example',
    coupons: 'https://coupons.velmora.example',
    points: 'https://points.velmora.example',
    feedback: 'https://feedback.velmora.example',
    flexibleSpace: 'https://spaces.velmora.example',
    lease: 'https://lease.velmora.example',
    crm: 'https://crm.velmora.example',
    questionnaires: 'https://surveys.velmora.example',
    survey: 'https://surveys.velmora.example/app',
  },
}

/** Serves pictures and animations, the same in all stages. */
export const STATIC_CONTENT_HOST = ''

/** The app's name at the monitoring service. */
export const MONITORING_PROJECT = 'velmora-plus'

export const WECHAT = {
  /** The app's own id at WeChat. */
  appId: 'wx-velmora-plus',
  /** With this address WeChat opens the app again on iPhones. */
  universalLink: 'https://www.velmora.example/app/',
  /** Account id of the product's own mini program. */
  originalId: 'gh_velmora_plus',
  webUrl: 'https://www.velmora.example',
  membershipMiniProgram: 'gh_velmora_on',
  mallMiniProgram: 'gh_velmora_mall',
  /** WeChat's own mini program for water, electricity and property fees. */
  utilitiesMiniProgram: 'gh_wechat_utilities',
}

export const ETCP = {
  testAppId: 'wx_etcp_test',
  appId: 'wx_etcp',
  alipayAppId: '2027000000000001',
}

/** The test account for direct debits, in the stages that have no contracts. */
export const TEST_DIRECT_DEBIT = {
  companyCode: 'PM01',
  merchantAccount: '1600000001',
  institutionId: 'velmora_test',
  cityId: '310000',
  paymentItemIds: { APP: 'test-app', OFFICIAL_ACCOUNT: '', MINI_PROGRAM: 'test-mini-program' },
}

/** Sample ids for the developer page, which test stages have. */
export const TEST_TOOLS = {
  /** A building that accepts walk-in visitors. */
  visitorBuilding: '7b1f0a5c9d3e4826a1c4f7e2b8d06395',
  /** Page of `WECHAT.utilitiesMiniProgram` on which the user signs a direct debit. */
  signingPage:
    'main/guide/guide?from=velmora_test&page=indirect-entrust-sign&company_id=test-app&bill_key=JDE-b-104-0801&city_id=310000',
  orderWithoutInvoice: 'bill-order-5',
  orderWithInvoice: 'bill-order-3',
}

/** The app's id in the app stores, and the pages that a forced update opens. */
export const APP_PACKAGE = {
  id: 'com.velmora.plus',
  appStore: 'itms-apps://itunes.apple.com/app/id0000000001',
  androidUpdatePage: 'https://www.velmora.example/',
}

/** The chat with the customer service in WeChat. */
export const CUSTOMER_SERVICE_CHAT = {
  /** The id of a customer-service account is appended. */
  address: 'https://customer-service.velmora.example/kfid/',
  /** The company's id at WeChat. */
  corpId: 'ww_velmora',
}

export const CUSTOMER_SERVICE_PHONE = '400-820-0001'
export const CUSTOMER_SERVICE_PHONE_DLWA = '400-820-0188'
/** For users whose locker doesn't open. */
export const LOCKER_HOTLINE = '400-820-0005'

/** Sites that have monthly parking policies of their own. */
export const PARKING_POLICY_LBS_IDS = ['1881', '1882']

/** Sites without a membership. Their parking page gets the phone number of the account, not of the member record. */
export const PARKING_WITHOUT_MEMBERSHIP = ['1881', '1882']

/** Zephra tenants renew their monthly parking in the mini program of a parking operator. */
export const MONTHLY_RENTAL = {
  miniProgram: 'gh_monthly_rental',
  /** Ids of car parks at the operator. One project has a car park of its own. */
  testCarPark: 'car-park-test',
  carPark: 'car-park-1',
  ownCarPark: { projectId: '210', carPark: 'car-park-2' },
}

/** Sites whose flexible spaces have texts and a phone number of their own. */
export const SALVERO_SITES: PerStage<string> = {
  ...inEveryStage('5d1c7a90e3b24f68a7c2d904be61f835'),
  dev: '',
}
export const WOL_SITES: PerStage<string> = { ...inEveryStage('c84e2f17b95d4a03861fd7a25e90b3c6'), dev: '' }

/** Position of the flexible spaces, to show on a map. */
export const SPACE_CENTER = { latitude: 31.2304, longitude: 121.4737 }

/** Phone numbers and a copyright line, each appended to the text with this key in all language packs. */
export const TEXT_ENDINGS = {
  'pages.login.copyright': ' VELMORA 2027',
  'pages.packageParking.service.components.parkingCard.tipsContent': CUSTOMER_SERVICE_PHONE,
  'pages.packageProfile.space.detail.callToReserve': '400-820-0002',
  'pages.packageProfile.space.detail.callToReserve28Venue': '400-820-0002',
  'pages.packageProfile.space.detail.WOLCallToReserve': '400-820-0003',
  'pages.packageProfile.space.order.customerNumber': '400-820-0002',
  'pages.packageProfile.space.order.WOLCustomerNumber': '400-820-0003',
}

export interface MallSite {
  lbsId: string
  brandId: string
}

/** Sites of one project that get special treatment. */
export interface FamilySites {
  office: string
  apartment: string
  mall: MallSite
}

export const FLAGSHIP_PROJECT = '100'
export const DLWA_PROJECT = '188'
/** The project whose parking cards are renewed month by month. */
export const MONTH_BY_MONTH_PROJECT = '192'
export const TEST_BRAND_ID = '9000'

export const FLAGSHIP_SITES = inEveryStage<FamilySites>({
  office: '1001',
  apartment: '1002',
  mall: { lbsId: '1003', brandId: '11' },
})
export const RUVO_SITES = inEveryStage<FamilySites>({
  office: '2001',
  apartment: '2002',
  mall: { lbsId: '2003', brandId: '21' },
})
export const ZEO_SITES = inEveryStage<FamilySites>({
  office: '2101',
  apartment: '2102',
  mall: { lbsId: '2103', brandId: '22' },
})

/** Malls with the points programme. Keep the order: the partner's points page knows each mall by its position. */
export const POINTS_SITES = inEveryStage<MallSite[]>(
  Array.from({ length: 10 }, (_, index) => ({ lbsId: String(3001 + index), brandId: '31' })),
)

/** Sites of brands that don't want pop-up advertisements. */
export const POPUP_FREE_SITES = inEveryStage<MallSite[]>([{ lbsId: '2003', brandId: '21' }])

export const MEMBERSHIP_SITES = inEveryStage(['1003', '3001'])
export const MEMBERSHIP_BRANDS = inEveryStage(['31'])

/** A sample position for the first run. */
export const TEST_POSITION = { localLat: 31.2304, localLon: 121.4737 }
