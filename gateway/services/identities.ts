import { Hono, type Context } from 'hono'
import type { ResultPage } from '../../src/apis/config/resultPage'
import type { IdentityRequest } from '../../src/apis/profile'
import type {
  AuthorizedRoom,
  FamilyMember,
  IdentityDetail,
  Positions,
  RoomResident,
} from '../../src/apis/residence'
import { FLAGSHIP_PROJECT } from '../../src/environment/settings'
import type { CustomerIdentity, CustomerUser } from '../../src/store/records'
import { hasExpired, redeemCode, sendCode } from '../codes'
import { Choice } from '../operator/choices'
import { found, ok, refuse, refuseUnknown, say } from '../reply'
import { resultPage } from '../resultPage'
import { signedIn, type SignedIn } from '../session'
import { identities, newIdentity, type Identity } from '../world/people'
import { isAddressOf, siteOf } from '../world/sites'
import { newId, now } from '../world/stamps'

const review = new Choice('Applications for an identity', ['wait', 'are approved', 'are rejected'])

const faces = new Choice('Face photos', ['wait', 'are applied'])

const RELATIONS = {
  '1': { zh: '父母', en: 'Parent' },
  '2': { zh: '子女', en: 'Child' },
  '3': { zh: '其他', en: 'Other' },
}

/** Returns the user's identities. Pending ones are first decided as the operator has chosen. */
function identitiesOf(user: CustomerUser): Identity[] {
  const own = identities.filter(({ userId }) => userId === user.id)
  for (const identity of own) {
    if (identity.status === 1 && review.value !== 'wait') {
      identity.status = review.value === 'are approved' ? 2 : 4
    }
  }
  return own
}

function withReviewedFace(identity: Identity): Identity {
  if (identity.remark && faces.value === 'are applied') identity.facePicStatus = 1
  return identity
}

/** The user's identities in households that they manage. The first resident of a home manages it before the approval. */
function managed(user: CustomerUser): Identity[] {
  return identitiesOf(user).filter(
    ({ status, isExpired, authorizer }) => status < 3 && !isExpired && authorizer > 0,
  )
}

/** Changes one of the user's own identities, or one in a household that they manage. */
function change(context: SignedIn, id: string, update: Partial<Identity>) {
  const identity = findIdentity(context, id)
  if (!identity) return refuseUnknown(context)
  Object.assign(identity, update)
  return ok(context, null)
}

function findIdentity({ var: { user } }: SignedIn, id: string): Identity | undefined {
  const roomIds = managed(user).map(({ roomNumber }) => roomNumber)
  return identities.find(
    (identity) =>
      identity.id === id && (identity.userId === user.id || roomIds.includes(identity.roomNumber)),
  )
}

const FIELDS = [
  'userName',
  'mobile',
  'gender',
  'email',
  'position',
  'buildingName',
  'buildingNumber',
  'buildingUnitNumber',
  'companyName',
  'roomNumber',
  'floorId',
] as const

/** An application with a code from the company's e-mail is approved immediately. */
function applicationOf(request: IdentityRequest): Partial<Identity> {
  const given = FIELDS.filter((field) => request[field]).map((field) => [field, request[field]])
  return { ...Object.fromEntries(given), status: request.verifyCode ? 2 : 1, isExpired: 0 }
}

/** Returns a refusal if the code is wrong. Only applications by e-mail have a code. */
function refuseProof(context: Context, { email = '', verifyCode, companyNumber }: IdentityRequest) {
  if (!verifyCode) return undefined
  if (!isAddressOf(email, companyNumber)) return refuseAddress(context)
  if (redeemCode(email, verifyCode)) return undefined
  return hasExpired(email, verifyCode)
    ? refuse(context, '010022', { zh: '激活码已过期', en: 'This code has expired' })
    : refuse(context, '010026', { zh: '激活码不正确', en: 'This code is wrong' })
}

function refuseAddress(context: Context) {
  return refuse(context, '105006', {
    zh: '该邮箱不属于所选企业',
    en: 'This email does not belong to the chosen company',
  })
}

function refuseAgain(context: Context, { status }: Identity) {
  return status === 2
    ? refuse(context, '010023', { zh: '您已认证过该身份', en: 'You already have this identity' })
    : refuse(context, '105013', {
        zh: '您已申请过该身份，无需重复申请',
        en: 'You have already applied for this identity',
      })
}

/** The first resident of an empty home becomes its owner. */
function levelAt(roomNumber: string): number {
  return roomNumber && !identities.some((known) => known.roomNumber === roomNumber && known.status < 3)
    ? 2
    : 0
}

function asResident(context: Context, identity: Identity): RoomResident {
  const { id, userName, mobile, authorizer, relation, remark, createTime } = identity
  return {
    id,
    userName,
    mobile,
    authorizer,
    // Here 1 means that there is a photo, even before the review.
    facePicStatus: remark ? 1 : 0,
    createTime,
    positionName: relation && say(context, RELATIONS[relation]),
    auditType: relation ? 'FAMILY_MEMBERS' : identity.auditType,
    status: identity.status === 4 ? 3 : identity.status,
  }
}

