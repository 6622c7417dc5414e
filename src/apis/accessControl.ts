import type { Format } from '@/environment/formats'
import type { Passage, PassFloor } from '@/store/records'
import { momentOf } from '@/utils/clock'
import { amountOf } from '@/utils/money'
import { path } from './config/path'
import { get, post, put, type RequestConfig } from './config/request'
import { mapPage } from './config/resultPage'
import type { Sent } from './config/sent'

const ACCESS_CONTROL = '/access-control/v1'

export interface PassCode {
  /** The source of the picture that gates scan. */
  securedQrCode: string
  /** The content of the picture. Gates report scans under it. */
  codeBase64: string
  /** The gate reports when this code is scanned. */
  websocketConnect?: boolean
}

export interface VisitorPassCode extends PassCode {
  /** In milliseconds since 1970. */
  expireTime?: number
}

export type StaffPassRequest = {
  visitorGroup: 'TENANT_WORKER'
  projectId: string
  lbsId: string
  /** For sites where each floor has its own code. */
  directFloorId?: string
}

export type VisitorPassRequest =
  | { visitorGroup: 'TEMP_VISITOR'; visitId: string }
  | { visitorGroup: 'INVITE_VISITOR'; visitorId: string; directFloorId: string; visitId: string }

export type InvitationBusiness = 'MARKET_OFFICE' | Exclude<Format, 'OFFICE'>

/** 0 pending, 1 completed, 2 expired, 3 cancelled. Invitations that a tenant reviews have a text instead. */
export type InvitationStatus = 0 | 1 | 2 | 3 | 'PENDING_REVIEW' | 'EFFECTIVE' | 'UN_EFFECTIVE' | 'CANCELLED'

export interface InviteVisitor {
  chinaCitizen: true
  visitorEmail: string
  visitorName: string
  visitorPhone: string
  /** 1 male, 2 female. */
  gender: 1 | 2
  areaCode?: string
}

export interface InvitedVisitor extends Sent<InviteVisitor, 'visitorName' | 'visitorPhone'> {
  id: string
}

interface InvitationBase {
  id: string
  inviteStatus: InvitationStatus
  projectId: string
  projectName: string
  tenantId: string
  tenantName: string
  subject: string
  /** "YYYY-MM-DD HH:mm:ss" */
  visitStartDate: string
  visitEndDate: string
  inviteFloors: PassFloor[]
}

/** An invitation in the list of the user who made it. */
export interface Invitation extends InvitationBase {
  inviteVisitors: InvitedVisitor[]
}

/** An invitation in the list of the user who received it. There a cancelled one may also have the status 4. */
export interface ReceivedInvitation extends Omit<InvitationBase, 'inviteStatus'> {
  inviteStatus: InvitationStatus | 4
  businessType?: InvitationBusiness
  inviteVisitor?: InvitedVisitor
}

export interface InvitationDetail extends InvitationBase {
  inviterName?: string
  inviterPhone?: string
  inviterProfileId?: string
  visitors: InvitedVisitor[]
  /** The visitor's page may show the pass now. */
  displayQrCode?: boolean
  /** Missing if the invitation has no pass. */
  securedQrCode?: string
}

export type InvitationRequest = {
  businessType: InvitationBusiness
  projectId: string
  projectName: string
  tenantId: string
  tenantName: string
  inviteFloors: PassFloor[]
  inviteVisitors: InviteVisitor[]
  subject: string
  /** "YYYY-MM-DD HH:mm:ss" */
  visitStartDate: string
}

type InvitationQuery = {
  businessType: InvitationBusiness | ''
  page: number
  size: number
  projectId: string
  lbsId: string
}

/** The tenant behind an invitation code. */
export interface InvitationCodeInfo {
  floors: PassFloor[]
  tenantId: string
  tenantName: string
  /** The tenant accepts applications from visitors. */
  callCodeSwitch?: boolean
  expired?: boolean
}

export type InvitationApplication = {
  invitationCode: string
  inviteVisitors: InviteVisitor[]
  subject: string
  /** "YYYY-MM-DD HH:mm:ss" */
  visitStartDate: string
}

export type CertificateType = 'IDCARD' | 'PASSPORT' | 'HKM' | 'TWRP' | 'FPRIDCARD' | 'DRIVELICENSE' | 'OTHER'

export type TemporaryVisitRequest = {
  buildingId: string
  buildingName: string
  chinaCitizen: true
  floorId: string
  floorName: string
  certType: CertificateType
  identityNo: string
  remark: string
  tenantId: string
  tenantName: string
  visitorEmail: string
  visitorName: string
  visitorPhone: string
  visitorDeviceId: string
  projectId: string
  checkPhone: true
  verifyCode: string
  areaCode?: string
}

