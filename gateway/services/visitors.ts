import { Hono } from 'hono'
import type {
  Invitation,
  InvitationApplication,
  InvitationCodeInfo,
  InvitationDetail,
  InvitationRequest,
  InvitationStatus,
  ReceivedInvitation,
  TemporaryVisit,
  TemporaryVisitRequest,
  VisitorPassCode,
  VisitorPassRequest,
  VisitorSwitch,
} from '../../src/apis/accessControl'
import type { CustomerUser, PassFloor, TenantDetail } from '../../src/store/records'
import { codePicture } from '../codePicture'
import { redeemCode, refuseCode, sendCode } from '../codes'
import { found, ok, refuse, refuseUnknown } from '../reply'
import { resultPage } from '../resultPage'
import { signedIn } from '../session'
import { identities, isInForce, people, userWith } from '../world/people'
import { placeOf } from '../world/place'
import { buildings, floors, siteOf, tenants } from '../world/sites'
import { daysAgo, newId, now } from '../world/stamps'
import { verifiedAt } from './accessControl'
import { issueCode, notify } from './gate'

/*
 * Invitations and visits. 林予安 invites to an office and a flat, 周岚 to an office, 宋时雨 to places in four projects. All of
 * them are invited, too. Guests can also apply with a company's code, or come without an invitation: the control page
 * decides on both.
 */

/** How long a visitor's code is valid, in milliseconds. Short, so that its renewal can be tried out. */
const CODE_LIFETIME = 45_000

interface HostedInvitation extends InvitationDetail {
  businessType: InvitationRequest['businessType']
  displayQrCode: boolean
  securedQrCode: string
  hostId: string
}

// --- The sample -------------------------------------------------------------------------------------------------

const [resident, newcomer, colleague] = people.map(({ user }) => user) as [
  CustomerUser,
  CustomerUser,
  CustomerUser,
]

type Place = Omit<InvitationRequest, 'inviteVisitors' | 'subject' | 'visitStartDate'>

function officeOf(tenantId: string): Place {
  const entry = tenantWith(tenantId)!
  return {
    businessType: 'MARKET_OFFICE',
    projectId: entry.project.id,
    projectName: entry.project.name,
    tenantId,
    tenantName: entry.tenant.brandName,
    inviteFloors: floorsOf(entry),
  }
}

/** For a home without a tenant, `tenantId` is '0' or empty. */
function flat(roomId: string, tenantId: string): Place {
  const { lbsId, projectId, buildingId, floorId, positionItem } = placeOf(roomId)!
  const { projectName, buildingName, floorName, roomName } = positionItem
  return {
    businessType: siteOf(lbsId).lbs.format === 'RESIDENCE' ? 'RESIDENCE' : 'APARTMENT',
    projectId,
    projectName,
    tenantId,
    tenantName: roomName,
    inviteFloors: [{ floorId, floorName, buildingId, buildingName }],
  }
}

const GUESTS = [
  ['许知远', 1],
  ['沈清和', 2],
  ['顾明哲', 1],
  ['叶舒然', 2],
  ['韩亦辰', 1],
  ['苏念安', 2],
] as const

/** Guests are given by their index in the list above, or by their account. */
function sample(
  host: CustomerUser,
  place: Place,
  guests: (number | CustomerUser)[],
  [day, time]: [daysFromNow: number, time: string],
  subject = '',
  inviteStatus: InvitationStatus = 0,
): HostedInvitation {
  const inviteVisitors = guests.map((guest) => {
    const [visitorName, gender] =
      typeof guest === 'number' ? GUESTS[guest]! : [guest.realName || '林先生', guest.gender || 1]
    const visitorPhone = typeof guest === 'number' ? `1390000001${guest + 1}` : guest.phoneNumber
    return {
      chinaCitizen: true,
      visitorEmail: '',
      visitorName,
      visitorPhone,
      gender,
      areaCode: '+86',
    } as const
  })
  const visitStartDate = `${daysAgo(-day).slice(0, 10)} ${time}:00`
  return { ...newInvitation(host, { ...place, inviteVisitors, subject, visitStartDate }), inviteStatus }
}

const work = officeOf('t-501')
const home = flat('b-104-0801', 't-601')
const otherWork = officeOf('t-531')

