import { environment } from '@/environment'
import type { FieldOf, PageName } from './pages'

type Route = {
  [Name in PageName]: { page: Name; fields?: Partial<Record<FieldOf<Name>, string>>; needLogin?: true }
}[PageName]

/**
 * Names for the features that the home and other pages open. A name leads to a page, with its own fields if several names
 * share one. With `needLogin`, the user has to sign in first. Pages that are opened by their address don't require that.
 */
export const NAMED_ROUTES = {
  home: { page: 'home/home' },
  account: { page: 'account/account' },
  serviceIntroduction: { page: 'account/service-introduction' },
  login: { page: 'login/choose-login' },
  updateUserinfo: { page: 'login/complete-profile' },
  smsLogin: { page: 'login/login' },
  memberAgreement: { page: 'agreement/agreement', fields: { type: 'protocol' } },
  privateAgreement: { page: 'agreement/agreement', fields: { type: 'privacy' } },
  chooseProject: { page: 'project/choose-project' },
  ftueChooseProject: { page: 'project/first-project' },
  notifycation: { page: 'message/message-list', needLogin: true },
  robotIntegral: { page: 'robot/robot-points' },
  invitation: { page: 'visitor/invitation-list', needLogin: true },
  visitorApply: { page: 'visitor/visit-application' },
  repair: { page: 'repair/repair-home', needLogin: true },
  space: { page: 'space/space-list' },
  billPayment: { page: 'property-fee/bill-list', needLogin: true },
  billPaymentRecord: { page: 'property-fee/payment-records', needLogin: true },
  billOrderDetail: { page: 'property-fee/order-detail', needLogin: true },
  parking: { page: 'monthly-parking/card-home', needLogin: true },
  parkingApproval: { page: 'monthly-parking/card-review', needLogin: true },
  parkingFeeWebView: { page: 'partner/parking-fee', needLogin: true },
  residenceManage: { page: 'household/household', needLogin: true },
  addIdentity: { page: 'identity/bind-identity', needLogin: true },
  addIdentityEntry: { page: 'identity/identity-list', needLogin: true },
  bindParkingLot: { page: 'property-fee/bind-parking-space', needLogin: true },
  tempInvite: {
    page: 'visitor/temporary-visitor-form',
    fields: { format: 'MARKET_OFFICE', type: 'temporary' },
  },
  visitor: { page: 'visitor/visitor-pass' },
  temporaryVisitor: { page: 'visitor/temporary-visitor-pass' },
  spacePayment: { page: 'space/confirm-booking', needLogin: true },
  qrcode: { page: 'pass-code/pass-code', needLogin: true },
  meetingInvitation: { page: 'space/meeting-invitation', needLogin: true },
  garbageClassify: { page: 'environment/garbage', needLogin: true },
  environmentalQuality: { page: 'environment/air-quality', needLogin: true },
  autoPoints: { page: 'points/earn-points', needLogin: true },
  coupon: { page: 'partner/coupons', fields: { url: '/pages/coupon/index' } },
  personalUpdateName: { page: 'account/change-name', needLogin: true },
  locker: { page: 'locker/locker', needLogin: true },
  lockerList: { page: 'locker/locker-list', needLogin: true },
  applyList: { page: 'application/application-list', needLogin: true },
  applyLaunch: { page: 'application/new-application', needLogin: true },
  applySuccess: { page: 'application/application-sent', needLogin: true },
  applyDetail: { page: 'application/application-detail', needLogin: true },
  feedback: { page: 'partner/feedback', needLogin: true },
  monthlyRenewal: { page: 'monthly-parking/zephra-renewal' },
  specialOffer: { page: 'partner/special-offers', needLogin: true },
  visitorCredentials: { page: 'visitor/visitor-credentials', needLogin: true },
  membershipBenefits: { page: 'reservation/reservation-list' },
  leaseH5: { page: 'partner/lease', needLogin: true },
  leasePayment: { page: 'partner/lease-payment', needLogin: true },
  nursingRoom: {
    page: 'partner/spaces',
    fields: { url: `${environment.FLEXIBLE_H5_URL}/pages/maternal/index` },
    needLogin: true,
  },
} as const satisfies Record<string, Route>

export type RouteName = keyof typeof NAMED_ROUTES

export const isRouteName = (name = ''): name is RouteName => Object.hasOwn(NAMED_ROUTES, name)
