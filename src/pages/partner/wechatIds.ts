import { isAbandonedOrOffline, takeFailureText } from '@/apis/config/failures'
import { sessionUser } from '@/apis/config/tokens'
import { WxJsOpenId } from '@/apis/login'
import { storage } from '@/platform/storage'
import { getLoginCode } from '@/platform/wechat'
import { openId, unionId } from './visitor'

/**
 * The last user for whom WeChat has refused the ids. On a phone, each request opens WeChat, so one per start is enough.
 */
let refused: string | undefined

/** Loads missing WeChat ids for sites that need them. If WeChat refuses, they stay empty. */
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
