import * as buildingEnvironment from '@/apis/buildingEnvironment'
import * as cms from '@/apis/cms'
import * as community from '@/apis/community'
import * as countryCode from '@/apis/countryCode'
import * as customizedProcess from '@/apis/customizedProcess'
import * as feedback from '@/apis/feedback'
import * as garbage from '@/apis/garbage'
import * as hiveView from '@/apis/hiveView'
import * as itemLease from '@/apis/itemLease'
import * as lockers from '@/apis/lockers'
import * as login from '@/apis/login'
import * as messageCenter from '@/apis/messageCenter'
import * as parkingSlot from '@/apis/parkingSlot'
import * as points from '@/apis/points'
import * as questionnaire from '@/apis/questionnaire'
import * as residence from '@/apis/residence'
import * as robot from '@/apis/robot'
import { sendCode } from './codes'
import { testEveryCall } from './everyCall'
import { issueTokens } from './session'
import { openPartnerOrder } from './world/partnerOrders'
import { identities, people } from './world/people'

const firstPage = { page: 0, size: 10 }
const building = { buildingId: 'b-101' }
const home = { projectId: '100', buildingId: 'b-104', roomId: 'b-104-0801', lbsId: '1002' }
const waitingResident = identities[2]!.id

testEveryCall('hiveView', hiveView, {
  getLbsCity: [{}],
  getLbsDetail: [{ id: '1001' }],
  getLbsDetailAPI: [{ lbsId: '1001', needCity: 1 }],
  getLbsListByProjectId: [{ projectId: '100' }],
  getBrandDetail: [{ id: '10' }],
  getBrandDetailV2: [{ brandId: '10', needProtocolAndPrivacyPolicy: true }],
  getProjectDetail: [{ projectId: '100' }],
  getBuilding: [building],
  getBuildingById: [{ id: 'b-101' }],
  getBuildingDataByIds: [{ buildingIds: ['b-101', 'b-102'], onlyBuilding: '0' }],
  getBuildingDataByIdsAPI: [[]],
  getTenant: [{ id: 't-501', contractStatus: 'ALL' }],
  getTenants: [['t-501', 't-502']],
  getTenantsByContractStatus: [['t-501'], 'ALL'],
  getTenantsBuilding: [['b-101']],
  getOnlyTenantAll: [{ buildingIds: 'b-101', onlyTenant: 1, status: 'ENABLE' }],
  getTenantsByBuildingId: [{ buildingIds: ['b-101'] }],
  getRoomDetail: [{ roomId: 'b-101-1201' }],
  getRoomDelByRoomId: [{ ids: 'b-101-1201,b-101-1202' }],
})

testEveryCall('cms', cms, {
  getHomePageSettingAPI: [{ lbsId: '1001', pageType: 'homepage' }],
  getCarouselDefaultAPI: [],
  getAdvertisementDetailAPI: [{ id: '1' }],
  getDetailPageAPI: [{ id: '1' }],
  getSpacePrivacyPolicies: ['14'],
  collectInfo: [
    {
      advertisementId: '3',
      positionId: '',
      profileId: '',
      city: '上海',
      phoneNumber: '13800000001',
      userName: '林予安',
    },
  ],
})

testEveryCall('customizedProcess', customizedProcess, {
  queryFormListAPI: [{ buildingIds: 'b-101', formName: '', projectId: '100', formTypes: 'COMMON' }],
  queryFormDetailAPI: [{ formId: 'form-3' }],
  submitApplicationAPI: [
    {
      formId: 'form-3',
      tenantId: 't-501',
      tenantName: '远帆科技',
      remark: '',
      customFields: { fields: {}, scopes: 'b-101-1201' },
      attachments: [],
      oaContent: { contactUser: '', contactPhone: '', htmlContent: '', buildingName: '', roomName: '' },
    },
  ],
  queryRequestListAPI: [
    { ...firstPage, formTypes: 'COMMON', projectId: '100', filterStatus: 'ALL', formName: '' },
  ],
  queryRequestDetailAPI: [{ requestId: 'request-1' }],
  reqOperationAPI: [{ operation: 'RECALL', requestId: 'request-2' }],
  getSessionIdAPI: [{ requestId: 'request-1' }],
})

testEveryCall('points', points, {
  tevGetCrmIntegralQuantity: [],
  tevGetCrmIntegralRecord: [{ ...firstPage, type: 0 }],
  tevGetAutoPointsEntryVerify: ['1001'],
  tevGetPointsConfig: [],
  qrCodeAutoPoints: [{ billFileName: 'receipt-1' }],
  memberEquities: [{ type: 4 }],
  wxEasyPointsCommitStatus: [],
  bonusPhotoPage: [{ ...firstPage, state: 1 }],
  bonusPhotoUpload: [{ imgUrl: '/bucket/1/receipt.jpg' }],
})

