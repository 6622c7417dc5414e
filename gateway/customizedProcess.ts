import { Hono } from 'hono'
import type {
  Application,
  ApplicationDetail,
  ApplicationSummary,
  CustomFields,
  FieldGroups,
  FormCategory,
  FormDefinition,
  FormType,
} from '../src/apis/customizedProcess'
import type { CustomerUser } from '../src/store/records'
import { Choice } from './choices'
import { takeApplication } from './invoice'
import { openPaymentSession } from './payment'
import { newId, now, people } from './people'
import { found, ok, refuseUnknown } from './reply'
import { resultPage } from './resultPage'
import { signedIn } from './session'

const review = new Choice('Service applications', ['wait', 'are approved', 'are rejected'])

const generalFields = {
  common: {
    applyValue: [
      { key: 'usePerson', enabled: true, required: true },
      { key: 'contactPhone', enabled: true, required: true },
      { key: 'timeRange', enabled: true, required: false },
      { key: 'attachment', enabled: true, required: false },
    ],
  },
}

const goods = {
  goods: {
    applyValue: {
      list: [
        { id: 'goods-1', name: '门禁卡', price: 30, desc: '补办或新增员工门禁卡' },
        { id: 'goods-2', name: '钥匙', price: 15, desc: '单元备用钥匙' },
      ],
      unit: 1,
      isQuantityMatching: true,
      isDiscount: true,
      discountList: [{ discount: 9, price: 200, discountRule: 2 }],
    },
  },
}

const forms: FormDefinition[] = [
  form('form-1', '加时空调申请', 'ACCESS', 'ADD_OVERTIME'),
  form('form-2', '加时空调撤销', 'ACCESS', 'CANCEL_OVERTIME'),
  form('form-3', '通用申请表', 'ACCESS', 'COMMON', generalFields),
  form('form-4', '物品购买申请表', 'ACCESS', 'ITEM_PURCHASE', goods),
  form('form-5', '名录条申请', 'DIRECTORY', 'DIRECTORY'),
  form('form-6', '临时施工申请表', 'ACCESS', 'CONSTRUCTION'),
  form('form-7', '货梯使用申请表', 'ACCESS', 'FREIGHT_ELEVATOR'),
]

function form(
  id: string,
  formName: string,
  category: FormCategory,
  formType: FormType,
  showFields: FieldGroups = {},
): FormDefinition {
  const notes = '<p>请至少提前一个工作日提交申请。物业服务中心电话：021-60000001</p>'
  return { id, formName, category, formType, showFields, notes }
}

const resident = people[0]!.user
const applicant = {
  tenantId: 't-501',
  tenantName: '远帆科技',
  applicationPerson: resident.realName,
  contactPhone: resident.phoneNumber,
}

/** Newest first. */
const requests = new Map<CustomerUser, ApplicationDetail[]>([
  [
    resident,
    [
      sample(2, 'form-3', {
        fields: generalFields,
        scopes: 'b-101-1201',
        applicationItem: '周末访客团体参观',
        usePerson: resident.realName,
      }),
      {
        ...sample(1, 'form-4', {
          fields: goods,
          scopes: ['b-101-1201'],
          goodsList: [{ id: 'goods-1', price: 30, amount: 2, desc: '补办或新增员工门禁卡' }],
          discount: 10,
        }),
        status: 'PASS',
        isRevoke: false,
      },
    ],
  ],
])

function sample(number: number, formId: string, customFields: CustomFields): ApplicationDetail {
  const { tenantId, tenantName, ...person } = applicant
  const application: Application = {
    formId,
    tenantId,
    tenantName,
    remark: '',
    customFields: { tenantName, ...person, ...customFields },
    attachments: [],
    oaContent: {
      contactUser: person.applicationPerson,
      contactPhone: person.contactPhone,
      htmlContent: '',
      buildingName: '1号楼',
      roomName: '1201',
      amount: customFields.goodsList ? '60.00' : undefined,
    },
  }
  const request = requestFor(
    application,
    forms.find((known) => known.id === formId)!,
  )
  if (request.orderInfo) request.orderInfo.orderNo = `order-${number}`
  return { ...request, id: `request-${number}` }
}

