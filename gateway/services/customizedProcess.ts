import { Hono, type Context } from 'hono'
import type {
  Application,
  ApplicationDetail,
  ApplicationSummary,
  FormDefinition,
} from '../../src/apis/customizedProcess'
import type { CustomerUser } from '../../src/store/records'
import { found, ok, refuseUnknown, say } from '../reply'
import { resultPage } from '../resultPage'
import { signedIn } from '../session'
import { forms, NOTES, type OfferedForm } from '../world/applicationForms'
import { outcomes, sampleApplication } from '../world/applicationSamples'
import { identities, isInForce, people, userWith } from '../world/people'
import { buildings, companiesOf, tenants } from '../world/sites'
import { daysAgo, newId, now } from '../world/stamps'
import { takeApplication } from './invoice'
import { openPaymentSession } from './payment'

/** By applicant, newest first. */
const requests = new Map<CustomerUser, ApplicationDetail[]>()

function requestFor(application: Application, createTime = now()): ApplicationDetail {
  const { tenantId, tenantName, remark, customFields } = application
  const { formName, formType, notes } = forms.find(({ id }) => id === application.formId)!
  return {
    id: newId(),
    formName,
    formType,
    notes,
    status: 'WAIT',
    isRevoke: true,
    createTime,
    updateTime: createTime,
    tenantId,
    tenantName,
    remark,
    customFields,
    configNode: { customFields: {} },
    approvalRecords: [],
    revokePerson: '',
    returnReason: '',
    genOrder: false,
  }
}

const projectOf = (tenantId: string) => tenants.find(({ tenant }) => tenant.id === tenantId)!.project.id

/** Returns the order for an approved purchase. */
function orderFor({ formName, customFields, tenantId }: ApplicationDetail): Partial<ApplicationDetail> {
  const amount = Number(customFields.payableTotal ?? 0)
  if (amount === 0) return {}
  return {
    genOrder: true,
    orderInfo: {
      amount,
      co: companiesOf(projectOf(tenantId)).propertyManagementCo,
      invoiceStatus: 'WAIT',
      orderNo: newId(),
      orderStatus: 'WAIT',
      orderTime: now(),
      paymentOnline: true,
      productType: 'CUSTOMIZED_PROCESS',
      subject: formName,
    },
  }
}

// --- Samples: a purchase and an open application of 林予安, all statuses of 顾言, a purchase of 宋时雨 ------------------

const [resident, employee] = [people[0]!.user, people[6]!.user]

const purchase = requestFor(sampleApplication('form-4', 't-501', resident), daysAgo(2))
Object.assign(purchase, { id: 'request-1', status: 'PASS', isRevoke: false }, orderFor(purchase))
purchase.orderInfo!.orderNo = 'order-1'
const visit = requestFor(sampleApplication('form-3', 't-501', resident), daysAgo(1))
requests.set(resident, [{ ...visit, id: 'request-2' }, purchase])

const manyRequests = Array.from({ length: 24 }, (_, number) => {
  const form = `form-${((number * 5) % 7) + 1}`
  const tenant = number % 2 === 0 ? 't-502' : 't-505'
  const request = requestFor(sampleApplication(form, tenant, employee), daysAgo(number + 1))
  const outcome = outcomes(employee)[number % 6]!
  const order = outcome.status === 'PASS' ? orderFor(request) : {}
  return { ...request, id: `request-${number + 3}`, ...outcome, ...order }
})
requests.set(employee, manyRequests)

/** A user with homes in other projects than their office. */
const commuter = userWith('13800000011')
const keys = requestFor(sampleApplication('form-4', 't-507', commuter), daysAgo(1))
requests.set(commuter, [{ ...keys, id: 'request-31', status: 'PASS', isRevoke: false, ...orderFor(keys) }])

// --- The property decides -----------------------------------------------------------------------------------------

const DECISIONS = {
  approve: { status: 'PASS', remark: '请按预约时间使用' },
  reject: { status: 'REJECT', remark: '该时段已有施工安排，请改期' },
  return: { status: 'RETURN', remark: '请补充材料后重新提交' },
} as const

