import { WxJsOpenId } from '@/apis/login'
import { storage } from '@/platform/storage'
import { getLoginCode } from '@/platform/wechat'
import { openId, unionId } from './visitor'

/** Sites that know the user by WeChat need both ids. Asks for those that are missing; without an answer they get along. */
export async function findWechatIds(): Promise<void> {
  if (openId() && unionId()) return
  const code = await getLoginCode().catch(() => '')
  const reply = code && (await WxJsOpenId({ code }, { requireLogin: false, isHandleError: false }))
  if (!reply || !reply.data) return
  if (!openId()) storage.write('OPENID', reply.data)
  if (reply.extMap?.unionId) storage.write('unionId', reply.extMap.unionId)
}