/** The user's applications, with what the property has decided since. */
function requestsOf(user: CustomerUser): ApplicationDetail[] {
  const own = requests.get(user) ?? []
  for (const request of own.filter(({ status }) => status === 'WAIT' && review.value !== 'wait')) {
    const approved = review.value === 'are approved'
    Object.assign(request, { status: approved ? 'PASS' : 'REJECT', isRevoke: false, updateTime: now() })
    request.approvalRecords.push({
      nodeName: '物业审批',
      approved,
      approvalDes: approved ? '请按预约时间使用' : '请补充材料后重新提交',
      approveTime: now(),
    })
  }
  return own
}

function requestFor(application: Application, definition: FormDefinition): ApplicationDetail {
  const { tenantId, tenantName, remark, customFields, oaContent } = application
  const amount = Number(oaContent.amount ?? 0)
  const time = now()
  return {
    id: newId(),
    formName: definition.formName,
    formType: definition.formType,
    notes: definition.notes,
    status: 'WAIT',
    isRevoke: true,
    createTime: time,
    updateTime: time,
    tenantId,
    tenantName,
    remark,
    customFields,
    configNode: { customFields: {} },
    approvalRecords: [],
    revokePerson: '',
    returnReason: '',
    genOrder: amount > 0,
    orderInfo:
      amount > 0
        ? {
            amount,
            co: 'PM01',
            invoiceStatus: 'WAIT',
            orderNo: newId(),
            orderStatus: 'WAIT',
            orderTime: time,
            paymentOnline: true,
            productType: 'CUSTOMIZED_PROCESS',
            subject: oaContent.subject ?? definition.formName,
          }
        : undefined,
  }
}

export const customizedProcess = new Hono()
  .get('/v1/form/forms', signedIn, (context) => {
    const { formName = '', formTypes = '' } = context.req.query()
    const offered = forms.filter(
      (known) => known.formName.includes(formName) && formTypes.split(',').includes(known.formType),
    )
    return ok<Pick<FormDefinition, 'id' | 'formName'>[]>(context, offered)
  })
  .get('/v1/form/detail/:formId', signedIn, (context) =>
    found<FormDefinition>(
      context,
      forms.find(({ id }) => id === context.req.param('formId')),
    ),
  )

  .post('/v1/req', signedIn, async (context) => {
    const application = await context.req.json<Application>()
    const definition = forms.find(({ id }) => id === application.formId)
    if (!definition) return refuseUnknown(context)
    const request = requestFor(application, definition)
    requests.set(context.var.user, [request, ...requestsOf(context.var.user)])
    return ok(context, request.id)
  })
  .get('/v1/req/requests', signedIn, (context) => {
    const { filterStatus, formName = '' } = context.req.query()
    const chosen = requestsOf(context.var.user).filter(
      (request) =>
        request.formName.includes(formName) &&
        (filterStatus !== 'IN_PROGRESS' || request.status === 'WAIT' || request.status === 'APPROVING'),
    )
    return ok(context, resultPage<ApplicationSummary>(context, chosen))
  })
  .get('/v1/req/detail/:requestId', signedIn, (context) =>
    found<ApplicationDetail>(
      context,
      requestsOf(context.var.user).find(({ id }) => id === context.req.param('requestId')),
    ),
  )
  .post('/v1/req/operation', signedIn, async (context) => {
    const { requestId } = await context.req.json<{ operation: 'RECALL'; requestId: string }>()
    const request = requestsOf(context.var.user).find(({ id }) => id === requestId)
    if (!request?.isRevoke) return refuseUnknown(context)
    const revokePerson = context.var.user.realName
    Object.assign(request, { status: 'REVOKE', isRevoke: false, revokePerson, updateTime: now() })
    return ok(context, null)
  })
  .post('/v1/payment', signedIn, async (context) => {
    const { requestId } = await context.req.json<{ requestId: string }>()
    const order = requestsOf(context.var.user).find(({ id }) => id === requestId)?.orderInfo
    if (!order) return refuseUnknown(context)
    const paymentSessionId = openPaymentSession(() => (order.orderStatus = 'PAID'))
    return ok(context, { paymentSessionId })
  })
  .post('/v1/invoice', signedIn, (context) =>
    takeApplication(context, (orderNo) => {
      const orders = requestsOf(context.var.user).map(({ orderInfo }) => orderInfo)
      const order = orders.find((known) => known?.orderNo === orderNo)
      if (order) order.invoiceStatus = 'SUCCESS'
      return order?.amount
    }),
  )
