import type { InvitedVisitor, Invitation, InvitationDetail, InvitationRequest } from '@/apis/accessControl'
import { floorLabel } from '@/app/gate/floorLabel'
import { tracker, type Step } from '@/app/reports/tracking'
import { RoleFormat } from '@/environment/formats'
import { useAppStore } from '@/store/app'
import type { Floor, PassFloor, TenantDetail } from '@/store/records'
import { isoTime, momentOf } from '@/utils/clock'
import { deduplicate } from '@/utils/lists'
import { statusOf } from './invitationStatus'
import type { Reception } from './reception'

/*
 * Events of visits: numbered steps of several events. They never contain numbers of identity documents.
 */

export type Fields = Record<string, unknown>

type VisitEvent =
  'submit_invitation' | 'guest_invitation' | 'invitation_detail' | 'submit_visitor_request' | 'share'

function report(event: VisitEvent, step: Step, fields: () => Fields): void {
  tracker(event).track(step, fields)
}

const FORMATS: (RoleFormat | undefined)[] = [RoleFormat.OFFICE, RoleFormat.RESIDENCE, RoleFormat.APARTMENT]

/** 1 office, 2 residence, 3 apartment, 4 others. */
export function formatNumber(format = useAppStore().currentFormat): number {
  return FORMATS.indexOf(format) + 1 || 4
}

/** The list of all visitors reports the format by its name, not by its number. */
export const formatName = () => ['办公楼', '住宅', '公寓'][formatNumber() - 1] ?? ''

export function siteFields(): Fields {
  const { lbsId, lbsName } = useAppStore()
  return { project_lbs_id: lbsId, project_lbs_name: lbsName }
}

/** Converts "YYYY-MM-DD HH:mm:ss" to the ISO format that events use. */
export const moment = (time?: string) => (time ? isoTime(momentOf(time)) : '')

interface Visit {
  projectId: string
  projectName: string
  inviteFloors: readonly PassFloor[]
  tenantId: string
  tenantName: string
  subject: string
  visitStartDate: string
}

export function visitFields({ inviteFloors, ...visit }: Visit): Fields {
  const joined = (field: keyof PassFloor) => inviteFloors.map((floor) => floor[field]).join()
  return {
    invitation_time: moment(visit.visitStartDate),
    project_id: visit.projectId,
    project_name: visit.projectName,
    building_id: joined('buildingId'),
    building_name: joined('buildingName'),
    floor_id: joined('floorId'),
    floor_name: joined('floorName'),
    unit_id: visit.tenantId,
    unit_name: visit.tenantName,
    invitation_desc: visit.subject,
  }
}

/** Picks the fields one by one, so that new fields of the services are never reported. */
const visitorFields = ({ id, visitorName, visitorPhone, gender, areaCode }: InvitedVisitor) => ({
  id,
  visitorName,
  visitorPhone,
  gender,
  areaCode,
})

// --- The form of an invitation -------------------------------------------------------------------------------------

interface NewInvitation extends Fields {
  /** The invitation from which the form was filled in. */
  earlierId?: string
  /** The request as it would be sent; needs a chosen place. */
  request?: () => InvitationRequest
}

export function reportNewInvitation(step: Step, { earlierId, request, ...more }: NewInvitation): void {
  report('submit_invitation', step, () => ({
    source_type: earlierId ? '访客邀请详情页' : '首页',
    source_id: '',
    source_name: '功能球',
    scene: earlierId ? 2 : 1,
    ...(step !== 'show' && step !== 98 && request && requestFields(request())),
    ...more,
  }))
}

const GENDERS = { 1: 'male', 2: 'female' }

function requestFields(request: InvitationRequest): Fields {
  const { inviteVisitors, inviteFloors, tenantName } = request
  const isOffice = formatNumber() === 1
  return {
    ...siteFields(),
    ...visitFields(request),
    audittype: formatNumber(),
    company_name: isOffice ? tenantName : '',
    ...(isOffice && { floor_name: inviteFloors.map(floorLabel).join() }),
    visitors_cnt: inviteVisitors.length,
    visitors_detail: inviteVisitors.map(({ visitorName, visitorPhone, gender }) =>
      JSON.stringify({
        visitor_name: visitorName,
        visitor_gendar: GENDERS[gender] ?? '',
        visitor_mobile: visitorPhone,
      }),
    ),
  }
}

