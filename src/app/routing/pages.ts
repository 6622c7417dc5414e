import type { PageOptions } from '@/platform/pages'

/** The address of a page, and how its window behaves. */
export interface PageRow extends Omit<PageOptions, 'path'> {
  /** Used by links, shared cards and reports, so it must never change. */
  address: string
  /** The fields that the page reads from its address. */
  fields?: readonly string[]
  /** Only for pages with a native bar. All others have their titles in the language packs. */
  englishTitle?: string
}

/**
 * All pages of the app. The name is the place of the file in `src/pages`: 'repair/repair-list' is
 * `repair/repair-list.vue`.
 */
export const PAGES = {
  'home/home': {
    address: 'pages/tabbar/home/home',
    title: 'Home',
    tab: true,
    fields: ['lbsId', 'is_yogo_locker'],
  },
  'pass-code/pass-code': { address: 'pages/tabbar/qrcode/index', title: '通行二维码', tab: true },
  'pass-code/usual-floor': { address: 'pages/tabbar/qrcode/change-passage-default', title: '常用楼层' },
  'network/network-error': {
    address: 'pages/tabbar/network-error',
    title: '',
    fields: ['fromPage', 'params', 'page', 'query'],
  },
  'project/choose-project': {
    address: 'pages/tabbar/general/choose-project',
    title: '切换位置',
    fields: ['authCode'],
  },
  'project/search-project': {
    address: 'pages/tabbar/general/search-location',
    title: '搜索',
    fields: ['filter_format'],
  },
  'project/first-project': {
    address: 'pages/tabbar/general/ftue-choose-project',
    title: '切换位置',
    fields: ['projectId'],
  },
  'project/loading-animation': {
    address: 'pages/tabbar/general/loading-animation',
    title: 'loading',
    fields: ['formate'],
  },
  'agreement/agreement': {
    address: 'pages/tabbar/general/protocol',
    title: '会员协议 隐私政策',
    fields: ['type', 'brandId', 'lbsId', 'isAsked'],
  },
  'account/account': { address: 'pages/account/account', title: '个人中心', tab: true },
  'account/developing': {
    address: 'pages/account/developing',
    title: '',
    fields: ['title', 'isNeedTranslate'],
  },
  'account/settings': { address: 'pages/account/setup', title: '' },
  'account/dev-tools': { address: 'pages/account/dev-tools', title: 'Dev Tools' },
  'account/bind-phone': {
    address: 'pages/common/bindphone/bindphone',
    title: '绑定手机号',
    fields: ['type'],
  },
  'account/phone-code': {
    address: 'pages/common/codephone/codephone',
    title: '手机验证呀',
    fields: ['type', 'phone'],
  },
  'account/service-introduction': {
    address: 'pages/package-profile/service-introduction/index',
    title: 'Velmora+服务介绍',
  },
  'account/personal-detail': {
    address: 'pages/package-profile/personal-detail/personal-detail',
    title: '个人资料',
  },
  'account/change-name': {
    address: 'pages/package-profile/personal-detail/personal-update',
    title: '设置名字',
    fields: ['type'],
  },
  'account/change-email': {
    address: 'pages/package-profile/personal-detail/personal-email',
    title: '设置邮箱',
  },
  'account/security': {
    address: 'pages/package-profile/account-security/security-list',
    title: '账号与安全',
  },
  'account/change-phone': {
    address: 'pages/package-profile/account-security/rephone/rephone',
    title: '账号与安全',
    fields: ['type'],
  },
  'account/change-password': {
    address: 'pages/package-profile/account-security/repassword/repassword',
    title: '更改密码',
    fields: ['type'],
  },
  'account/statement': { address: 'pages/package-profile/statement/statement', title: '沐岚会+VMRDLTO' },
  'account/language': { address: 'pages/package-profile/language-switch/language-switch', title: '语言切换' },
  'message/message': {
    address: 'pages/account/message',
    title: '公告详情',
    fields: ['type', 'id', 'noticeId'],
  },
  'message/message-list': { address: 'pages/account/message-list', title: '通知及消息列表' },
  'login/login': {
    address: 'pages/login/login',
    title: '登录',
    fields: ['from', 'format', 'fromPage'],
  },
  'login/choose-login': {
    address: 'pages/package-login/select',
    title: '登录',
    // The fields of all pages that can be opened again.
    fields: [
      'from',
      'format',
      'fromPage',
      'url',
      'lbsId',
      'mallId',
      'groupId',
      'id',
      'fun',
      'pageType',
      'channelId',
      'spaceType',
      'params',
    ],
  },
  'login/complete-profile': {
    address: 'pages/package-profile/personal-info/personal-info',
    title: '个人信息',
  },
  'household/household': {
    address: 'pages/residence/list',
    title: '住户管理',
    fields: ['roomId', 'lbsId', 'page'],
  },
  'household/face-photo': {
    address: 'pages/residence/residenceFaceUpload',
    title: '人脸上传',
    fields: ['roomUserId'],
  },
  'result/success': {
    address: 'pages/common/successpage/successpage',
    title: '操作成功',
    fields: ['type', 'backDelta', 'pagetype', 'id'],
  },
  'result/payment-success': {
    address: 'pages/common/successpage/success-pay',
    title: '支付成功',
    fields: ['type', 'id', 'info', 'title', 'backDelta'],
  },
  'result/payment-in-progress': {
    address: 'pages/common/successpage/pay-in-progress',
    title: '支付中',
    fields: ['type', 'id', 'info', 'title', 'correlationId'],
  },
  'result/payment-failed': {
    address: 'pages/common/fail-page/fail-page',
    title: '支付失败',
    fields: ['type', 'info', 'backDelta'],
  },
  'repair/repair-success': {
    address: 'pages/common/successpage/repair-successpage',
    title: '操作成功',
    fields: ['type', 'backDelta'],
  },
  'repair/new-repair': { address: 'pages/repair/creat-repair/creat-repair', title: '发起报修' },
  'repair/book-repair': { address: 'pages/repair/book-repair/book-repair', title: '报修预约' },
  'repair/repair-detail': {
    address: 'pages/repair/detail-repair/detail-repair',
    title: '报修订单详情',
    fields: ['id', 'messageId'],
  },
  'repair/rate-repair': {
    address: 'pages/repair/evaluate-repair/evaluate-repair',
    title: '发表评论',
    fields: ['id', 'backDeltas'],
  },
  'repair/repair-home': { address: 'pages/package-repair/index/index', title: '物业报修' },
  'repair/repair-list': { address: 'pages/package-repair/list/list', title: '查看订单' },
  'repair/price-list': { address: 'pages/package-repair/price/category', title: '参考报价' },
  'repair/price-detail': {
    address: 'pages/package-repair/price/detail',
    title: '收费标准',
    fields: ['name', 'code'],
  },
  'web/web-page': { address: 'pages/common/webview/webview', title: '', nativeBar: true, fields: ['url'] },
  'web/rich-text': {
    address: 'pages/common/rich-text/rich-text',
    title: 'H5',
    fields: ['adId', 'cms', 'source_type', 'source_id', 'source_name'],
  },
  'visitor/invite': {
    address: 'pages/access/access-add/access-add',
    title: '添加访客邀请',
    fields: ['id'],
  },
  'visitor/invitation': {
    address: 'pages/access/access-detail/access-detail',
    title: '邀请访客详情',
    fields: ['id', 'backDelta'],
  },
  'visitor/invitation-list': {
    address: 'pages/access/my-access-list/my-access-list',
    title: '邀请历史',
    fields: ['source_type', 'source_id', 'source_name'],
  },
  'visitor/all-invitations': {
    address: 'pages/access/my-access-list/my-access-list-all',
    title: '全部邀请历史',
  },
  'visitor/visitor-pass': {
    address: 'pages/access/visitor/visitor',
    title: '访客邀请码展示',
    fields: ['f', 'id', 'vid', 'format', 'isuser', 'ismbtr'],
  },
  'visitor/temporary-visitor-form': {
    address: 'pages/access/temporary-visitor/temporary-visitor-msg',
    title: '临时访客信息录入',
    fields: ['id', 'format', 'type', 'source_type', 'source_id', 'source_name'],
  },
  'visitor/temporary-visitor-pass': {
    address: 'pages/access/temporary-visitor/visitor',
    title: '临时访客邀请码展示',
    fields: ['f', 'type', 'id', 'buildingId'],
  },
  'visitor/visit-application': {
    address: 'pages/access/visitor-apply/visitor-apply',
    title: '企业拜访申请',
    fields: ['invitationCode'],
  },
  'visitor/visitor-credentials': {
    address: 'pages/access/visitor-credentials/visitor-credentials',
    title: '访客凭证',
  },
  'monthly-parking/card-review': { address: 'pages/package-parking/management', title: '月泊管理' },
  'monthly-parking/card-home': { address: 'pages/package-parking/service', title: '泊车缴费' },
  'partner/monthly-parking': {
    address: 'pages/package-parking/webview',
    title: '泊车缴费',
    englishTitle: 'Parking',
    nativeBar: true,
    fields: ['orderNo', 'format', 'firstPage', 'secondPage', 'pages', 'pageEvent', 'sceneType'],
  },
  'monthly-parking/card-application': { address: 'pages/package-parking/application', title: '月泊卡申请' },
  'monthly-parking/application-detail': {
    address: 'pages/package-parking/application-detail',
    title: '申请详情',
    fields: ['orderNo', 'sceneType'],
  },
  'monthly-parking/card-renewal': {
    address: 'pages/package-parking/renewApplication',
    title: '月泊卡续租申请',
    fields: ['orderNo', 'cardNo'],
  },
  'monthly-parking/card-change': {
    address: 'pages/package-parking/editnewApplication',
    title: '月泊卡变更申请',
    fields: ['orderNo', 'cardNo'],
  },
  'monthly-parking/application-result': {
    address: 'pages/package-parking/result',
    title: '提交结果',
    fields: ['orderNo', 'sceneType'],
  },
  'monthly-parking/introduction': {
    address: 'pages/package-parking/introduction',
    title: '月泊卡介绍',
    fields: ['forward'],
  },
  'monthly-parking/input-plate': {
    address: 'pages/package-parking/input-plate',
    title: '输入车牌号',
    fields: ['orderNo', 'cardNo'],
  },
  'partner/monthly-parking-payment': { address: 'pages/package-parking/payment', title: '支付中' },
  'monthly-parking/zephra-renewal': {
    address: 'pages/package-parking/parking-zephra',
    title: '续费月租',
    fields: ['source_type', 'source_id', 'source_name'],
  },
  'monthly-parking/order-list': {
    address: 'pages/package-order/orders',
    title: '我的订单',
    fields: ['lbsId'],
  },
  'partner/monthly-parking-order': {
    address: 'pages/package-order/parking-order-detail',
    title: '月泊订单详情',
    fields: ['orderNo', 'pageEvent', 'sceneType'],
  },
  'partner/parking-fee': {
    address: 'pages/package-parkingFee/parkingFeeWebView',
    title: '临时停车',
    englishTitle: 'Temporary parking',
    nativeBar: true,
    barColor: '#FAFBFF',
    fields: ['format', 'fromPage', 'lbsId', 'loginCount', 'isLogin', 'unlicensed', 'vehicleNo'],
  },
  'partner/parking-fee-payment': {
    address: 'pages/package-parkingFee/payment',
    title: '临时停车',
    englishTitle: 'Temporary parking',
    nativeBar: true,
  },
  'partner/etcp-payment': {
    address: 'pages/package-parkingFee/etcpPayment',
    title: '临时停车',
    englishTitle: 'Temporary parking',
    nativeBar: true,
  },
  'partner/file': {
    address: 'pages/package-parkingFee/file',
    title: '文件',
    englishTitle: 'File',
    nativeBar: true,
  },
  'partner/auto-jump': {
    address: 'pages/package-parkingFee/autoJump',
    title: '正在前往…',
    englishTitle: 'On the way…',
    nativeBar: true,
  },
  'robot/agreement-list': { address: 'pages/robot/agreement-list', title: '机器人服务', fields: ['type'] },
  'robot/robot-points': { address: 'pages/package-profile/robot-integral/index', title: '我的积分' },
  'vehicle/vehicle-list': { address: 'pages/package-profile/vehicle/vehicles', title: '车辆信息' },
  'vehicle/add-vehicle': {
    address: 'pages/package-profile/vehicle/vehicle-add',
    title: '绑定车牌号',
  },
  'property-fee/parking-space': {
    address: 'pages/package-profile/bind-parking-space/parking-space',
    title: '车位信息',
  },
  'property-fee/bind-parking-space': {
    address: 'pages/package-profile/bind-parking-space/bind-parking-space',
    title: '绑定车位',
    fields: ['fromHome', 'fromList'],
  },
  'property-fee/bill-list': {
    address: 'pages/package-profile/property-payment/bill-list',
    title: '物业缴费',
    fields: ['source_type', 'source_id', 'source_name', 'roomId', 'fromCounter', 'authAdd', 'fromAuthAdd'],
  },
  'property-fee/entry': { address: 'pages/package-profile/property-payment/index', title: 'VELMORA+' },
  'property-fee/order-detail': {
    address: 'pages/package-profile/property-payment/order-detail',
    title: '订单详情',
    fields: ['pageType', 'orderNo', 'is_select_all'],
  },
  'property-fee/payment-records': {
    address: 'pages/package-profile/property-payment/payment-record',
    title: '缴费记录',
    fields: ['buildingId', 'roomId'],
  },
  'property-fee/payment-result': {
    address: 'pages/package-profile/property-payment/pay-result',
    title: '支付成功',
    fields: ['orderNo'],
  },
  'property-fee/direct-debit': {
    address: 'pages/package-profile/property-payment/weixin-direct-debits',
    title: '',
    fields: ['from', 'company_id', 'bill_key', 'city_id', 'room_id'],
  },
  'identity/choose-identity': {
    address: 'pages/package-profile/user-auth/choose-auth/choose-auth',
    title: '身份认证',
    fields: ['sourceData'],
  },
  'identity/identity-list': {
    address: 'pages/package-profile/user-auth/my-auth/my-auth',
    title: '身份认证',
    fields: ['fromPage', 'id'],
  },
  'identity/bind-identity': {
    address: 'pages/package-profile/user-auth/bind-auth/bind-auth',
    title: '身份认证',
    fields: ['type', 'sourceData', 'authMethod', 'id', 'tenantId', 'fromHome', 'toPage', 'source'],
  },
  'identity/company-search': {
    address: 'pages/package-profile/user-auth/bind-auth/company-search',
    title: '企业搜索',
    fields: ['format', 'sourceData', 'id'],
  },
  'identity/verify-email': {
    address: 'pages/package-profile/user-auth/bind-auth/email-auth',
    title: '邮箱身份认证',
    fields: ['tenantId', 'id', 'sourceData'],
  },
  'identity/binding-result': {
    address: 'pages/package-profile/user-auth/bind-auth/success-auth',
    title: '身份认证',
    fields: ['backDelta', 'bindType', 'sourcePageType', 'roomId'],
  },
  'environment/air-quality': { address: 'pages/package-profile/env-info/index', title: '环境信息' },
  'environment/garbage': { address: 'pages/package-profile/garbage-classify/index', title: '垃圾分类' },
  'space/space-list': {
    address: 'pages/package-profile/space/space',
    title: '灵活空间',
    fields: ['lbsId'],
  },
  'space/space-detail': {
    address: 'pages/package-profile/space/detail/detail',
    title: '空间详情',
    fields: ['id', 'selectedDate', 'uiType', 'lbsId'],
  },
  'space/confirm-booking': {
    address: 'pages/package-profile/space/payment/payment',
    title: '确认支付信息',
    fields: [
      'flexibleSpaceId',
      'reserveDate',
      'reserveHours',
      'reserveStartTimeNode',
      'reserveEndTimeNode',
      'type',
      'isContainsVipRoom',
      'showHalfHourType',
    ],
  },
  'space/rules': { address: 'pages/package-profile/space/statement/statement', title: '使用须知' },
  'space/order-list': { address: 'pages/package-profile/space/order/list', title: '我的订单' },
  'space/order-detail': {
    address: 'pages/package-profile/space/order/detail',
    title: '订单详情',
    fields: ['orderNo', 'status'],
  },
  'space/call-concierge': {
    address: 'pages/package-profile/space/call-concierge/call-concierge',
    title: '呼叫礼宾',
    fields: ['orderNo'],
  },
  'space/concierge-called': {
    address: 'pages/package-profile/space/call-concierge-result/call-concierge-result',
    title: '呼叫礼宾',
    fields: ['orderNo'],
  },
  'space/rate-order': {
    address: 'pages/package-profile/space/order/evaluate',
    title: '满意度调查',
    fields: ['orderNo', 'mobile', 'isEvaluated', 'projectId'],
  },
  'space/rating-sent': { address: 'pages/package-profile/space/order/evaluate-success', title: '反馈成功' },
  'space/meeting-invitation': {
    address: 'pages/package-profile/travel/meeting-invitation-detail/meeting-invitation-detail',
    title: '邀请详情',
    fields: ['orderNo', 'id', 'pageType', 'hasInvitation'],
  },
  'space/meeting-pass': {
    address: 'pages/package-profile/travel/pass-code/pass-code',
    title: '通行码',
    fields: ['orderNo', 'location', 'orderStartTime'],
  },
  'invoice/request-invoice': {
    address: 'pages/package-profile/invoice/invoicing',
    title: '申请开票',
    fields: ['orderDetail', 'orderType', 'sourceData'],
  },
  'invoice/invoice-detail': {
    address: 'pages/package-profile/invoice/result',
    title: '发票详情',
    fields: ['orderNo', 'orderType', 'sourceData'],
  },
  'invoice/choose-title': {
    address: 'pages/package-profile/invoice/choose-title',
    title: '选择发票抬头',
    fields: ['orderDetail', 'orderType', 'sourceData'],
  },
  'locker/locker': { address: 'pages/package-profile/locker/locker', title: '储物柜', fields: ['q'] },
  'locker/locker-list': {
    address: 'pages/package-profile/locker/locker-list',
    title: '申请记录',
  },
  'partner/events': {
    address: 'pages/webView/eventH5',
    title: '热门活动',
    englishTitle: 'Events',
    nativeBar: true,
    barColor: '#F4F7FF',
    fields: [
      'format',
      'fromPage',
      'url',
      'mallId',
      'groupId',
      'id',
      'fun',
      'pageType',
      'channelId',
      'activityRecordId',
      'payMsg',
    ],
  },
  'partner/coupons': {
    address: 'pages/webView/couponH5',
    title: '卡券中心',
    englishTitle: 'Coupons',
    nativeBar: true,
    barColor: '#F4F7FF',
    fields: ['format', 'fromPage', 'url', 'lbsId', 'id', 'fun', 'couponCode', 'couponBatchId', 'payMsg'],
  },
  'partner/points-mall-payment': {
    address: 'pages/webView/pointsMallPayment',
    title: '订单支付',
    englishTitle: 'Payment',
    nativeBar: true,
    barColor: '#F4F7FF',
  },
  'partner/lucky-draw': {
    address: 'pages/webView/luckyDraw',
    title: '正在前往…',
    englishTitle: 'On the way…',
    nativeBar: true,
    barColor: '#F4F7FF',
  },
  'partner/payment': { address: 'pages/webView/payment', title: '', nativeBar: true },
  'partner/questionnaire': {
    address: 'pages/webView/questionnaire',
    title: '',
    nativeBar: true,
    fields: ['type'],
  },
  'partner/feedback': {
    address: 'pages/webView/feedbackH5',
    title: '意见反馈',
    englishTitle: 'Feedback',
    nativeBar: true,
    barColor: '#F4F7FF',
    fields: ['page', 'query', 'lbsId'],
  },
  'partner/spaces': {
    address: 'pages/webView/zephraSpaceH5',
    title: '空间预定',
    englishTitle: 'Book a space',
    nativeBar: true,
    barColor: '#F4F7FF',
    fields: ['url', 'spaceType', 'lbsId', 'payCallbackUrl'],
  },
  'partner/space-payment': {
    address: 'pages/webView/zephraSpaceH5Payment',
    title: '空间支付',
    englishTitle: 'Payment',
    nativeBar: true,
    barColor: '#F4F7FF',
  },
  'partner/special-offers': {
    address: 'pages/webView/specialOfferH5',
    title: '优惠买单',
    englishTitle: 'Special offers',
    nativeBar: true,
    barColor: '#F4F7FF',
  },
  'partner/special-offer-payment': {
    address: 'pages/webView/specialOfferPayment',
    title: '优惠买单',
    englishTitle: 'Special offers',
    nativeBar: true,
    barColor: '#F4F7FF',
  },
  'partner/lease': {
    address: 'pages/webView/leaseH5',
    title: '会员预约',
    englishTitle: 'Member bookings',
    nativeBar: true,
    barColor: '#F4F7FF',
    fields: ['page', 'query'],
  },
  'partner/lease-payment': {
    address: 'pages/webView/leasePayment',
    title: '',
    nativeBar: true,
    barColor: '#F4F7FF',
  },
  'points/points-history': { address: 'pages/points/points-detail', title: '积分明细' },
  'points/earn-points': {
    address: 'pages/points/self-service-points',
    title: '自助积分',
    fields: ['toWxPoints', 'lbsId', 'navigate_time'],
  },
  'points/guide': { address: 'pages/points/guide', title: '积分指南', fields: ['type'] },
  'points/automatic-points': {
    address: 'pages/points/no-sense-points-desc',
    title: '支付宝无感积分',
    fields: ['curMarketName'],
  },
  'points/uploads': {
    address: 'pages/points/upload-record',
    title: '上传记录',
    fields: ['defaultCurrentFormat'],
  },
  'points/claim-points': {
    address: 'pages/points/wx-points-commit',
    title: '积分补录',
    englishTitle: 'Claim points',
    nativeBar: true,
  },
  'application/application-list': {
    address: 'pages/package-apply/apply-list',
    title: '服务申请',
  },
  'application/new-application': {
    address: 'pages/package-apply/apply-launch',
    title: '服务申请',
    fields: ['buildingId', 'formId', 'tenantIds'],
  },
  'application/application-sent': {
    address: 'pages/package-apply/apply-success',
    title: '服务申请',
    fields: ['pageTitle', 'requestId'],
  },
  'application/application-detail': {
    address: 'pages/package-apply/apply-detail',
    title: '服务申请',
    fields: ['requestId', 'form'],
  },
  'reservation/reservation-list': { address: 'pages/membershipBenefits/index', title: '会员预约' },
} as const satisfies Record<string, PageRow>

export type PageName = keyof typeof PAGES

/** The fields with which a page can be opened. */
export type FieldOf<Name extends PageName> = (typeof PAGES)[Name] extends { fields: readonly (infer Field)[] }
  ? Field & string
  : never

const NAMES = Object.keys(PAGES) as PageName[]

export function pageAt(address: string): PageName | undefined {
  return NAMES.find((name) => PAGES[name].address === address)
}
