import { path } from './config/path'
import { get } from './config/request'

/** How feedback is given at a site; without `data` it isn't. */
export async function feedbackConfigDetailAPI(lbsId: string) {
  return get.optional<Record<string, unknown>>(`/feedback/v1` + path`/config/detail/${lbsId}`)
}