/** The user's identities, the households that they manage, and face photos for the gates. */
export const identityService = new Hono()
  .get('/v1/customer/identities', signedIn, (context) =>
    ok<CustomerIdentity[]>(context, identitiesOf(context.var.user)),
  )
  .post('/v1/customer/identities', signedIn, async (context) => {
    const { user } = context.var
    const request = await context.req.json<IdentityRequest>()
    const { companyNumber, roomNumber = '', lbsId } = request
    const earlier = identitiesOf(user).find(
      (known) => known.status < 3 && known.companyNumber === companyNumber && known.roomNumber === roomNumber,
    )
    const refusal = earlier ? refuseAgain(context, earlier) : refuseProof(context, request)
    if (refusal) return refusal
    const auditType = request.auditType as Identity['auditType']
    const home = { authorizer: levelAt(roomNumber), jdeBill: roomNumber && `JDE-${roomNumber}` }
    const rest = { ...applicationOf(request), auditType, lbsId, ...home }
    identities.push(newIdentity(user, companyNumber, rest))
    return ok(context, null)
  })
  .get('/v1/customer/identities/under_brand', signedIn, (context) => {
    const brandId = context.req.header('brandid')
    const own = identitiesOf(context.var.user)
    return ok<CustomerIdentity[]>(
      context,
      own.filter(({ lbsId }) => siteOf(lbsId).lbs.brand.id === brandId),
    )
  })
  .get('/v1/customer/identities/mbx/list', signedIn, (context) => {
    const own = identitiesOf(context.var.user)
    return context.json<CustomerIdentity[]>(own.filter(({ projectId }) => projectId === FLAGSHIP_PROJECT))
  })

  .get('/v1/customer/identities/authorizedRooms', signedIn, (context) => {
    const lbsId = context.req.query('lbsId')
    return ok<AuthorizedRoom[]>(
      context,
      managed(context.var.user).filter((identity) => identity.lbsId === lbsId),
    )
  })
  .get('/v1/customer/identities/roomUserPage', signedIn, (context) => {
    const { roomId, buildingId, projectId, lbsId } = context.req.query()
    const isManaged = managed(context.var.user).some(
      (known) =>
        known.roomNumber === roomId &&
        known.buildingNumber === buildingId &&
        known.projectId === projectId &&
        known.lbsId === lbsId,
    )
    const residents = identities.filter(({ roomNumber }) => isManaged && roomNumber === roomId)
    return ok<ResultPage<RoomResident>>(
      context,
      resultPage(
        context,
        residents.map((resident) => asResident(context, resident)),
        5,
      ),
    )
  })
  .put('/v1/customer/identities/authorize', signedIn, async (context) => {
    const { id, authorizer } = await context.req.json<Pick<Identity, 'id' | 'authorizer'>>()
    return change(context, id, { authorizer })
  })
  .put('/v1/customer/identities/audit', signedIn, async (context) => {
    const { id, status } = await context.req.json<Pick<Identity, 'id' | 'status'>>()
    return change(context, id, { status })
  })
  .post('/v1/customer/identities/addFamilyMembers', signedIn, async (context) => {
    const { userName, position, roomId } = await context.req.json<FamilyMember>()
    const household = managed(context.var.user).find(({ roomNumber }) => roomNumber === roomId)
    if (!household) return refuseUnknown(context)
    const family = identities.filter((known) => known.roomNumber === roomId && known.relation)
    if (family.length >= 5) {
      return refuse(context, '105014', {
        zh: '该单元下家庭成员已满5人',
        en: 'This home already has 5 family members',
      })
    }
    identities.push({
      ...household,
      id: newId(),
      userId: '',
      userName,
      relation: position as Identity['relation'],
      authorizer: 0,
      remark: '',
      facePicStatus: 0,
      createTime: now(),
    })
    return ok(context, null)
  })

  .get('/v1/customer/identities/:id', signedIn, (context) => {
    const identity = findIdentity(context, context.req.param('id'))
    return found<IdentityDetail>(context, identity && withReviewedFace(identity))
  })
  .put('/v1/customer/identities/:id', signedIn, async (context) => {
    const request = await context.req.json<IdentityRequest>()
    const refusal = refuseProof(context, request)
    return refusal ?? change(context, context.req.param('id'), applicationOf(request))
  })
  .delete('/v1/customer/identities/:id', signedIn, (context) => {
    const identity = findIdentity(context, context.req.param('id'))
    if (!identity) return refuseUnknown(context)
    identities.splice(identities.indexOf(identity), 1)
    return ok(context, null)
  })

  .post('/v1/send/email/identity', signedIn, async (context) => {
    const { email, tenantId } = await context.req.json<{ email: string; tenantId: string }>()
    if (!isAddressOf(email, tenantId)) return refuseAddress(context)
    sendCode(email)
    return ok(context, null)
  })
  .put('/v1/customer/users/upload/face-picture', signedIn, async (context) => {
    const { staffId, facePicture } = await context.req.json<{ staffId: string; facePicture: string }>()
    return change(context, staffId, { remark: facePicture, facePicStatus: 0 })
  })
  .delete('/v1/customer/users/invalid/face-picture', signedIn, async (context) => {
    const { staffId } = await context.req.json<{ staffId: string }>()
    return change(context, staffId, { remark: '', facePicStatus: 0 })
  })
  .get('/v1/customer/users/duties', signedIn, (context) =>
    context.json<Positions>({
      duties: [
        { key: '1', cnVal: '一般员工', enVal: 'Employee' },
        { key: '2', cnVal: '总监级', enVal: 'Director' },
        { key: '3', cnVal: '总经理级', enVal: 'General manager' },
      ],
      von: context.req.query('projectId') === '160',
    }),
  )
