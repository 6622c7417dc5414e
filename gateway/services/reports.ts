import { Hono } from 'hono'

export interface ReceivedReport {
  kind: string
  reports: unknown
}

const KEPT = 200

/** The latest reports of the app, for the control page: errors, requests and events. */
export const receivedReports: ReceivedReport[] = []

export const reports = new Hono().post('/:kind', async (context) => {
  receivedReports.unshift({ kind: context.req.param('kind'), reports: await context.req.json() })
  receivedReports.length = Math.min(receivedReports.length, KEPT)
  return context.body(null, 204)
})
