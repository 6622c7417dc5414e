/*
 * What a deployment sets: addresses, ids and phone numbers. The values here fit the local gateway, whose sample
 * world is built from the same ids.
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
  /** Hears of errors, and of how the app runs. */
  monitoring: string
  /** Web pages for consumers, among them those for parking. */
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

/** Partners have an origin of their own here, too; both names lead to the server that serves the app. */
const LOCAL_PARTNERS = '//partners.localhost/partners'

/** An empty host is the one that serves the app. */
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

/** Whoever shares the app's origin can read what it stores, so in a release these hosts have origins of their own. */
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
  /** Leads from WeChat back into the app on iPhones. */
  universalLink: 'https://www.velmora.example/app/',
  /** Account id of the product's own mini program. */
  originalId: 'gh_velmora_plus',
  webUrl: 'https://www.velmora.example',
  membershipMiniProgram: 'gh_velmora_on',
  mallMiniProgram: 'gh_velmora_mall',
  /** WeChat's own, for water, electricity and property fees. */
  utilitiesMiniProgram: 'gh_wechat_utilities',
}

export const ETCP = {
  testAppId: 'wx_etcp_test',
  appId: 'wx_etcp',
  alipayAppId: '2027000000000001',
}

/** The test account of direct debits, for the stages without contracts of their own. */
export const TEST_DIRECT_DEBIT = {
  companyCode: 'PM01',
  merchantAccount: '1600000001',
  institutionId: 'velmora_test',
  cityId: '310000',
  paymentItemIds: { APP: 'test-app', OFFICIAL_ACCOUNT: '', MINI_PROGRAM: 'test-mini-program' },
}

/** What the developer page tries out in the test stages. */
export const TEST_TOOLS = {
  /** Takes walk-in visitors. */
  visitorBuilding: '7b1f0a5c9d3e4826a1c4f7e2b8d06395',
  /** Where WeChat's mini program for fees lets the user sign a direct debit. */
  signingPage:
    'main/guide/guide?from=velmora_test&page=indirect-entrust-sign&company_id=test-app&bill_key=JDE-b-104-0801&city_id=310000',
  orderWithoutInvoice: 'bill-order-5',
  orderWithInvoice: 'bill-order-3',
}

/** The app's name at the app stores, and where a forced update leads. */
export const APP_PACKAGE = {
  id: 'com.velmora.plus',
  appStore: 'itms-apps://itunes.apple.com/app/id0000000001',
  androidUpdatePage: 'https://www.velmora.example/',
}

/** The chat with the customer service in WeChat. */
export const CUSTOMER_SERVICE_CHAT = {
  /** Leads to the chat when the id of a customer-service account follows. */
  address: 'https://customer-service.velmora.example/kfid/',
  /** The company's id at WeChat. */
  corpId: 'ww_velmora',
}

export const CUSTOMER_SERVICE_PHONE = '400-820-0001'
export const CUSTOMER_SERVICE_PHONE_DLWA = '400-820-0188'
/** Who helps when a locker doesn't open. */
export const LOCKER_HOTLINE = '400-820-0005'

/** Sites that have monthly parking policies of their own. */
export const PARKING_POLICY_LBS_IDS = ['1881', '1882']

/** Sites without a membership: there the user's account, not his member record, says who parks. */
export const PARKING_WITHOUT_MEMBERSHIP = ['1881', '1882']

/** Where members of the Zephra houses renew their monthly rent: a parking operator's mini program. */
export const MONTHLY_RENTAL = {
  miniProgram: 'gh_monthly_rental',
  /** The car park's id at the operator; one project has its own. */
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

/** Where the flexible spaces are, for the way there. */
export const SPACE_CENTER = { latitude: 31.2304, longitude: 121.4737 }

/** Numbers and lines that complete texts of the language packs. */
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

/** The sites of one project family that get special treatment. */
export interface FamilySites {
  office: string
  apartment: string
  mall: MallSite
}

export const FLAGSHIP_PROJECT = '100'
export const DLWA_PROJECT = '188'
/** Its parking cards are renewed month by month. */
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

/** Malls whose points have a web page of their own, in the order of its `type`. */
export const POINTS_SITES = inEveryStage<MallSite[]>(
  Array.from({ length: 10 }, (_, index) => ({ lbsId: String(3001 + index), brandId: '31' })),
)

/** Their brands want no pop-up advertisements. */
export const POPUP_FREE_SITES = inEveryStage<MallSite[]>([{ lbsId: '2003', brandId: '21' }])

export const MEMBERSHIP_SITES = inEveryStage(['1003', '3001'])
export const MEMBERSHIP_BRANDS = inEveryStage(['31'])

/** Where the first run looks for sites while it is tried out without a position. */
export const TEST_POSITION = { localLat: 31.2304, localLon: 121.4737 }
