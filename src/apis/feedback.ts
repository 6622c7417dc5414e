import { path } from './config/path'
import { get } from './config/request'

/** Whether a site takes feedback. How it does is its own page's business. */
export async function feedbackConfigDetailAPI(lbsId: string) {
  return get.yes(`/feedback/v1` + path`/config/detail/${lbsId}`)
}