// --- The lists of invitations --------------------------------------------------------------------------------------

/** Reports the content of a list, which later taps repeat. Only the history is loaded page by page. */
export function reportList(step: Step, items: readonly { id: string }[] = [], more: Fields = {}): void {
  // Unknown before the response.
  const count = step === 'ask' ? '' : items.length
  report('guest_invitation', step, () =>
    Object.assign(tracker('guest_invitation').eventData, {
      invitation_list_id: items.map(({ id }) => id),
      invitation_category: '',
      page_total: '',
      page: '',
      page_size: count,
      result_num: count,
      ...more,
    }),
  )
}

export const reportListLink = (step: 101 | 103) => tracker('guest_invitation').track(step)

export function reportCard(step: 'act' | 102, invitation: Invitation, listing: Fields): void {
  report('guest_invitation', step, () => {
    const { id, inviteVisitors, inviteFloors, tenantName, inviteStatus } = invitation
    const buildings = deduplicate(inviteFloors, 'buildingId')
    return {
      ...siteFields(),
      ...visitFields(invitation),
      building_id: buildings.map(({ buildingId }) => buildingId).join(),
      building_name: buildings.map(({ buildingName }) => buildingName).join(),
      invitation_click_id: id,
      audittype: String(formatNumber()),
      company_name: formatNumber() === 1 ? tenantName : '',
      visitors_detail: JSON.stringify(inviteVisitors.map(visitorFields)),
      visitors_cnt: inviteVisitors.length,
      status: statusOf(inviteStatus).text,
      ...listing,
    }
  })
}

// --- One invitation, as its host sees it ---------------------------------------------------------------------------

interface OpenInvitation extends Fields {
  id: string
  invitation?: InvitationDetail
}

export function reportInvitation(step: Step, { id, invitation, ...more }: OpenInvitation): void {
  const number = formatNumber()
  report('invitation_detail', step, () => ({
    source_type: step === 'show' ? '访客邀请列表' : '首页',
    source_id: '',
    source_name: '',
    invitation_id: id,
    audittype: number < 4 ? String(number) : '',
    ...siteFields(),
    ...(step !== 'show' && invitation && invitationFields(invitation)),
    ...more,
  }))
}

function invitationFields(invitation: InvitationDetail): Fields {
  const { visitors } = invitation
  return {
    ...visitFields(invitation),
    visitors_detail: visitors.map((visitor) => JSON.stringify(visitorFields(visitor))),
    visitors_cnt: visitors.length,
  }
}

export function reportShare(id: string): void {
  report('share', 'act', () => ({
    type: '访客邀请',
    share_channel: '微信好友/微信群',
    share_sa_utm: '',
    share_utm_campaign: '',
    share_utm_source: '',
    share_utm_medium: '',
    share_utm_content: '',
    share_utm_term: '',
    item_id: id,
    item_name: '',
  }))
}

// --- Visitors without an invitation --------------------------------------------------------------------------------

interface WalkIn extends Fields {
  reception: Reception
  name: string
  phone: string
  company?: TenantDetail['tenant']
  floor?: Floor
}

export function reportWalkIn(step: Step, { reception, name, phone, company, floor, ...more }: WalkIn): void {
  const { building, projectName } = reception
  report('submit_visitor_request', step, () => ({
    audittype: 1,
    ...siteFields(),
    visitor_name: name,
    visitor_mobile: phone,
    project_id: building.projectId,
    project_name: projectName,
    building_id: building.id,
    building_name: building.name,
    unit_id: company?.id ?? '',
    unit_name: company?.brandName ?? '',
    company_name: company?.brandName ?? '',
    floor_id: floor?.id ?? '',
    floor_name: floor?.name ?? '',
    ...more,
  }))
}
