import { isAbandonedOrOffline, takeFailureText } from '@/apis/config/failures'
import { WxJsOpenId } from '@/apis/login'
import { storage } from '@/platform/storage'
import { getLoginCode } from '@/platform/wechat'
import { openId, unionId } from './visitor'

/** Sites that know the user by WeChat want both ids. Asks for those that are missing; whom WeChat refuses has none. */
export async function findWechatIds(): Promise<void> {
  if (openId() && unionId()) return
  const code = await getLoginCode().catch(() => '')
  if (!code) return
  const reply = await WxJsOpenId({ code }, { requireLogin: false, isHandleError: false }).catch(
    (failure: unknown) => {
      if (isAbandonedOrOffline(failure)) throw failure
      takeFailureText(failure)
    },
  )
  if (!reply?.data) return
  if (!openId()) storage.write('OPENID', reply.data)
  if (reply.extMap?.unionId) storage.write('unionId', reply.extMap.unionId)
}
