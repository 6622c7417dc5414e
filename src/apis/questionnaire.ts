import { numberIn } from './config/number'
import { get, type ResponseEnvelope } from './config/request'

const QUESTIONNAIRE = '/questionnaire/v1'

export async function getSceneUser(query: { triggerPoint: 0 }) {
  return get<ResponseEnvelope>(`${QUESTIONNAIRE}/scene/user`, query, { isHandleError: false })
}

/** 1 asks for the red dot. */
export async function getUserShowRedDot() {
  return numberIn(await get(`${QUESTIONNAIRE}/my_questionnaire/show_reddot`, {}, { skipCodeCheck: true }))
}