testEveryCall('itemLease', itemLease, {
  getMemberBenefitsListAPI: ['1001'],
  getBenefitDetailAPI: ['item-1'],
  getOrderDetailAPI: [openPartnerOrder().orderNo],
})

testEveryCall('community', community, {
  getSessionIdByToken: [],
  getMiniCodeParamByScene: ['scene'],
  getCouponMiniCodeParamByScene: ['scene'],
  getOrderStatus: ['1'],
  getCouponOrderStatus: ['1'],
  getCouponAvailableCount: ['VIP1', '1003'],
})

testEveryCall('feedback', feedback, { feedbackConfigDetailAPI: ['1001'] })
testEveryCall('questionnaire', questionnaire, { getSceneUser: [{ triggerPoint: 0 }], getUserShowRedDot: [] })
testEveryCall('countryCode', countryCode, {
  getAreaCodeListAPI: [],
  getAreaNameByCodeAPI: [{ areaCode: '+86' }],
})
testEveryCall('buildingEnvironment', buildingEnvironment, {
  getEnvironmentInfo: [{ ...building, floorId: '', projectId: '100' }],
  getWeatherData: [{ lat: 31.2, lng: 121.5 }],
})

testEveryCall('messageCenter', messageCenter, {
  getAnnouncementsApi: [firstPage],
  getAnnouncementDetailApi: ['announcement-1'],
  getNoticeApi: [firstPage],
  getMessageApi: [{ ...firstPage, msgTags: 'repair,bill' }],
  getNoticeDetailApi: ['notice-1'],
  readMessageById: [{ id: 'message-1' }],
  readMessageAll: [],
  readNoticeAll: [],
  getUnreadNum: [['NOTICE', 'MESSAGE']],
  hasUnread: [],
  unifiedCount: [{ sa_utm: 'summer' }],
})

testEveryCall('robot', robot, {
  getRobotAuthStatus: ['100', ''],
  getRobotAuth: ['100', '澜湾', 'YOGO_RECOVERY'],
  getRobotSignWithBuildingIds: [{ projectId: '100', supplier: '', buildingIds: ['b-101'] }],
  getRobotPurchaseBuildingIds: [{ projectId: '100' }],
  getRobotCancel: ['1'],
  getRobotAuthList: [],
  getRobotServiceAgreement: ['100'],
  getUserPoint: [],
  getPointRecordList: [firstPage],
})

testEveryCall('garbage', garbage, {
  getRefuseClassifyMonthly: [{ recordMonth: '2026-12', tenantIds: 't-501' }],
  getRefuseClassifyDaily: [{ dailyTime: '2026-12-31', tenantIds: 't-501' }],
})

testEveryCall('lockers', lockers, {
  requestLockerAPI: [{ lockerId: '12', lbsId: '1001', projectId: '100' }],
  queryLockersInUseAPI: ['1001'],
  queryLockerUseListAPI: [{ ...firstPage, lbsId: '1001' }],
  operationLockerAPI: [{ lbsId: '1001', operation: 'RETURN' }],
})

testEveryCall('residence', residence, {
  getApartmentListAPI: [{ lbsId: '1002' }],
  getResidentListAPI: [{ ...home, page: 0 }],
  updateAuthorizationAPI: [1, waitingResident],
  auditResidenceAPI: [waitingResident, 2],
  getAuthDetailAPI: [waitingResident],
  addFamilyMemberAPI: [{ userName: '林小满', position: '2', roomId: 'b-104-0801' }],
  getPositionAPI: [{ projectId: '100' }],
  deleteResidenceAPI: [waitingResident],
})
testEveryCall('parkingSlot', parkingSlot, {
  getParkingList: [],
  addParkingSpace: [
    {
      buildingId: 'b-107',
      projectId: '100',
      parkingId: 'B2-119',
      parkingCode: 'B2-119',
      fullName: '澜湾停车场 B2-119',
      jdeBill: '',
    },
  ],
  deleteParkingSlot: ['ps-1'],
})

testEveryCall('login', login, {
  login: [{ phoneNumber: '13800000002', verifyCode: sendCode('13800000002'), areaCode: '+86' }],
  loginByWxOnClick: [{ encryptedData: '', iv: '', jsCode: '' }],
  getLoginTokenByWxCode: ['code'],
  updateToken: [issueTokens(people[0]!.user).refresh_token],
  logout: [],
  WxJsOpenId: [{ code: 'code' }, { requireLogin: false }],
})
