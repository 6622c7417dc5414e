import { Hono } from 'hono'
import type { AccessCodeSwitch, PassCode, StaffPassRequest } from '../../src/apis/accessControl'
import type { CustomerUser, Passage } from '../../src/store/records'
import { Choice } from '../operator/choices'
import { ok, refuse, refuseUnknown } from '../reply'
import { signedIn } from '../session'
import { identities, isInForce, people, personOf } from '../world/people'
import { buildings, floors, tenants } from '../world/sites'
import { now } from '../world/stamps'
import { findSpaceOrder } from './flexibleSpace'
import { issueCode } from './gate'

const passes = new Choice('Pass codes', [
  'by identity',
  'for everybody',
  'not offered to the company',
  'without a word',
])
const resident = people[0]!.user

/** Returns the user's verified identities at a site. */
export function verifiedAt(user: CustomerUser, lbsId?: string) {
  return identities.filter(
    (identity) => identity.userId === user.id && identity.lbsId === lbsId && isInForce(identity),
  )
}

function passSettings(user: CustomerUser, lbsId?: string): AccessCodeSwitch {
  const { superAccessTo } = personOf(user)
  if (superAccessTo.some((site) => site === lbsId)) {
    return { available: true, superAccess: true, lbsList: superAccessTo.map((site) => ({ lbsId: site })) }
  }
  if (passes.value === 'for everybody') return { available: true }
  if (verifiedAt(user, lbsId).length === 0) return { available: false, scene: 1 }
  return passes.value === 'by identity' ? { available: true } : { available: false, scene: 2 }
}

/** The default floors that users have chosen, by user and building. */
const defaultFloors = new Map<string, string>()

/** Returns the lobbies, and the floors where the user lives or works. */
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
      : refuse(context, '400015', { zh: '当前无法获取通行码', en: 'No pass code is available right now' })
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
  .post('/v1/access/flexible-space-access', signedIn, async (context) => {
    const { orderNo } = await context.req.json<{ orderNo: string }>()
    const order = findSpaceOrder(orderNo, context.var.user)
    if (order?.status === 'IN_USE') {
      return context.json({ securedQrCode: issueCode(orderNo).securedQrCode })
    }
    // On the day of the booking there already is a code, but without a picture.
    return order?.status === 'PAID' && order.reserveStartTime.startsWith(now().slice(0, 10))
      ? context.json({ codeBase64: orderNo })
      : refuse(context, 'NO_PERMISSION_FOR_ACCESS', {
          zh: '未到预约时间',
          en: 'Your booking has not started yet',
        })
  })
  .get('/v1/switch/access/code', signedIn, (context) => {
    const settings = passSettings(context.var.user, context.req.query('lbsId'))
    return ok<AccessCodeSwitch | null>(context, passes.value === 'without a word' ? null : settings)
  })

/** Part of the sign-in service in reality. */
export const authorizedPhone = new Hono().post('/v1/obtain/authorization-info/phone', (context) =>
  context.json({ phoneNumber: resident.phoneNumber }),
)
