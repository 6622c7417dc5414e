/*
 * All keys of `storage`. A value can only be stored under one of them. A new key belongs either to the user or to
 * the phone.
 */

/** Values of the signed-in user. They are deleted on sign-out, and when another user signs in. */
export const KEYS_OF_USER = [
  // Ids of the user, here and at WeChat
  'PROFILE_ID',
  'OPENID',
  'unionId',
  // The member record, with the points
  'VIPIntegral',
  // Recent searches for a site
  'LBS_SEARCH_RECORDS',
  // Passed from page to page
  'applyAuthList',
  'repairPointInfo',
  'repairSourceBaseData',
  'trackObjDetailData',
  'INVOICE_TITLES',
  'PROPERTY_PAYMENT_COUNTER_ROOM',
  'PROPERTY_PAYMENT_ORDER',
  'PROPERTY_PAYMENT_TRACK_SOURCE',
  'PROPERTY_PAYMENT_TRACK_LIST_103',
  'PROPERTY_PAYMENT_TRACK_PAY_ORDER_200',
] as const

/** Values of the phone. The next user finds them as they are, so they must not contain anything personal. */
type KeyOfPhone =
  // The site of the next start
  | 'DEFAULT_LBS'
  | 'DEFAULT_LBS_ID'
  | 'SITE_CHOSEN'
  | 'SITE_OFFERS'
  | 'ACCESS_FORM'
  // Settings and answers
  | 'CURRENT_LANG'
  | 'LangI18n'
  | 'defaultZoneCode'
  | 'agreeProtocolAndPrivacyPolicy'
  | 'HOME_HEADER_MODE'
  | 'NMBTR_INACTIVE_SHOW_ADVERTISEMENT'
  | 'is_filter'
  // Order numbers only: the user may return before the service has decided
  | 'PAYMENTS_IN_PROGRESS'
  // Where the user came from
  | 'h5Params'
  | 'authFrom'
  | 'QRCODE_TRACK_SOURCE'
  | 'SourceQuestionnaire'
  | 'navigate_time_points'
  // The device, and the stage of a test version
  | 'DEVICE_ID'
  | 'INSTALLED'
  | 'CLOCK_AHEAD'
  | 'DEVICE_ANSWERS'
  | 'STAGE_SELECCTED'
  | 'SITE_SELECTED'
  | 'KEY_WX_FEE_MP_ENV'

/** Their own modules delete what belongs to the user. */
type BuiltKey = 'ANALYTICS_USER' | `secure:${string}` | `zCA_${string}`

export type StorageKey = (typeof KEYS_OF_USER)[number] | KeyOfPhone | BuiltKey
