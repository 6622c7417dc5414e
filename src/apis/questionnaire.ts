import { get } from './config/request'

const QUESTIONNAIRE = '/questionnaire/v1'

export async function getSceneUser(query: { triggerPoint: 0 }) {
  return get.done(`${QUESTIONNAIRE}/scene/user`, query, { isHandleError: false })
}

/** 1: the entry shows a red dot. */
export async function getUserShowRedDot() {
  return get.value<0 | 1>(`${QUESTIONNAIRE}/my_questionnaire/show_reddot`, {}, { skipCodeCheck: true })
}
