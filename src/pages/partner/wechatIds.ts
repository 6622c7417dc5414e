import { isAbandonedOrOffline, takeFailureText } from '@/apis/config/failures'
import { sessionUser } from '@/apis/config/tokens'
import { WxJsOpenId } from '@/apis/login'
import { storage } from '@/platform/storage'
import { getLoginCode } from '@/platform/wechat'
import { openId, unionId } from './visitor'

/** Whom WeChat has told nothing. On a phone it comes to the front each time that it is asked: once a start is enough. */
let refused: string | undefined

/** Sites that know the user by WeChat want both ids. Asks for those that are missing; whom WeChat refuses has none. */
export async function findWechatIds(): Promise<void> {
  const user = sessionUser()
  if ((openId() && unionId()) || refused === user) return
  const code = await getLoginCode().catch(() => '')
  if (!code) {
    refused = user
    return
  }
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
