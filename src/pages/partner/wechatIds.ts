import { WxJsOpenId } from '@/apis/login'
import { storage } from '@/platform/storage'
import { getLoginCode } from '@/platform/wechat'

/** Asks WeChat who the user is there, for sites that know him by it. Without an answer they get along. */
export async function askWechatIds(): Promise<void> {
  const code = await getLoginCode().catch(() => '')
  const reply = code && (await WxJsOpenId({ code }, { requireLogin: false, isHandleError: false }))
  if (!reply || !reply.data) return
  storage.write('OPENID', reply.data)
  if (reply.extMap?.unionId) storage.write('unionId', reply.extMap.unionId)
}
