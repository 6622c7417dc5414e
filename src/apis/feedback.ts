import { path } from './config/path'
import { get } from './config/request'

/** Returns whether a site accepts feedback. The form is a web page of its own. */
export async function feedbackConfigDetailAPI(lbsId: string) {
  return get.yes(`/feedback/v1` + path`/config/detail/${lbsId}`)
}
