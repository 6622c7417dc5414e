import { environment } from '@/environment'

export interface NamedRoute {
  /** What the page is, for whoever reads this table. */
  name: string
  /** The page's address, which may carry a fixed query. */
  url: string
  needLogin: boolean
}

/**
 * Pages open one another by these names. Whoever looks a name up by its address takes the first that fits, so the
 * order counts. Some names lead to pages that the app no longer has; opening them does nothing.
 */
export const NAMED_ROUTES = {
  home: { name: '主页', url: '/pages/tabbar/home/home', needLogin: false },
  account: { name: '我的', url: '/pages/account/account', needLogin: false },
  serviceIntroduction: {
    name: '服务介绍',
    url: '/pages/package-profile/service-introduction/index',
    needLogin: false,
  },
  login: { name: '登录', url: '/pages/package-login/select', needLogin: false },
  updateUserinfo: {
    name: '完善信息',
    url: '/pages/package-profile/personal-info/personal-info',
    needLogin: false,
  },
  smsLogin: { name: '登录', url: '/pages/login/login', needLogin: false },
  memberAgreement: {
    name: '会员协议',
    url: '/pages/tabbar/general/protocol?type=protocol',
    needLogin: false,
  },
  privateAgreement: {
    name: '隐私协议',
    url: '/pages/tabbar/general/protocol?type=privacy',
    needLogin: false,
  },
  chooseProject: { name: '选择楼盘', url: '/pages/tabbar/general/choose-project', needLogin: false },
  ftueChooseProject: {
    name: 'FTUE选择楼盘',
    url: '/pages/tabbar/general/ftue-choose-project',
    needLogin: false,
  },
  notifycation: { name: '通知和消息', url: '/pages/account/message-list', needLogin: true },
  robotIntegral: { name: '环境信息', url: '/pages/package-profile/robot-integral/index', needLogin: false },
  invitation: { name: '访客邀请', url: '/pages/access/my-access-list/my-access-list', needLogin: true },
  visitorApply: { name: '拜访申请', url: '/pages/access/visitor-apply/visitor-apply', needLogin: false },
  activity: { name: '热门活动', url: '/pages/package-community/activity', needLogin: false },
  repair: { name: '我的报修', url: '/pages/package-repair/index/index', needLogin: true },
  space: { name: '灵活空间', url: '/pages/package-profile/space/space', needLogin: false },
  billPayment: {
    name: '物业缴费',
    url: '/pages/package-profile/property-payment/bill-list',
    needLogin: true,
  },
  billPaymentRecord: {
    name: '缴费记录',
    url: '/pages/package-profile/property-payment/payment-record',
    needLogin: true,
  },
  billOrderDetail: {
    name: '订单详情',
    url: '/pages/package-profile/property-payment/order-detail',
    needLogin: true,
  },
  directDebit: { name: '代扣签约', url: '/pages/weixin-h5/direct-debit', needLogin: false },
  parking: { name: '泊车缴费', url: '/pages/package-parking/service', needLogin: true },
  parkingApproval: { name: '月泊审批', url: '/pages/package-parking/management', needLogin: true },
  parkingFeeWebView: {
    name: '临时停车',
    url: '/pages/package-parkingFee/parkingFeeWebView',
    needLogin: true,
  },
  superShopping: { name: '小美团', url: '/pages/package-parkingFee/superShopping', needLogin: true },
  residenceManage: { name: '住户管理', url: '/pages/residence/list', needLogin: true },
  addIdentity: {
    name: '身份认证',
    url: '/pages/package-profile/user-auth/bind-auth/bind-auth',
    needLogin: true,
  },
  addIdentityEntry: {
    name: '身份认证入口',
    url: '/pages/package-profile/user-auth/my-auth/my-auth',
    needLogin: true,
  },
  bindParkingLot: {
    name: '绑定车位',
    url: '/pages/package-profile/bind-parking-space/bind-parking-space',
    needLogin: true,
  },
  robotFoodDelivery: { name: '机器人送餐', url: '/pages/robot/index?type=foodDelivery', needLogin: true },
  robotRecovery: { name: '机器人回收', url: '/pages/robot/index?type=recovery', needLogin: true },
  tempInvite: {
    name: '临时访客',
    url: '/pages/access/temporary-visitor/temporary-visitor-msg?format=MARKET_OFFICE&type=temporary',
    needLogin: false,
  },
  visitor: { name: '访客邀请函', url: '/pages/access/visitor/visitor', needLogin: false },
  temporaryVisitor: {
    name: '临时访客邀请函',
    url: '/pages/access/temporary-visitor/visitor',
    needLogin: false,
  },
  signUp: { name: '全部报名', url: '/pages/package-community/sign-up', needLogin: true },
  spacePayment: {
    name: '灵活空间预约确认',
    url: '/pages/package-profile/space/payment/payment',
    needLogin: true,
  },
  homeMBTR: { name: '澜湾首页', url: '/pages/tabbar/home/home-mbtr', needLogin: false },
  qrcode: { name: '通行码', url: '/pages/tabbar/qrcode/index', needLogin: true },
  meetingInvitation: {
    name: '邀请详情',
    url: '/pages/package-profile/travel/meeting-invitation-detail/meeting-invitation-detail',
    needLogin: true,
  },
  garbageClassify: {
    name: '垃圾分类',
    url: '/pages/package-profile/garbage-classify/index',
    needLogin: true,
  },
  environmentalQuality: { name: '环境质量', url: '/pages/package-profile/env-info/index', needLogin: true },
  autoPoints: { name: '自助积分', url: '/pages/points/self-service-points', needLogin: true },
  coupon: { name: '领券中心', url: '/pages/webView/couponH5?url=/pages/coupon/index', needLogin: false },
  scanPay: { name: '扫码支付H5', url: '/pages/weixin-h5/pay', needLogin: false },
  personalUpdateName: {
    name: '修改名称',
    url: '/pages/package-profile/personal-detail/personal-update',
    needLogin: true,
  },
  locker: { name: '储物柜', url: '/pages/package-profile/locker/locker', needLogin: true },
  lockerList: { name: '申请记录', url: '/pages/package-profile/locker/locker-list', needLogin: true },
  applyList: { name: '服务申请列表', url: '/pages/package-apply/apply-list', needLogin: true },
  applyLaunch: { name: '服务申请发起', url: '/pages/package-apply/apply-launch', needLogin: true },
  applySuccess: { name: '服务申请成功', url: '/pages/package-apply/apply-success', needLogin: true },
  applyDetail: { name: '服务申请详情', url: '/pages/package-apply/apply-detail', needLogin: true },
  feedback: { name: '意见反馈', url: '/pages/webView/feedbackH5', needLogin: true },
  monthlyRenewal: { name: '续费月租', url: '/pages/package-parking/parking-zephra', needLogin: false },
  specialOffer: { name: '优惠买单', url: '/pages/webView/specialOfferH5', needLogin: true },
  visitorCredentials: {
    name: '访客凭证',
    url: '/pages/access/visitor-credentials/visitor-credentials',
    needLogin: true,
  },
  membershipBenefits: { name: '会员预约', url: '/pages/membershipBenefits/index', needLogin: false },
  leaseH5: { name: '会员预约', url: '/pages/webView/leaseH5', needLogin: true },
  leasePayment: { name: '会员预约', url: '/pages/webView/leasePayment', needLogin: true },
  nursingRoom: {
    name: '母婴室',
    url: `/pages/webView/zephraSpaceH5?url=${environment.FLEXIBLE_H5_URL}/pages/maternal/index`,
    needLogin: true,
  },
} satisfies Record<string, NamedRoute>

export type RouteName = keyof typeof NAMED_ROUTES