const openRequests = () =>
  [...requests.values()].flat().filter(({ status }) => status === 'WAIT' || status === 'APPROVING')

/** Open applications for the control page, where the property decides. */
export const openApplications = () =>
  openRequests().map(({ id, formName, tenantName }) => ({
    id,
    title: `${tenantName}: ${formName}`,
    answers: Object.keys(DECISIONS),
  }))

/** Returns false if there is no such open application. */
export function decideApplication(id: string, answer: string): boolean {
  const request = openRequests().find((open) => open.id === id)
  if (!request || !Object.hasOwn(DECISIONS, answer)) return false
  const { status, remark } = DECISIONS[answer as keyof typeof DECISIONS]
  Object.assign(
    request,
    { status, isRevoke: false, updateTime: now() },
    status === 'PASS' && orderFor(request),
  )
  if (status === 'RETURN') request.returnReason = remark
  else {
    const approved = status === 'PASS'
    request.approvalRecords.push({
      nodeName: '物业审批',
      approved,
      approvalDes: remark,
      approveTime: now(),
    })
  }
  return true
}

const requestsOf = (user: CustomerUser) => requests.get(user) ?? []

/** Completes the addresses of sample files: the app only loads files from full addresses. */
function withWholeAddresses(context: Context, request: ApplicationDetail): ApplicationDetail {
  const store = new URL('/bucket/', context.req.url).href
  return JSON.parse(JSON.stringify(request).replaceAll('"/bucket/', `"${store}`)) as ApplicationDetail
}

/** Employees apply for their company, residents only for the building where the company rents their flat. */
const mayApply = (user: CustomerUser, tenantId: string, { buildingIds }: OfferedForm) =>
  identities.some(
    (identity) =>
      identity.userId === user.id &&
      identity.companyNumber === tenantId &&
      isInForce(identity) &&
      (identity.auditType === 'OFFICE' || buildingIds.includes(identity.buildingNumber)),
  )

export const customizedProcess = new Hono()
  .get('/v1/form/forms', signedIn, (context) => {
    const { formName = '', formTypes = '', buildingIds = '', projectId } = context.req.query()
    const isThere = (id: string) =>
      buildings.some(({ building }) => building.id === id && building.projectId === projectId)
    const offered = forms.filter(
      (known) =>
        known.buildingIds.some((id) => buildingIds.split(',').includes(id) && isThere(id)) &&
        known.formName.includes(formName) &&
        formTypes.split(',').includes(known.formType),
    )
    return ok<Pick<FormDefinition, 'id' | 'formName'>[]>(context, offered)
  })
  .get('/v1/form/detail/:formId', signedIn, (context) => {
    const form = forms.find(({ id }) => id === context.req.param('formId'))
    return found<FormDefinition>(context, form && { ...form, notes: say(context, NOTES) })
  })

  .post('/v1/req', signedIn, async (context) => {
    const application = await context.req.json<Application>()
    const form = forms.find(({ id }) => id === application.formId)
    if (!form || !mayApply(context.var.user, application.tenantId, form)) return refuseUnknown(context)
    const request = requestFor(application)
    requests.set(context.var.user, [request, ...requestsOf(context.var.user)])
    return ok(context, request.id)
  })
  .get('/v1/req/requests', signedIn, (context) => {
    const { filterStatus, formName = '', projectId } = context.req.query()
    const chosen = requestsOf(context.var.user).filter(
      (request) =>
        projectOf(request.tenantId) === projectId &&
        request.formName.includes(formName) &&
        (filterStatus !== 'IN_PROGRESS' || request.status === 'WAIT' || request.status === 'APPROVING'),
    )
    return ok(context, resultPage<ApplicationSummary>(context, chosen))
  })
  .get('/v1/req/detail/:requestId', signedIn, (context) => {
    const request = requestsOf(context.var.user).find(({ id }) => id === context.req.param('requestId'))
    return found<ApplicationDetail>(
      context,
      request && { ...withWholeAddresses(context, request), notes: say(context, NOTES) },
    )
  })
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
    const paymentSessionId = openPaymentSession(requestId, () => (order.orderStatus = 'PAID'))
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