/** A user with homes and an office in several projects. */
const commuter = userWith('13800000011')

/** Newest first. */
export const invitations: HostedInvitation[] = [
  sample(resident, work, [1, 2, 3], [3, '14:00'], '年度审计，需要会议室与投影'),
  sample(resident, work, [2], [1, '10:00'], '合同签署'),
  { ...sample(resident, work, [0], [0, '00:00'], '项目评审'), id: 'invitation-2' },
  sample(resident, work, [4], [0, '23:45']),
  sample(resident, work, [5], [2, '09:30'], '面试', 'PENDING_REVIEW'),
  sample(resident, work, [3], [0, '00:00'], '设备巡检', 'EFFECTIVE'),
  { ...sample(resident, work, [0], [-6, '14:00'], '项目评审', 1), id: 'invitation-1' },
  sample(resident, work, [1, 4], [-8, '09:00'], '', 2),
  sample(resident, work, [2], [-9, '16:00'], '产品演示', 3),
  sample(resident, work, [5], [-12, '11:00'], '面试', 'UN_EFFECTIVE'),
  sample(resident, work, [3], [-15, '15:30'], '', 'CANCELLED'),
  sample(resident, work, [0, 1], [-21, '10:00'], '季度汇报', 1),
  sample(resident, work, [4], [-30, '13:00'], '', 1),
  sample(resident, home, [3, 5], [0, '00:00'], '周末聚餐'),
  sample(resident, home, [0], [-5, '18:00'], '搬家', 1),

  sample(commuter, officeOf('t-507'), [1], [1, '10:00'], '方案汇报'),
  sample(commuter, flat('b-1501-0702', '0'), [2], [0, '00:00'], '周末聚餐'),
  sample(commuter, flat('b-1501-0701', '0'), [4], [2, '18:00'], '看房'),
  sample(commuter, flat('b-1501-0702', '0'), [3], [-4, '19:00'], '朋友来访', 1),
  sample(commuter, flat('b-1501-0701', '0'), [4], [-9, '14:00'], '家电安装', 1),
  sample(commuter, flat('b-1301-0201', ''), [5], [-12, '11:00'], '探亲', 1),
  sample(commuter, flat('b-1882-1101', 't-561'), [0], [-3, '20:00'], '', 1),
  sample(resident, home, [commuter], [0, '00:00'], '搬家帮手'),

  sample(colleague, otherWork, [resident], [0, '00:00'], '联合测试'),
  sample(colleague, otherWork, [resident, 2], [4, '13:30'], '方案评审'),
  sample(colleague, otherWork, [0], [1, '15:00'], '机器人演示'),
  sample(resident, home, [newcomer, colleague], [0, '00:00'], '周末聚餐'),
  ...Array.from({ length: 12 }, (_, week) =>
    sample(
      colleague,
      otherWork,
      [resident],
      [-7 * (week + 1), '13:30'],
      '例会',
      ([1, 1, 2, 3] as const)[week % 4],
    ),
  ),
]

const visits: (Required<TemporaryVisit> & { visitorDeviceId: string })[] = []

// --- Places -----------------------------------------------------------------------------------------------------

function tenantWith(id: string): TenantDetail | undefined {
  return tenants.find(({ tenant }) => tenant.id === id)
}

function floorIn(
  own: TenantDetail['buildings'],
  { id, name, buildingId }: TenantDetail['floors'][number],
): PassFloor {
  const buildingName = own.find((building) => building.id === buildingId)?.name ?? ''
  return { floorId: id, floorName: name, buildingId, buildingName }
}

function floorsOf({ floors: own, buildings: itsBuildings }: TenantDetail): PassFloor[] {
  return own.map((floor) => floorIn(itsBuildings, floor))
}

// --- Invitations --------------------------------------------------------------------------------------------------