export interface TemporaryVisit {
  id: string
  approvalStatus: 'WAITING' | 'PASS' | 'REFUSED' | 'EXPIRED' | 'FORBIDDEN'
  /** How often the pass can open a gate in total, and how often it still can. */
  maxUse?: number
  remainingUse?: number
  buildingId: string
  buildingName: string
  floorId: string
  floorName: string
  projectId: string
  projectName: string
  tenantId: string
  tenantName: string
  visitorName: string
  visitorPhone: string
  /** "YYYY-MM-DD HH:mm:ss" */
  visitStartDate: string
  visitEndDate: string
}

/** Whether the user may invite visitors, and for which tenants or rooms. */
export interface VisitorSwitch {
  available?: boolean
  tenantIds?: string[]
  roomIds?: string[]
}

export interface AccessCodeSwitch {
  available?: boolean
  /** The user may enter every floor, and can switch between the sites in `lbsList`. */
  superAccess?: boolean
  /** Why there is no pass. 1: the user has no verified identity; 2: their company doesn't use passes. */
  scene?: 1 | 2
  lbsList?: { lbsId: string }[]
}

// --- Records as the service sends them -----------------------------------------------------------------------------

const completeFloor = (floor: Partial<PassFloor>): PassFloor => ({
  buildingId: '',
  buildingName: '',
  floorId: '',
  floorName: '',
  ...floor,
})

const completeVisitor = (visitor: SentVisitor): InvitedVisitor => ({
  visitorName: '',
  visitorPhone: '',
  ...visitor,
})

/** Without the status: received invitations have one more value for it. */
type SentInvitation = Sent<Omit<InvitationBase, 'inviteStatus'>, 'id'>

type SentVisitor = Sent<InvitedVisitor, 'id'>

const completeInvitation = <Invitation extends SentInvitation>(invitation: Invitation) => ({
  projectId: '',
  projectName: '',
  tenantId: '',
  tenantName: '',
  subject: '',
  visitStartDate: '',
  visitEndDate: '',
  ...invitation,
  inviteFloors: (invitation.inviteFloors ?? []).map(completeFloor),
})

type Listed = Sent<InvitationBase, 'id' | 'inviteStatus'> & { inviteVisitors?: SentVisitor[] }

async function invitationsOf(query: InvitationQuery & { inviteStatus?: '0'; startTime?: string }) {
  const invitations = await get.page<Listed>(`${ACCESS_CONTROL}/invitation/list`, query)
  return mapPage(invitations, ({ inviteVisitors = [], ...invitation }): Invitation => ({
    ...completeInvitation(invitation),
    inviteVisitors: inviteVisitors.map(completeVisitor),
  }))
}

// --- Requests ------------------------------------------------------------------------------------------------------

export async function getStaffQrcode(request: StaffPassRequest): Promise<PassCode> {
  const url = `${ACCESS_CONTROL}/access/qrcode/general`
  return { codeBase64: '', ...(await post.record<Sent<PassCode, 'securedQrCode'>>(url, request)) }
}

export async function getVisitQrcode(request: VisitorPassRequest): Promise<VisitorPassCode> {
  const url = `${ACCESS_CONTROL}/access/qrcode/visit`
  const config = { requireLogin: false, isHandleError: false }
  const { expireTime, ...code } = await post.record<
    Sent<PassCode, 'securedQrCode'> & { expireTime?: number | string }
  >(url, request, config)
  // Some services send a time as a text.
  const end = amountOf(expireTime) ?? momentOf(String(expireTime))
  return { codeBase64: '', ...code, expireTime: Number.isNaN(end) ? undefined : end }
}

/** The page shows a refusal itself, because the reason may be in its details. */
export async function addInvite(invitation: InvitationRequest) {
  return post.made(`${ACCESS_CONTROL}/invitation/invite`, invitation, {
    isHandleError: false,
  })
}

export async function cancelInvite(cancellation: { visitId: string }, config?: RequestConfig) {
  return put.done(`${ACCESS_CONTROL}/invitation/cancelInvite`, cancellation, config)
}

export async function inviteDetail({
  visitId,
  visitorId,
}: {
  visitId: string
  visitorId: string
}): Promise<InvitationDetail> {
  const { visitors = [], ...invitation } = await get.record<
    Sent<Omit<InvitationDetail, 'visitors'>, 'id' | 'inviteStatus'> & { visitors?: SentVisitor[] }
  >(ACCESS_CONTROL + path`/invitation/detail?visitId=${visitId}&visitorId=${visitorId}`, undefined, {
    requireLogin: false,
    isHandleError: false,
  })
  return { ...completeInvitation(invitation), visitors: visitors.map(completeVisitor) }
}

