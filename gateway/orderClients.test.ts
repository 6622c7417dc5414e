import { vi } from 'vitest'
import * as accessControl from '@/apis/accessControl'
import * as billing from '@/apis/billing'
import * as flexibleSpace from '@/apis/flexibleSpace'
import * as invoice from '@/apis/invoice'
import * as monthlyParking from '@/apis/monthlyParking'
import * as payment from '@/apis/payment'
import * as payOrder from '@/apis/payOrder'
import * as repair from '@/apis/repair'
import { ANSWERS_KEY } from '@/platform/devicePanel'
import { storage } from '@/platform/storage'
import { emptyRepairDraft } from '@/store/ofUser'
import { sendCode } from './codes'
import { testEveryCall } from './everyCall'
import { openPaymentSession } from './services/payment'

// The sample passes and bookings are valid during office hours.
vi.hoisted(() => vi.setSystemTime('2027-03-10T10:30:00'))

const firstPage = { page: 0, size: 10 }
const home = { buildingId: 'b-104', roomId: 'b-104-0801' }
const office = { lbsId: '1001', projectId: '100' }
const visitStartDate = '2027-03-10 14:00:00'
const visitor = {
  chinaCitizen: true,
  visitorEmail: '',
  visitorName: '许知远',
  visitorPhone: '13900000011',
  gender: 1,
} as const
const guest = { buildingId: 'b-101', visitorDeviceId: 'device-1' }
const invitations = { ...firstPage, ...office, businessType: 'MARKET_OFFICE' } as const

testEveryCall('accessControl', accessControl, {
  getStaffQrcode: [{ visitorGroup: 'TENANT_WORKER', ...office }],
  addInvite: [
    {
      businessType: 'MARKET_OFFICE',
      projectId: '100',
      projectName: '澜湾',
      tenantId: 't-501',
      tenantName: '远帆科技',
      inviteFloors: [],
      inviteVisitors: [visitor],
      subject: '',
      visitStartDate,
    },
  ],
  inviteDetail: [{ visitId: 'invitation-2', visitorId: '' }],
  getVisitQrcode: [
    { visitorGroup: 'INVITE_VISITOR', visitId: 'invitation-2', visitorId: '', directFloorId: '' },
  ],
  cancelInvite: [{ visitId: 'invitation-2' }],
  getInviteListToday: [{ ...invitations, inviteStatus: '0', startTime: '2027-03-10', endTime: '2027-03-11' }],
  getInviteListFuture: [{ ...invitations, inviteStatus: '0', startTime: '2027-03-10' }],
  getInviteListHistory: [invitations],
  getInvitedListAPI: [{ ...firstPage, state: '0', phoneNumber: visitor.visitorPhone }],
  getRePhoneCode: [{ inviteId: 'invitation-2' }],
  getInvitationCodeInfoAPI: ['t-501'],
  invitationApplyAPI: [{ invitationCode: 't-501', inviteVisitors: [visitor], subject: '', visitStartDate }],
  getVerifyCodeAPI: [
    { phoneNumber: '13900000012', areaCode: '+86', projectId: '100', buildingId: guest.buildingId },
  ],
  temporaryVisitorApply: [
    {
      ...guest,
      ...visitor,
      buildingName: '1号楼',
      floorId: 'b-101-12F',
      floorName: '12F',
      certType: 'IDCARD',
      identityNo: '',
      remark: '',
      tenantId: 't-501',
      tenantName: '远帆科技',
      projectId: '100',
      checkPhone: true,
      verifyCode: sendCode(visitor.visitorPhone),
    },
  ],
  tempVisitorDetail: [guest],
  switchVisitor: [{ lbsId: '1001' }],
  switchVisitorCode: [{ tenantId: 't-501' }],
  switchAccessCode: [office],
  getPassagesListMBTR: ['1001'],
  updatePermissionAPI: [{ floorId: 'b-101-12F' }],
  getCustomerPhoneNumber: [{ encryptedData: '', iv: '', jscode: '' }],
})

testEveryCall('billing', billing, {
  getBillList: [{ ...home, ...firstPage }],
  getPaidBillList: [{ ...home, ...firstPage }],
  getPaymentRecordList: [home],
  getRoomList: [],
  getPayableBillByLbs: ['1002'],
  createMergeOrderV2: [[{ billNo: 'b-104-0801-M011-2027-02', amount: 486.5 }]],
  getOrderDetail: ['bill-order-1'],
  cancelOrder: ['bill-order-2'],
  getRoomDirectDebitsInfo: [home.roomId],
})

testEveryCall('repair', repair, {
  addRepair: [
    {
      ...emptyRepairDraft(),
      description: '窗户关不严',
      format: 'APARTMENT',
      phoneNumber: '13800000001',
      roomId: home.roomId,
      userName: '林予安',
    },
  ],
  getOrderListToday: [{ ...firstPage, roomId: [home.roomId], isToday: true, lbsId: '1002' }],
  getOrderDetail: [{ orderNo: 'R20250601001' }],
  delOrder: [{ orderNo: 'R20250601004', cancelReason: '' }],
  getOrderEnums: [{ name: '' }],
  addReview: ['R20250601003', { comment: '很快', rating: 5 }],
  getOrderSign: [{ orderNo: 'R20250601002' }],
  getPageAPI: [{ ...firstPage, roomId: [home.roomId], lbsId: '1002' }],
  getPriceAPI: ['LWC'],
})

const parkingOrder = 'parking-2'