function newInvitation(host: CustomerUser, request: InvitationRequest): HostedInvitation {
  const { inviteFloors, inviteVisitors, ...rest } = request
  return {
    ...rest,
    id: newId(),
    hostId: host.id,
    inviteStatus: 0,
    visitEndDate: `${request.visitStartDate.slice(0, 10)} 23:59:59`,
    inviterName: host.realName,
    inviterPhone: host.phoneNumber,
    inviterProfileId: host.id,
    inviteFloors: inviteFloors.map((floor) => ({ ...floor, tenantName: request.tenantName })),
    visitors: inviteVisitors.map((visitor) => ({ ...visitor, id: newId() })),
    displayQrCode: false,
    securedQrCode: '',
  }
}

/** Returns true if all floors belong to the host's company or home. */
function mayHost(user: CustomerUser, { projectId, inviteFloors }: InvitationRequest): boolean {
  const own = identities
    .filter(
      (identity) => identity.userId === user.id && identity.projectId === projectId && isInForce(identity),
    )
    .flatMap(({ auditType, companyNumber, floorId }) =>
      auditType === 'OFFICE' ? tenantWith(companyNumber)!.tenant.floorIdSet : [floorId],
    )
  return inviteFloors.every((floor) => own.includes(floor.floorId))
}

const isOpen = ({ inviteStatus }: HostedInvitation) =>
  [0, 'PENDING_REVIEW', 'EFFECTIVE'].includes(inviteStatus)

const TEN_MINUTES = 1 / 144

/** Updates an invitation to the present time. It is valid on its day, and has a code from ten minutes before its time. */
function asOfNow(invitation: HostedInvitation): HostedInvitation {
  const { visitStartDate, visitEndDate } = invitation
  if (isOpen(invitation) && visitEndDate < now()) {
    invitation.inviteStatus = invitation.inviteStatus === 0 ? 2 : 'UN_EFFECTIVE'
  }
  const mayEnter = [0, 1, 'EFFECTIVE'].includes(invitation.inviteStatus)
  const isItsDay = visitStartDate.slice(0, 10) <= now() && now() <= visitEndDate
  invitation.displayQrCode = mayEnter && isItsDay
  const hasCode = invitation.displayQrCode && visitStartDate <= daysAgo(-TEN_MINUTES)
  invitation.securedQrCode = hasCode ? codePicture(invitation.id) : ''
  return invitation
}

function findInvitation(visitId?: string, visitorId?: string): HostedInvitation | undefined {
  const known = invitations.find(
    ({ id, visitors }) => id === visitId || visitors.some((visitor) => visitor.id === visitorId),
  )
  return known && asOfNow(known)
}

function asListed({ visitors, ...invitation }: HostedInvitation): Invitation {
  return { ...invitation, inviteVisitors: visitors }
}

/** Returns true if the guest may enter now, and marks the visit as done. */
function letIn(invitation: HostedInvitation): boolean {
  const mayEnter = asOfNow(invitation).securedQrCode !== ''
  if (mayEnter && invitation.inviteStatus === 0) invitation.inviteStatus = 1
  return mayEnter
}

const NO_CODE = {
  400015: { zh: '未到邀请时间，请稍后再来', en: 'Your visit has not begun yet' },
  400016: { zh: '邀请已过期', en: 'This invitation has expired' },
  400017: { zh: '邀请已取消，请联系邀请人', en: 'This invitation was cancelled. Please ask your host.' },
}

function reasonForNoCode({ inviteStatus, visitEndDate }: HostedInvitation): keyof typeof NO_CODE {
  if (inviteStatus === 3 || inviteStatus === 'CANCELLED') return 400017
  const isOver = inviteStatus === 2 || inviteStatus === 'UN_EFFECTIVE' || visitEndDate < now()
  return isOver ? 400016 : 400015
}

// --- Walk-ins -----------------------------------------------------------------------------------------------------

function useUp(visit: Required<TemporaryVisit>): boolean {
  const mayEnter = visit.approvalStatus === 'PASS' && visit.remainingUse > 0
  if (mayEnter) visit.remainingUse -= 1
  return mayEnter
}

/** Visits and applications for the control page, where the companies decide. */
export function openDecisions() {
  const applications = invitations.filter(({ inviteStatus }) => inviteStatus === 'PENDING_REVIEW')
  return [
    ...visits.map(({ id, visitorName, tenantName, approvalStatus }) => ({
      id,
      title: `${visitorName} → ${tenantName}: ${approvalStatus}`,
      answers: ['PASS', 'REFUSED', 'EXPIRED', 'FORBIDDEN'],
    })),
    ...applications.map(({ id, visitors, tenantName }) => ({
      id,
      title: `${visitors[0]?.visitorName} → ${tenantName}, by code`,
      answers: ['EFFECTIVE', 'UN_EFFECTIVE'],
    })),
  ]
}

