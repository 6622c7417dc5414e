import { Hono } from 'hono'
import type {
  AccessCodeSwitch,
  Invitation,
  InvitationApplication,
  InvitationCodeInfo,
  InvitationDetail,
  InvitationRequest,
  PassCode,
  ReceivedInvitation,
  StaffPassRequest,
  TemporaryVisit,
  TemporaryVisitRequest,
  VisitorPassCode,
  VisitorPassRequest,
  VisitorSwitch,
} from '../src/apis/accessControl'
import type { CustomerUser, Passage, PassFloor, TenantDetail } from '../src/store/records'
import { Choice } from './choices'
import { codePicture } from './codePicture'
import { redeemCode, refuseCode, sendCode } from './codes'
import { findSpaceOrder } from './flexibleSpace'
import { issueCode, PASS_LIFETIME, tell } from './gate'
import { daysAgo, identities, newId, now, people, personOf } from './people'
import { found, ok, refuse, refuseUnknown } from './reply'
import { resultPage } from './resultPage'
import { signedIn } from './session'
import { buildings, floors, siteOf, tenants } from './world'

const passes = new Choice('Pass codes', ['by identity', 'not offered to the company'])
const reception = new Choice(
  'Temporary visits',
  ['PASS', 'WAITING', 'REFUSED', 'EXPIRED', 'FORBIDDEN'],
  (approvalStatus) => tell('temp-visitor?', { approvalStatus }),
)

interface HostedInvitation extends InvitationDetail {
  businessType: ReceivedInvitation['businessType']
  hostId: string
}

const resident = people[0]!.user
const today = daysAgo(0).slice(0, 10)
const company = tenants[0]!
const atWork: InvitationRequest = {
  businessType: 'MARKET_OFFICE',
  projectId: company.project.id,
  projectName: company.project.name,
  tenantId: company.tenant.id,
  tenantName: company.tenant.brandName,
  inviteFloors: floorsOf(company),
  inviteVisitors: [
    {
      chinaCitizen: true,
      visitorEmail: '',
      visitorName: '许知远',
      visitorPhone: '13900000011',
      gender: 1,
      areaCode: '+86',
    },
  ],
  subject: '项目评审',
  visitStartDate: `${today} 09:00:00`,
}

/** Newest first. */
const invitations: HostedInvitation[] = [
  { ...newInvitation(resident, atWork), id: 'invitation-2' },
  {
    ...newInvitation(resident, { ...atWork, visitStartDate: `${daysAgo(6).slice(0, 10)} 14:00:00` }),
    id: 'invitation-1',
  },
]
const visits: (TemporaryVisit & { visitorDeviceId: string })[] = []

function floorsOf({ floors, buildings: itsBuildings }: TenantDetail): PassFloor[] {
  return floors.map(({ id, name, buildingId }) => ({
    floorId: id,
    floorName: name,
    buildingId,
    buildingName: itsBuildings.find((building) => building.id === buildingId)?.name ?? '',
  }))
}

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