testEveryCall('monthlyParking', monthlyParking, {
  createParkingOrder: [
    {
      plateNo: '沪A20N65',
      brandModel: '蔚来 ET5',
      color: '蓝色',
      cardOwnerName: '林予安',
      cardOwnerPhoneNumber: '13800000001',
      cardOwnerPhoneAreaCode: '+86',
      startTime: '2027-04-01 00:00:00',
      endTime: '2027-04-30 23:59:59',
      applyType: 'OFFICE',
      projectId: '100',
      tenantId: 't-501',
      invoiceBuildingId: 'b-107',
      lbsId: '1001',
      lbsName: '澜湾中心',
      version: 0,
      isRenew: false,
    },
  ],
  getParkingCards: [{ lbsId: '1001' }],
  getParkingOrderDetail: [parkingOrder],
  getMonthParkingOrderList: [{ ...firstPage, status: 'PENDING', projectId: '100' }],
  approveParkingOrder: [parkingOrder, { monthParkingType: 'FIXED', monthParkingPaymentType: 'ONLINE' }],
  payforParkingOrder: ['parking-9'],
  cancelParkingOrder: [{ orderNo: 'parking-9' }],
  rejectMonthParkingApplication: ['parking-3', '', false],
  getParkingSpots: [{ projectId: '100', yearMonth: '2027-03' }],
  getParkingRecord: [],
  getUploadUrl: [{ lbsID: '1001', fileExtension: 'jpg' }],
  setCacheUserCar: ['沪A12345'],
  getCacheUserCar: [],
  orderCancelPayInTP: ['1'],
})

testEveryCall('flexibleSpace', flexibleSpace, {
  getWorkdays: [],
  getSpaceList: [{ projectId: '100', type: 'HOT_DESK' }],
  getSpaceDetail: ['space-1'],
  getSpaceUnReservableNodes: ['2027-03-11', ['space-1', 'space-5']],
  getSpaceOrder: ['space-order-1'],
  getSpaceOrders: [{ page: 0, size: 5, isToday: true, orderStatus: 'PAID' }],
  createSpaceOrder: [
    {
      flexibleSpaceId: 'space-1',
      price: 50,
      reserveDate: '2027-03-11',
      reserveHours: '2',
      reserveStartTimeNode: 9,
      couponAmount: 0,
      notes: '',
      projectId: '100',
      tenantId: 't-501',
      lbsId: '1001',
      lbsName: '澜湾中心',
      isContainsVipRoom: false,
      reserveStartDateTime: '2027-03-11 09:00',
      reserveEndDateTime: '2027-03-11 11:00',
    },
  ],
  getPaymentSession: ['space-order-3'],
  cancelSpaceOrder: ['space-order-3'],
  callConcierge: ['space-order-2', { teaNumber: 2, stationeryNumber: 0, hasOtherDemands: false }],
  getAdditionalServices: ['HOT_DESK'],
  getMeetingInvitation: ['space-order-1'],
  getH5MeetingInvitation: ['space-order-1'],
  getOrderQrCode: ['space-order-1'],
  getSpacePasscodeNav: ['880000000000000001'],
  getSpacePasscode: ['space-order-2'],
  getQuestionnaireList: ['100'],
  saveQuestionnaire: [{ mobile: '13800000001', orderNo: 'space-order-0', questionnaireList: [] }],
  getQuestionnaireRecord: ['space-order-0'],
  getOrdersParking: [{ ...firstPage, status: 'COMPLETED', lbsId: '1001' }],
})

testEveryCall('payOrder', payOrder, {
  getSpecialOfferMiniCodeParamByScene: ['camellia'],
  getOrderByIdAPI: ['700001', 'correlation-1'],
  postCancelOrderByIdAPI: ['700001', 'correlation-1'],
})

storage.write(ANSWERS_KEY, { 'WeChat Pay': 'requestPayment:ok' })

testEveryCall('payment', payment, {
  getPayOptionsAPI: ['100', 'BILLING', home.buildingId, ''],
  requestPayment: [openPaymentSession('order-1', () => {})],
  getWechatLifeConfigAPI: [home.buildingId],
  postWechatPayUserRoomProxyAPI: [home.roomId, '880000000000000001'],
})

const title = {
  title: '林予安',
  titleType: '1',
  taxCode: '',
  address: '',
  tel: '',
  bankName: '',
  bankAccount: '',
  areaCode: '',
} as const

function application(orderType: invoice.InvoiceOrderType, orderNo: string): [invoice.InvoiceApplication] {
  const receiver = { email: 'a@b.example', remark: '' }
  return [
    { ...title, ...receiver, invoiceType: 'gvatq', invoiceTitle: title.title, taxNo: '', orderType, orderNo },
  ]
}

testEveryCall('invoice', invoice, {
  getTenantInvoiceTitleList: ['t-501'],
  getIdentityOfficeTenants: [],
  getInvoiceTypeList: ['100', 'PM01'],
  createInvoice: application('REPAIR', 'R20250601003'),
  createOrderInvoice: application('FLEXIBLE_SPACE_ORDER', 'space-order-2'),
  createOrderInvoiceParking: application('MONTH_PARKING_ORDER', 'parking-1'),
  createBillingInvoice: application('BILLING', 'bill-order-1'),
  createOrderInvoiceCustomizedProcess: application('CUSTOMIZED_PROCESS', 'order-1'),
  getInvoiceInfoAPI: ['BILLING', 'bill-order-1'],
  postSaveInvoiceTitleAPI: [{ ...title, contactInfo: 'a@b.example' }],
  getInvoiceTitleListAPI: [],
  deleteInvoiceTitleAPI: ['1'],
  getInvoiceFlag: ['b-101,b-104', 'PROPERTY_MAINTENANCE'],
})
