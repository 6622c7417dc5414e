import { Hono } from 'hono'
import type {
  RobotAuthorization,
  RobotEnterprise,
  RobotPoints,
  RobotPointsRecord,
} from '../../src/apis/robot'
import { FLAGSHIP_PROJECT } from '../../src/environment/settings'
import type { CustomerUser } from '../../src/store/records'
import { ok, say } from '../reply'
import { resultPage } from '../resultPage'
import { signedIn } from '../session'
import { deliveryAgreement } from '../world/agreements'
import { people, userWith } from '../world/people'
import { daysAgo, newId } from '../world/stamps'

interface Authorization extends RobotAuthorization {
  user: CustomerUser
  projectId: string
}

const recycler = people[0]!.user
const orderer = userWith('13800000007')

let authorizations: Authorization[] = (['YOGO_FOOD_DELIVERY', 'YOGO_RECOVERY'] as const).map((supplier) => ({
  id: newId(),
  user: orderer,
  projectId: FLAGSHIP_PROJECT,
  projectName: '澜湾',
  supplier,
}))

interface Recycled extends Omit<RobotPointsRecord, 'pointChangeType' | 'reason'> {
  changeValue: number
  reason: keyof typeof REASONS
}

const REASONS = {
  paper: { zh: '回收纸品', en: 'Paper recycled' },
  bottle: { zh: '回收塑料瓶', en: 'Plastic bottles recycled' },
  can: { zh: '回收易拉罐', en: 'Cans recycled' },
  coffee: { zh: '兑换咖啡券', en: 'Exchanged for a coffee voucher' },
}

/** Newest first. Recycling earns points, exchanging spends them. */
const recycled = Array.from({ length: 25 }, (_, index): Recycled => {
  const isExchange = index % 6 === 2
  return {
    changeValue: isExchange ? -40 : 8 + (index % 5) * 3,
    createTime: daysAgo(1 + index * 4),
    reason: isExchange ? 'coffee' : (['paper', 'bottle', 'can'] as const)[index % 3]!,
  }
})
const records = new Map([[recycler, recycled]])
const recordsOf = (user: CustomerUser) => records.get(user) ?? []

/** Without a name, the delivery robots are meant. */
const supplierOf = (name = '') => (name === 'YOGO_RECOVERY' ? name : 'YOGO_FOOD_DELIVERY')

export const robot = new Hono()
  .get('/v1/robot/auth-status', signedIn, (context) => {
    const { projectId, supplier } = context.req.query()
    return ok(
      context,
      authorizations.some(
        (known) =>
          known.user === context.var.user &&
          known.projectId === projectId &&
          known.supplier === supplierOf(supplier),
      ),
    )
  })
  .get('/v1/robot/auth', signedIn, (context) => {
    const { projectId = '', projectName = '', supplier } = context.req.query()
    authorizations.push({
      id: newId(),
      user: context.var.user,
      projectId,
      projectName,
      supplier: supplierOf(supplier),
    })
    return ok(context, true)
  })
  .get('/v1/robot/auth-list', signedIn, (context) =>
    ok<RobotAuthorization[]>(
      context,
      authorizations
        .filter(({ user }) => user === context.var.user)
        .map(({ id, supplier, projectName }) => ({ id, supplier, projectName })),
    ),
  )
  .delete('/v1/robot/cancel', signedIn, (context) => {
    const isMeant = ({ id, user }: Authorization) =>
      id === context.req.query('id') && user === context.var.user
    authorizations = authorizations.filter((known) => !isMeant(known))
    return ok(context, null)
  })
  .get('/v1/robot/signWithBuildingIds', signedIn, (context) =>
    ok(context, new URL('/partners/robots', context.req.url).href),
  )
  .get('/v1/robot/purchaseBuildingIds', signedIn, (context) =>
    ok<RobotEnterprise[]>(context, [{ id: 'enterprise-1', name: '远帆科技' }]),
  )
  .get('/v1/robot/agreement', signedIn, (context) => ok(context, say(context, deliveryAgreement)))
  .get('/v1/point/user', signedIn, (context) => {
    const points = recordsOf(context.var.user).reduce((sum, { changeValue }) => sum + changeValue, 0)
    return ok<RobotPoints>(context, { points, amounts: points / 100 })
  })
  .get('/v1/point/record/user/list', signedIn, (context) =>
    ok(
      context,
      resultPage<RobotPointsRecord>(
        context,
        recordsOf(context.var.user).map(({ reason, ...record }) => ({
          ...record,
          pointChangeType: say(
            context,
            reason === 'coffee'
              ? { zh: '积分兑换', en: 'Points exchanged' }
              : { zh: '回收奖励', en: 'Recycling reward' },
          ),
          reason: say(context, REASONS[reason]),
        })),
      ),
    ),
  )
