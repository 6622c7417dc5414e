import './timeZone'
import { Hono, type MiddlewareHandler } from 'hono'
import { accessControl, authorizedPhone } from './accessControl'
import { billedRooms, billing } from './billing'
import { bucket } from './bucket'
import { buildingEnvironment } from './buildingEnvironment'
import { cms } from './cms'
import { activities, coupons } from './community'
import { content } from './content'
import { countryCode } from './countryCode'
import { customizedProcess } from './customizedProcess'
import { faults } from './faults'
import { feedbackService } from './feedback'
import { file } from './file'
import { flexibleSpace } from './flexibleSpace'
import { garbage } from './garbage'
import { hiveView } from './hiveView'
import { identityService } from './identities'
import { invoice, tenantTitles } from './invoice'
import { itemLease, reservations } from './itemLease'
import { lockerService } from './lockers'
import { login } from './login'
import { messageCenter, messageDistribution } from './messageCenter'
import { crm, monthlyParking, temporaryParking } from './monthlyParking'
import { oddAnswer } from './oddAnswers'
import { operator } from './operator'
import { packages } from './packages'
import { parkingSlot } from './parkingSlot'
import { partners } from './partners'
import { payment, paymentApps } from './payment'
import { payOrder } from './payOrder'
import { points } from './points'
import { profile } from './profile'
import { questionnaire } from './questionnaire'
import { regionFile } from './regions'
import { repair, repairPrices } from './repair'
import { reports } from './reports'
import { robot } from './robot'
import { sparse } from './sparse'
import { visitors } from './visitors'

export { listenToGate } from './gate'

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
