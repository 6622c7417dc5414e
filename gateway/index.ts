import './world/timeZone'
import { Hono, type MiddlewareHandler } from 'hono'
import { faults } from './operator/faults'
import { oddAnswer } from './operator/oddAnswers'
import { operator } from './operator/operator'
import { sparse } from './operator/sparse'
import { accessControl, authorizedPhone } from './services/accessControl'
import { billedRooms, billing } from './services/billing'
import { bucket } from './services/bucket'
import { buildingEnvironment } from './services/buildingEnvironment'
import { cms } from './services/cms'
import { activities, coupons } from './services/community'
import { content } from './services/content'
import { countryCode } from './services/countryCode'
import { customizedProcess } from './services/customizedProcess'
import { feedbackService } from './services/feedback'
import { file } from './services/file'
import { flexibleSpace } from './services/flexibleSpace'
import { garbage } from './services/garbage'
import { hiveView } from './services/hiveView'
import { identityService } from './services/identities'
import { invoice, tenantTitles } from './services/invoice'
import { itemLease, reservations } from './services/itemLease'
import { lockerService } from './services/lockers'
import { login } from './services/login'
import { messageCenter, messageDistribution } from './services/messageCenter'
import { crm, monthlyParking, temporaryParking } from './services/monthlyParking'
import { packages } from './services/packages'
import { parkingSlot } from './services/parkingSlot'
import { partners } from './services/partners'
import { payment, paymentApps } from './services/payment'
import { payOrder } from './services/payOrder'
import { points } from './services/points'
import { profile } from './services/profile'
import { questionnaire } from './services/questionnaire'
import { regionFile } from './services/regions'
import { repair, repairPrices } from './services/repair'
import { reports } from './services/reports'
import { robot } from './services/robot'
import { visitors } from './services/visitors'

export { listenToGate } from './services/gate'

/** Real services only accept JSON with the right type, forms and files. */
const refuseText: MiddlewareHandler = async (context, next) =>
  context.req.header('content-type')?.startsWith('text/plain')
    ? context.text('Unsupported media type', 415)
    : next()

/** All services, under both addresses that the stages use. */
const services = new Hono()
  .use(faults)
  .use(refuseText)
  .use(sparse)
  .use(oddAnswer)
  .route('/access-control', accessControl)
  .route('/access-control', visitors)
  .route('/activity-management', activities)
  .route('/billing', billing)
  .route('/cms', cms)
  .route('/cms', content)
  .route('/cms', repairPrices)
  .route('/coupon-management-service', coupons)
  .route('/crm', crm)
  .route('/customized-process', customizedProcess)
  .route('/feedback', feedbackService)
  .route('/file', file)
  .route('/hive-view', hiveView)
  .route('/ibms-adaptor', buildingEnvironment)
  .route('/invoice', invoice)
  .route('/item-lease', lockerService)
  .route('/item-lease', itemLease)
  .route('/message-center', messageCenter)
  .route('/message-distribution', messageDistribution)
  .route('/monthly-parking', monthlyParking)
  .route('/oauth', login)
  .route('/oauth', authorizedPhone)
  .route('/payment', payment)
  .route('/points', points)
  .route('/profile', countryCode)
  .route('/profile', identityService)
  .route('/profile', parkingSlot)
  .route('/profile', profile)
  .route('/profile', billedRooms)
  .route('/profile', tenantTitles)
  .route('/questionnaire', questionnaire)
  .route('/repair', repair)
  .route('/reservation-view', reservations)
  .route('/robot-integration', garbage)
  .route('/robot-integration', robot)
  .route('/smart-flexible-space', flexibleSpace)
  .route('/temporary-parking', temporaryParking)
  .route('/velmora-pay', payOrder)

export const gateway = new Hono()
  .route('/api', services)
  .route('/c/api', services)
  .route('/packages', packages)
  .route('/bucket', regionFile)
  .route('/bucket', bucket)
  .route('/partners', partners)
  .route('/reports', reports)
  .route('/operator', operator)
  .route('/operator/payments', paymentApps)
