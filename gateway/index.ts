import { Hono } from 'hono'
import { content } from './content'
import { faults } from './faults'
import { operator } from './operator'
import { packages } from './packages'
import { reports } from './reports'

/** All services under both addresses by which the stages reach them. */
const services = new Hono().use(faults).route('/cms', content)

export const gateway = new Hono()
  .route('/api', services)
  .route('/c/api', services)
  .route('/packages', packages)
  .route('/reports', reports)
  .route('/operator', operator)