/** Returns false if there is no such visit or application. */
export function decide(id: string, answer: string): boolean {
  if (!openDecisions().some((open) => open.id === id && open.answers.includes(answer))) return false
  const visit = visits.find((known) => known.id === id)
  if (visit) {
    visit.approvalStatus = answer as TemporaryVisit['approvalStatus']
    notify(`temp-visitor?visitId=${id}`, { approvalStatus: answer })
  } else findInvitation(id)!.inviteStatus = answer as InvitationStatus
  return true
}

// --- Companies that accept applications. Their code is their id -----------------------------------------------------

const expiredCodes = ['t-502']
const closedCodes = ['t-503']
const companiesWithoutVisits = ['t-504']
/** The response for these companies is empty. */
const companiesWithoutResponse = ['t-505']

export const visitors = new Hono()
  .post('/v1/access/qrcode/visit', async (context) => {
    const request = await context.req.json<VisitorPassRequest>()
    const answer = (holder: string, isLetIn: () => boolean) =>
      ok<VisitorPassCode>(context, {
        ...issueCode(holder, { lifetime: CODE_LIFETIME, isLetIn }),
        expireTime: Date.now() + CODE_LIFETIME,
      })

    if (request.visitorGroup === 'TEMP_VISITOR') {
      const visit = visits.find(({ id }) => id === request.visitId)
      if (visit?.approvalStatus !== 'PASS') return refuse(context, '400016', NO_CODE[400016])
      return answer(visit.visitorName, () => useUp(visit))
    }
    const invitation = findInvitation(request.visitId, request.visitorId)
    if (!invitation) return refuseUnknown(context)
    if (!invitation.securedQrCode) {
      const reason = reasonForNoCode(invitation)
      return refuse(context, String(reason), NO_CODE[reason])
    }
    const guest = invitation.visitors.find(({ id }) => id === request.visitorId) ?? invitation.visitors[0]
    return answer(`${guest?.visitorName} ${request.directFloorId}`, () => letIn(invitation))
  })

  .post('/v1/invitation/invite', signedIn, async (context) => {
    const request = await context.req.json<InvitationRequest>()
    const invitesThemselves = request.inviteVisitors.some(
      ({ visitorPhone }) => visitorPhone === context.var.user.phoneNumber,
    )
    if (invitesThemselves) {
      // The service puts the reasons for single fields into `details`.
      return context.json({
        code: '400001',
        data: null,
        message: 'Bad request',
        details: [{ message: '不能邀请自己' }],
      })
    }
    if (!mayHost(context.var.user, request)) return refuseUnknown(context)
    const invitation = newInvitation(context.var.user, request)
    invitations.unshift(invitation)
    return ok(context, { id: invitation.id })
  })
  .put('/v1/invitation/cancelInvite', signedIn, async (context) => {
    const { visitId } = await context.req.json<{ visitId: string }>()
    const invitation = findInvitation(visitId)
    if (!invitation || invitation.hostId !== context.var.user.id) return refuseUnknown(context)
    if (!isOpen(invitation)) {
      return refuse(context, '400018', {
        zh: '该邀请已无法取消',
        en: 'This invitation can no longer be cancelled',
      })
    }
    invitation.inviteStatus = invitation.inviteStatus === 0 ? 3 : 'CANCELLED'
    return ok(context, null)
  })
  .get('/v1/invitation/detail', (context) => {
    const { visitId, visitorId } = context.req.query()
    return found<InvitationDetail>(context, findInvitation(visitId, visitorId))
  })
  .get('/v1/invitation/list', signedIn, (context) => {
    const { inviteStatus, businessType, startTime = '', endTime = '9', projectId } = context.req.query()
    const chosen = invitations
      .map(asOfNow)
      .filter(
        (invitation) =>
          invitation.hostId === context.var.user.id &&
          invitation.projectId === projectId &&
          invitation.businessType === businessType &&
          (inviteStatus !== '0' || isOpen(invitation)) &&
          invitation.visitStartDate >= startTime &&
          invitation.visitStartDate <= endTime,
      )
    return ok(context, resultPage<Invitation>(context, chosen.map(asListed)))
  })
  .get('/v1/invitation/invited/list', signedIn, (context) => {
    const { state, phoneNumber } = context.req.query()
    const received = invitations
      .map(asOfNow)
      .filter((invitation) => isOpen(invitation) === (state === '0'))
      .flatMap(({ visitors: guests, ...invitation }) =>
        guests
          .filter(({ visitorPhone }) => visitorPhone === phoneNumber)
          .map((inviteVisitor) => ({ ...invitation, inviteVisitor })),
      )
    return ok(context, resultPage<ReceivedInvitation>(context, received))
  })
  .get('/v1/invitation/resend', signedIn, (context) => {
    const invitation = findInvitation(context.req.query('inviteId'))
    return invitation?.hostId === context.var.user.id ? ok(context, null) : refuseUnknown(context)
  })
  .get('/v1/invitation/code/detail/:code', (context) => {
    const code = context.req.param('code')
    const entry = tenantWith(code)
    if (!entry) return refuseUnknown(context)
    return ok<InvitationCodeInfo>(context, {
      floors: floorsOf(entry),
      tenantId: entry.tenant.id,
      tenantName: entry.tenant.brandName,
      callCodeSwitch: !closedCodes.includes(code),
      expired: expiredCodes.includes(code),
    })
  })
  .post('/v1/invitation/apply', async (context) => {
    const { invitationCode, ...application } = await context.req.json<InvitationApplication>()
    if (!tenantWith(invitationCode)) return refuseUnknown(context)
    const invitation = newInvitation(resident, { ...application, ...officeOf(invitationCode) })
    invitations.unshift({ ...invitation, inviteStatus: 'PENDING_REVIEW' })
    return ok(context, null)
  })

  .post('/v1/temp-visit/phone', async (context) => {
    const { phoneNumber } = await context.req.json<{ phoneNumber: string }>()
    sendCode(phoneNumber)
    return ok(context, null)
  })
  .post('/v1/temp-visit/apply', async (context) => {
    const request = await context.req.json<TemporaryVisitRequest>()
    if (!redeemCode(request.visitorPhone, request.verifyCode)) return refuseCode(context)
    const building = buildings.find((entry) => entry.building.id === request.buildingId)?.building
    const floor = floors.find(({ id }) => id === request.floorId)
    if (!building || floor?.buildingId !== building.id) return refuseUnknown(context)
    const id = newId()
    visits.unshift({
      ...request,
      id,
      floorName: floor.name,
      approvalStatus: 'WAITING',
      maxUse: 4,
      remainingUse: 4,
      projectName: siteOf(building.lbsId).project.name,
      visitStartDate: now(),
      visitEndDate: `${now().slice(0, 10)} 23:59:59`,
    })
    return ok(context, { id })
  })
  .get('/v1/temp-visit/detail', (context) => {
    const { id, buildingId, visitorDeviceId } = context.req.query()
    const visit = visits.find((known) =>
      id ? known.id === id : known.buildingId === buildingId && known.visitorDeviceId === visitorDeviceId,
    )
    return ok<TemporaryVisit | null>(context, visit ?? null)
  })

  .get('/v1/switch/visitor', signedIn, (context) => {
    const own = verifiedAt(context.var.user, context.req.query('lbsId'))
    // Without a verified identity at the site, the service sends null.
    if (own.length === 0) return ok(context, null)
    return ok<VisitorSwitch>(context, {
      available: true,
      tenantIds: own.map(({ companyNumber }) => companyNumber),
      roomIds: own.map(({ roomNumber }) => roomNumber),
    })
  })
  .get('/v1/switch/visit/code', (context) => {
    const { tenantId = '' } = context.req.query()
    if (expiredCodes.includes(tenantId)) return refuseUnknown(context)
    const available = !companiesWithoutVisits.includes(tenantId)
    return ok(context, companiesWithoutResponse.includes(tenantId) ? null : { available })
  })
