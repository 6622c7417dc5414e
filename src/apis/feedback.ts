import { path } from './config/path'
import { get, type ResponseEnvelope } from './config/request'

/** How feedback is given at a site; without `data` it isn't. */
export async function feedbackConfigDetailAPI(lbsId: string) {
  return get<ResponseEnvelope<Record<string, unknown> | null>>(`/feedback/v1` + path`/config/detail/${lbsId}`)
}
