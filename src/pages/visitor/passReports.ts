import type { InvitationDetail, TemporaryVisit } from '@/apis/accessControl'
import { passTracker } from '@/app/gate/passTracker'
import type { Step } from '@/app/reports/tracking'
import type { RoleFormat } from '@/environment/formats'
import { useAppStore } from '@/store/app'
import type { PassFloor } from '@/store/records'
import { formatNumber, moment, siteFields, visitFields, type Fields } from './visitReports'

/* Visitors' passes use the same tracker as the user's own pass, so the fields of that pass are removed first. */

const CLEARED = { source_id: undefined, source_name: undefined, show_time: undefined }

function report(step: Step, fields: () => Fields): void {
  passTracker.track(step, () => ({
    ...CLEARED,
    scene: 1,
    code_type: 1,
    code_info: 1,
    character_type: 2,
    fail_reason: '',
    ...siteFields(),
    ...fields(),
  }))
}

/** Events at a gate name the entrance. */
const AT_ENTRANCE: readonly Step[] = ['succeed', 'fail', 'noAnswer']
const entrance = (step: Step, name: string) => ({ entry_item_name: AT_ENTRANCE.includes(step) ? name : '' })

const labelOf = ({ buildingName, floorName }: PassFloor) => `${buildingName}-${floorName}`

const projectFields = ({ projectId = '', projectName = '' } = {}) => ({
  project_id: projectId || useAppStore().lbsDefault.projectId,
  project_name: projectName,
})

interface InvitedVisit extends Fields {
  id: string
  format?: RoleFormat
  invitation?: InvitationDetail
  floor?: PassFloor
}

export function reportInvitedPass(
  step: Step,
  { id, format, invitation, floor, ...more }: InvitedVisit,
): void {
  report(step, () => {
    const { isMBTR, isMUTA } = useAppStore()
    const floors = invitation?.inviteFloors.map(labelOf) ?? []
    return {
      source_type: '微信分享',
      scene: isMBTR || isMUTA ? 2 : 1,
      ...entrance(step, floor ? labelOf(floor) : ''),
      item_list_name: floors,
      item_num: floors.length,
      common_item_num: floors.length,
      audittype: formatNumber(format),
      invitation_id: id,
      ...(invitation && guestFields(invitation, floor)),
      ...projectFields(invitation),
      ...more,
    }
  })
}

function guestFields(invitation: InvitationDetail, floor?: PassFloor): Fields {
  const { visitors, visitStartDate, visitEndDate, tenantName } = invitation
  return {
    ...visitFields({ ...invitation, inviteFloors: floor ? [floor] : [] }),
    company_name: tenantName,
    start_time: moment(visitStartDate),
    end_time: moment(visitEndDate),
    visitors_cnt: visitors.length,
    visitors_detail: visitors.map(({ visitorName, visitorPhone, gender }) =>
      JSON.stringify({
        visitor_name: visitorName,
        visitor_mobile: visitorPhone,
        visitor_gendar: gender === 1 ? 'male' : 'female',
      }),
    ),
    inviter_name: invitation.inviterName,
    inviter_profile_id: invitation.inviterProfileId,
    inviter_mobile: invitation.inviterPhone,
  }
}

interface WalkIn extends Fields {
  id: string
  format?: RoleFormat
  visit?: TemporaryVisit
}

export function reportTemporaryPass(step: Step, { id, format, visit, ...more }: WalkIn): void {
  report(step, () => {
    const floors = visit ? [labelOf(visit)] : []
    return {
      source_type: '扫码',
      ...entrance(step, floors.join()),
      item_list_name: floors,
      item_num: 1,
      common_item_num: 1,
      audittype: formatNumber(format),
      invitation_id: id,
      ...(visit && walkInFields(visit)),
      ...projectFields(visit),
      ...more,
    }
  })
}

function walkInFields(visit: TemporaryVisit): Fields {
  const { visitorName, visitorPhone, visitStartDate, visitEndDate, tenantName, remainingUse } = visit
  return {
    ...visitFields({ ...visit, inviteFloors: [visit], subject: '' }),
    company_name: tenantName,
    start_time: moment(visitStartDate),
    end_time: moment(visitEndDate),
    visitors_cnt: 1,
    visitors_detail: [JSON.stringify({ visitor_name: visitorName, visitor_mobile: visitorPhone })],
    inviter_name: '',
    inviter_profile_id: '',
    inviter_mobile: '',
    current_available_num: remainingUse,
  }
}
