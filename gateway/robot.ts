import { Hono } from 'hono'
import type { RobotAuthorization, RobotEnterprise } from '../src/apis/robot'
import type { CustomerUser } from '../src/store/records'
import { deliveryAgreement } from './agreements'
import { newId } from './people'
import { ok, say } from './reply'
import { signedIn } from './session'

interface Authorization extends RobotAuthorization {
  user: CustomerUser
  projectId: string
}

let authorizations: Authorization[] = []

/** None named means the robots that deliver. */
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
