import { getUnreadNum, hasUnread, type UnreadCounts } from '@/apis/messageCenter'
import { useAppStore } from '@/store/app'

/** Puts the dot on the account tab, or takes it off. When the question fails, it stays as it is. */
export async function checkHasUnread(): Promise<void> {
  const store = useAppStore()
  if (!store.isLogin) {
    store.hasUnread = false
    return
  }
  const answer = await hasUnread().catch(() => undefined)
  if (answer !== undefined && store.isLogin) store.hasUnread = answer
}

/** For pages that show how much there is; the dot follows. */
export async function countUnread(): Promise<UnreadCounts> {
  const counts = await getUnreadNum(['NOTICE', 'MESSAGE'])
  useAppStore().hasUnread = counts.totalUnreadNum > 0
  return counts
}
