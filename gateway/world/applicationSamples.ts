import type {
  Application,
  ApplicationDetail,
  FormType,
  RoomId,
  Scopes,
} from '../../src/apis/customizedProcess'
import type { CustomerUser } from '../../src/store/records'
import { forms } from './applicationForms'
import { rooms, tenants } from './sites'
import { daysAgo } from './stamps'

/** Returns a sample application of each type, as an employee would fill it in. */
export function sampleApplication(formId: string, tenantId: string, user: CustomerUser): Application {
  const form = forms.find(({ id }) => id === formId)!
  const { tenant } = tenants.find((known) => known.tenant.id === tenantId)!
  const rented = rooms.filter(({ id }) => tenant.roomIdSet.includes(id))
  const [room] = rented
  const tenantName = tenant.brandName
  const own = OWN_FIELDS[form.formType]!({
    user,
    rooms: rented.map(({ id }) => Number(id) || id),
    roomName: `${room!.buildingName}-${room!.roomNo}`,
  })
  const isPurchase = form.formType === 'ITEM_PURCHASE'
  return {
    formId,
    tenantId,
    tenantName,
    remark: '',
    customFields: { fields: form.showFields, remark: '', tenantName, ...own },
    attachments: [],
    oaContent: {
      contactUser: user.realName,
      contactPhone: user.phoneNumber,
      htmlContent: '',
      buildingName: room!.buildingName,
      roomName: rented.map(({ roomNo }) => roomNo).join(),
      ...(isPurchase && { amount: String(own.payableTotal), subject: '物品购买' }),
    },
  }
}

interface Applicant {
  user: CustomerUser
  /** As other apps write them, with numbers as ids. */
  rooms: RoomId[]
  roomName: string
}

type OwnFields = { scopes: Scopes; [field: string]: unknown }

const day = (days: number, time: string) => `${daysAgo(-days).slice(0, 10)} ${time}`

const sampleVideo = {
  name: 'tap.mp4',
  url: '/bucket/samples/tap.mp4',
  type: 'mp4',
  status: 'done',
  uid: '1700000000000-0',
}

const sampleDocument = {
  name: '品牌标志.pdf',
  url: '/bucket/samples/air-conditioning.pdf',
  type: 'pdf',
  status: 'done',
  uid: '1700000000000-1',
}

const OWN_FIELDS: Partial<Record<FormType, (applicant: Applicant) => OwnFields>> = {
  ADD_OVERTIME: airConditioning('季度结算，周五加班'),
  CANCEL_OVERTIME: airConditioning('加班取消'),
  COMMON: ({ user, rooms: [scopes = ''] }) => ({
    scopes,
    applicationPerson: user.realName,
    applicationItem: '周末约二十位客户来访参观，请协助开放大堂侧门。',
    usePerson: user.realName,
    gender: 2,
    contactPhone: user.phoneNumber,
    timeRange: [day(3, '09:00'), day(3, '12:00')],
    photoAndVideo: [sampleVideo],
    attachment: [],
  }),
  ITEM_PURCHASE: ({ user, rooms: scopes }) => ({
    scopes,
    applicationPerson: user.realName,
    contactPhone: user.phoneNumber,
    goodsList: [
      {
        id: 'goods-1',
        price: 30,
        amount: 2,
        priceMissError: true,
        idMissError: false,
        desc: '补办或新增员工门禁卡',
      },
    ],
    discount: 10,
    subTotal: '60.00',
    payableTotal: '60.00',
  }),
  DIRECTORY: ({ rooms: [id = ''], roomName }) => ({
    scopes: { id, name: roomName },
    chineseName: '远帆科技',
    englishName: 'Sailfar Technology',
    chineseAttachment: [sampleDocument],
  }),
  CONSTRUCTION: ({ user, rooms: scopes }) => ({
    scopes,
    ...contact(user),
    timeFrame: [day(5, '09:00'), day(7, '18:00')],
    personInformation: [
      {
        name: '赵建国',
        companyName: '安筑装饰',
        idNumber: '310101198803071234',
        nameMissError: false,
        companyNameMissError: false,
        idNumberMissError: false,
      },
    ],
    reason: '更换会议室隔断',
    expireTime: day(7, '18:00'),
  }),
  FREIGHT_ELEVATOR: ({ user, rooms: scopes }) => ({
    scopes,
    ...contact(user),
    timeFrame: [
      { frame: [day(2, '19:00'), day(2, '21:00')], missError: false },
      { frame: [day(4, '19:00'), day(4, '20:30')], missError: false },
    ],
    reason: '搬运办公家具',
    expireTime: day(4, '20:30'),
  }),
}

function contact({ realName, phoneNumber }: CustomerUser) {
  return { applicationPerson: realName, contactPerson: realName, contactPhone: phoneNumber }
}

function airConditioning(reason: string) {
  return ({ user, rooms: scopes }: Applicant) => ({
    scopes,
    ...contact(user),
    applicationMethod: 0,
    applicationTime: [
      {
        startTime: day(1, '18:00'),
        endTime: day(1, '22:00'),
        startTimeMissError: false,
        endTimeMissError: false,
      },
    ],
    reason,
  })
}

/** All possible results of an application. */
export function outcomes({ realName }: CustomerUser): Partial<ApplicationDetail>[] {
  const step = (nodeName: string, approved: boolean, approvalDes: string) => ({
    nodeName,
    approved,
    approvalDes,
    approveTime: daysAgo(0.5),
  })
  const first = step('部门主管审批', true, '情况属实')
  return [
    { status: 'WAIT' },
    { status: 'APPROVING', approvalRecords: [first] },
    {
      status: 'PASS',
      isRevoke: false,
      approvalRecords: [first, step('物业审批', true, '请按预约时间使用')],
    },
    {
      status: 'REJECT',
      isRevoke: false,
      approvalRecords: [first, step('物业审批', false, '该时段已有施工安排，请改期')],
    },
    { status: 'REVOKE', isRevoke: false, revokePerson: realName },
    { status: 'RETURN', isRevoke: false, returnReason: '请补充材料后重新提交' },
  ]
}
