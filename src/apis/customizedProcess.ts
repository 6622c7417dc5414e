import { path } from './config/path'
import { get, post } from './config/request'
import { mapPage } from './config/resultPage'
import type { Sent } from './config/sent'

const PROCESS = '/customized-process/v1'

export type FormCategory = 'ACCESS' | 'DIRECTORY'

export type FormType =
  | 'ADD_ACCESS'
  | 'CANCEL_ACCESS'
  | 'DIRECTORY'
  | 'ADD_OVERTIME'
  | 'CANCEL_OVERTIME'
  | 'CONSTRUCTION'
  | 'FREIGHT_ELEVATOR'
  | 'ITEM_PURCHASE'
  | 'COMMON'

export type FormStatus = 'WAIT' | 'PASS' | 'REJECT' | 'REVOKE' | 'APPROVING' | 'RETURN'

/** The fields that the property has configured for a form, by the name of their group. */
export type FieldGroups = Record<
  string,
  {
    /** Only shown, never sent back. */
    static?: boolean
    applyValue?: unknown
  }
>

export interface FormDefinition {
  id: string
  formName: string
  category: FormCategory
  formType: FormType
  showFields: FieldGroups
  /** HTML */
  notes?: string
}

/** Returned as it was written. Other apps also write numbers. */
export type RoomId = string | number

/** One room, several rooms, or a room with its name. */
export type Scopes = RoomId | RoomId[] | { id: RoomId; name: string }

/** What the user has entered. Each form has further fields of its own. */
export type CustomFields = { fields: FieldGroups; scopes: Scopes; [field: string]: unknown }

export type Application = {
  formId: string
  tenantId: string
  tenantName: string
  remark: string
  customFields: CustomFields
  attachments: { name: string; type: string; url: string }[]
  /** For the back office. */
  oaContent: {
    contactUser: string
    contactPhone: string
    htmlContent: string
    buildingName: string
    roomName: string
    amount?: string
    subject?: string
  }
}

export interface ApplicationOrder {
  amount?: number
  /** The company that receives the money. */
  co?: string
  invoiceStatus: 'WAIT' | 'INVOICING' | 'SUCCESS' | 'FAILED'
  orderNo: string
  orderStatus: 'WAIT' | 'PAID'
  orderTime?: string
  paymentOnline?: boolean
  productType?: string
  subject?: string
}

export interface ApplicationSummary {
  id: string
  formName: string
  status: FormStatus
  createTime?: string
  /** The applicant can withdraw the application now. */
  isRevoke?: boolean
}

export interface ApplicationDetail extends ApplicationSummary {
  formType: FormType
  tenantId: string
  tenantName: string
  remark?: string
  notes?: string
  customFields: CustomFields
  /** 0 locks a field. */
  configNode?: { customFields?: Record<string, number> }
  approvalRecords: { nodeName?: string; approved?: boolean; approvalDes?: string; approveTime?: string }[]
  revokePerson?: string
  returnReason?: string
  updateTime?: string
  /** The application has to be paid for. */
  genOrder?: boolean
  orderInfo?: ApplicationOrder
}

/** `formTypes` are the types that the app knows, joined by ",". */
export async function queryFormListAPI(query: {
  buildingIds: string
  formName: string
  projectId: string
  formTypes: string
}) {
  const forms = await get.list<Sent<Pick<FormDefinition, 'id' | 'formName'>, 'id'>>(
    `${PROCESS}/form/forms`,
    query,
  )
  return forms.map((form) => ({ formName: '', ...form }))
}

export async function queryFormDetailAPI({ formId }: { formId: string }) {
  const form = await get.record<Sent<FormDefinition, 'id' | 'category' | 'formType'>>(
    PROCESS + path`/form/detail/${formId}`,
  )
  return { formName: '', showFields: {}, ...form }
}

export async function submitApplicationAPI(application: Application) {
  return post.made(`${PROCESS}/req`, application)
}

export async function queryRequestListAPI(query: {
  formTypes: string
  projectId: string
  filterStatus: 'ALL' | 'IN_PROGRESS'
  formName: string
  page: number
  size: number
}) {
  const requests = await get.page<Sent<ApplicationSummary, 'id' | 'status'>>(`${PROCESS}/req/requests`, query)
  return mapPage(requests, (request): ApplicationSummary => ({ formName: '', ...request }))
}

export async function queryRequestDetailAPI({ requestId }: { requestId: string }) {
  const url = PROCESS + path`/req/detail/${requestId}`
  const request = await get.record<Sent<ApplicationDetail, 'id' | 'status' | 'formType'>>(url, { requestId })
  return {
    formName: '',
    tenantId: '',
    tenantName: '',
    approvalRecords: [],
    ...request,
    customFields: { fields: {}, scopes: [], ...request.customFields },
  }
}

export async function reqOperationAPI(operation: { operation: 'RECALL'; requestId: string }) {
  return post.done(`${PROCESS}/req/operation`, operation)
}

export async function getSessionIdAPI({ requestId }: { requestId: string }) {
  return post.record<{ paymentSessionId: string }>(`${PROCESS}/payment`, { requestId })
}