export async function getInviteListToday(
  query: InvitationQuery & { inviteStatus: '0'; startTime: string; endTime: string },
) {
  return invitationsOf(query)
}

export async function getInviteListFuture(query: InvitationQuery & { inviteStatus: '0'; startTime: string }) {
  return invitationsOf(query)
}

export async function getInviteListHistory(query: InvitationQuery) {
  return invitationsOf(query)
}

/** Invitations that were sent to a phone number. State "0" is valid, "1" is over. */
export async function getInvitedListAPI(query: {
  page: number
  size: number
  state: '0' | '1'
  phoneNumber: string
}) {
  const url = `${ACCESS_CONTROL}/invitation/invited/list`
  const invitations = await get.page<Sent<ReceivedInvitation, 'id' | 'inviteStatus'>>(url, query)
  return mapPage(invitations, (invitation): ReceivedInvitation => completeInvitation(invitation))
}

/** Sends the invitation's text message again. */
export async function getRePhoneCode(query: { inviteId: string }) {
  return get.done(`${ACCESS_CONTROL}/invitation/resend`, query)
}

export async function getInvitationCodeInfoAPI(code: string): Promise<InvitationCodeInfo> {
  const url = ACCESS_CONTROL + path`/invitation/code/detail/${code}`
  const config = { requireLogin: false }
  const company = await get.record<Sent<InvitationCodeInfo, 'tenantId'>>(url, undefined, config)
  return { tenantName: '', ...company, floors: (company.floors ?? []).map(completeFloor) }
}

export async function invitationApplyAPI(application: InvitationApplication) {
  return post.done(`${ACCESS_CONTROL}/invitation/apply`, application, { requireLogin: false })
}

export async function temporaryVisitorApply(request: TemporaryVisitRequest) {
  const { id } = await post.made(`${ACCESS_CONTROL}/temp-visit/apply`, request, { requireLogin: false })
  const { buildingId, visitorDeviceId } = request
  return { id: id ?? (await tempVisitorDetail({ buildingId, visitorDeviceId }))?.id ?? '' }
}

/** Loads a visit by its id, or the one that was registered on this phone in a building. */
export async function tempVisitorDetail(
  query: { id: string } | { buildingId: string; visitorDeviceId: string },
): Promise<TemporaryVisit | null> {
  const url = `${ACCESS_CONTROL}/temp-visit/detail`
  const config = { requireLogin: false }
  const visit = await get.optional<Sent<TemporaryVisit, 'id' | 'approvalStatus'>>(url, query, config)
  return (
    visit && {
      ...completeFloor(visit),
      projectId: '',
      projectName: '',
      tenantId: '',
      tenantName: '',
      visitorName: '',
      visitorPhone: '',
      visitStartDate: '',
      visitEndDate: '',
      ...visit,
    }
  )
}

export async function getVerifyCodeAPI(request: {
  phoneNumber: string
  projectId: string
  areaCode?: string
  buildingId: string
}) {
  return post.done(`${ACCESS_CONTROL}/temp-visit/phone`, request, {
    requireLogin: false,
    isHandleError: false,
  })
}

export async function switchVisitor(query: { lbsId: string }) {
  return get.optional<VisitorSwitch>(`${ACCESS_CONTROL}/switch/visitor`, query)
}

export async function switchVisitorCode(query: { tenantId: string }) {
  return get.optional<{ available?: boolean }>(`${ACCESS_CONTROL}/switch/visit/code`, query, {
    requireLogin: false,
  })
}

export async function switchAccessCode(query: { lbsId: string; projectId: string }) {
  return get.optional<AccessCodeSwitch>(`${ACCESS_CONTROL}/switch/access/code`, query)
}

/** The floors that the user may enter at a site. */
export async function getPassagesListMBTR(lbsId: string) {
  const passages = await get.list<Partial<Passage>>(ACCESS_CONTROL + path`/access/permissions/${lbsId}`)
  return passages.map((passage): Passage => ({ isDefault: false, ...passage, ...completeFloor(passage) }))
}

/** Makes a floor the default one of its building. */
export async function updatePermissionAPI(choice: { floorId: string }) {
  return put.done(`${ACCESS_CONTROL}/access/permission/default`, choice, {
    isHandleError: false,
  })
}

/** Returns the phone number that the user has shared through WeChat. */
export async function getCustomerPhoneNumber(authorization: {
  encryptedData: string
  iv: string
  jscode: string
}) {
  return post.record<{ phoneNumber: string }>('/oauth/v1/obtain/authorization-info/phone', authorization, {
    requireLogin: false,
    isHandleError: false,
  })
}