/** An invitation holds on its day, from the time it names. */
function asOfNow(invitation: HostedInvitation): HostedInvitation {
  if (invitation.inviteStatus === 0 && invitation.visitEndDate < now()) invitation.inviteStatus = 2
  invitation.displayQrCode = invitation.inviteStatus === 0 && invitation.visitStartDate <= now()
  invitation.securedQrCode = invitation.displayQrCode ? codePicture(invitation.id) : ''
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

function verifiedAt(user: CustomerUser, lbsId?: string) {
  return identities.filter(
    (identity) => identity.userId === user.id && identity.lbsId === lbsId && identity.status === 2,
  )
}

function passSettings(user: CustomerUser, lbsId?: string): AccessCodeSwitch {
  const { superAccessTo } = personOf(user)
  if (superAccessTo.some((site) => site === lbsId)) {
    return { available: true, superAccess: true, lbsList: superAccessTo.map((site) => ({ lbsId: site })) }
  }
  if (verifiedAt(user, lbsId).length === 0) return { available: false, scene: 1 }
  return passes.value === 'by identity' ? { available: true } : { available: false, scene: 2 }
}

/** The floors that users have made their defaults, by user and building. */
const defaultFloors = new Map<string, string>()

/** A pass opens the lobbies and the floors where its holder lives or works. */
function passagesOf(user: CustomerUser, lbsId: string): Passage[] {
  const companies = verifiedAt(user, lbsId).map(({ companyNumber }) => companyNumber)
  const own = tenants
    .filter(({ tenant }) => companies.includes(tenant.id))
    .flatMap(({ tenant }) => tenant.floorIdSet)
  if (companies.length === 0) return []
  return buildings
    .filter(({ building, applicationConfiguration }) => {
      return building.lbsId === lbsId && applicationConfiguration.accessPermitSwitch
    })
    .flatMap(({ building }) => {
      const open = floors.filter(
        ({ id, buildingId, publicFloor }) => buildingId === building.id && (publicFloor || own.includes(id)),
      )
      const standard = defaultFloors.get(user.id + building.id) ?? open.at(-1)?.id
      return open.map(({ id, name }) => ({
        buildingId: building.id,
        buildingName: building.name,
        floorId: id,
        floorName: name.replace('F', ''),
        isDefault: id === standard,
      }))
    })
}

export const accessControl = new Hono()
  .post('/v1/access/qrcode/general', signedIn, async (context) => {
    const { user } = context.var
    const { lbsId, directFloorId } = await context.req.json<StaffPassRequest>()
    const { available, superAccess } = passSettings(user, lbsId)
    const floor = passagesOf(user, lbsId).find(({ floorId }) => floorId === directFloorId)
    return available && (superAccess || !directFloorId || floor)
      ? ok<PassCode>(context, issueCode([user.realName, directFloorId].filter(Boolean).join(' ')))
      : refuse(context, '400015', { zh: '当前无法获取通行码', en: 'There is no pass code right now' })
  })
  .get('/v1/access/permissions/:lbsId', signedIn, (context) =>
    ok<Passage[]>(context, passagesOf(context.var.user, context.req.param('lbsId'))),
  )
  .put('/v1/access/permission/default', signedIn, async (context) => {
    const { user } = context.var
    const { floorId } = await context.req.json<{ floorId: string }>()
    const floor = floors.find(({ id }) => id === floorId)
    if (!floor) return refuseUnknown(context)
    defaultFloors.set(user.id + floor.buildingId, floorId)
    return ok(context, null)
  })
  .post('/v1/access/qrcode/visit', async (context) => {
    const request = await context.req.json<VisitorPassRequest>()
    const mayEnter =
      request.visitorGroup === 'TEMP_VISITOR'
        ? reception.value === 'PASS' && visits.some(({ id }) => id === request.visitId)
        : findInvitation(request.visitId, request.visitorId)?.displayQrCode
    return mayEnter
      ? ok<VisitorPassCode>(context, { ...issueCode('visitor'), expireTime: Date.now() + PASS_LIFETIME })
      : refuse(context, '400015', { zh: '当前无法获取通行码', en: 'There is no pass code right now' })
  })
  .post('/v1/access/flexible-space-access', signedIn, async (context) => {
    const { orderNo } = await context.req.json<{ orderNo: string }>()
    return findSpaceOrder(orderNo)?.status === 'IN_USE'
      ? context.json({ securedQrCode: issueCode(orderNo).securedQrCode })
      : refuse(context, 'NO_PERMISSION_FOR_ACCESS', {
          zh: '未到预约时间',
          en: 'Your booking has not started yet',
        })
  })

  .post('/v1/invitation/invite', signedIn, async (context) => {
    const invitation = newInvitation(context.var.user, await context.req.json<InvitationRequest>())
    invitations.unshift(invitation)
    return ok(context, { id: invitation.id })
  })
  .put('/v1/invitation/cancelInvite', signedIn, async (context) => {
    const { visitId } = await context.req.json<{ visitId: string }>()
    const invitation = findInvitation(visitId)
    if (invitation?.inviteStatus !== 0) return refuseUnknown(context)
    invitation.inviteStatus = 3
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
          (!inviteStatus || String(invitation.inviteStatus) === inviteStatus) &&
          invitation.visitStartDate >= startTime &&
          invitation.visitStartDate <= endTime,
      )
    return ok(context, resultPage<Invitation>(context, chosen.map(asListed)))
  })
  .get('/v1/invitation/invited/list', signedIn, (context) => {
    const { state, phoneNumber } = context.req.query()
    const received = invitations
      .map(asOfNow)
      .filter(({ inviteStatus }) => (inviteStatus === 0) === (state === '0'))
      .flatMap(({ visitors, ...invitation }) =>
        visitors
          .filter(({ visitorPhone }) => visitorPhone === phoneNumber)
          .map((inviteVisitor) => ({ ...invitation, inviteVisitor })),
      )
    return ok(context, resultPage<ReceivedInvitation>(context, received))
  })
  .get('/v1/invitation/resend', signedIn, (context) => ok(context, null))
  // A company's code is its id.
  .get('/v1/invitation/code/detail/:code', (context) => {
    const entry = tenants.find(({ tenant }) => tenant.id === context.req.param('code'))
    if (!entry) return refuseUnknown(context)
    return ok<InvitationCodeInfo>(context, {
      floors: floorsOf(entry),
      tenantId: entry.tenant.id,
      tenantName: entry.tenant.brandName,
      callCodeSwitch: true,
      expired: false,
    })
  })
  .post('/v1/invitation/apply', async (context) => {
    const { invitationCode, ...application } = await context.req.json<InvitationApplication>()
    const entry = tenants.find(({ tenant }) => tenant.id === invitationCode)
    if (!entry) return refuseUnknown(context)
    const { tenant, project } = entry
    const invitation = newInvitation(resident, {
      ...application,
      businessType: 'MARKET_OFFICE',
      projectId: project.id,
      projectName: project.name,
      tenantId: tenant.id,
      tenantName: tenant.brandName,
      inviteFloors: floorsOf(entry),
    })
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
    if (!building) return refuseUnknown(context)
    const id = newId()
    visits.unshift({
      ...request,
      id,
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
    return ok<TemporaryVisit | null>(context, visit ? { ...visit, approvalStatus: reception.value } : null)
  })

  .get('/v1/switch/visitor', signedIn, (context) => {
    const own = verifiedAt(context.var.user, context.req.query('lbsId'))
    return ok<VisitorSwitch>(context, {
      available: own.length > 0,
      tenantIds: own.map(({ companyNumber }) => companyNumber),
      roomIds: own.map(({ roomNumber }) => roomNumber),
    })
  })
  .get('/v1/switch/visit/code', (context) => ok(context, { available: true }))
  .get('/v1/switch/access/code', signedIn, (context) =>
    ok<AccessCodeSwitch>(context, passSettings(context.var.user, context.req.query('lbsId'))),
  )

/** WeChat's phone-number authorisation belongs to the sign-in service. */
export const authorizedPhone = new Hono().post('/v1/obtain/authorization-info/phone', (context) =>
  context.json({ phoneNumber: resident.phoneNumber }),
)
