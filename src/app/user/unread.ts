import { getUnreadNum, hasUnread, type UnreadCounts } from '@/apis/messageCenter'
import { useAppStore } from '@/store/app'

/** Shows or hides the dot on the account tab. After a failure it stays as it is. */
export async function checkHasUnread(): Promise<void> {
  const store = useAppStore()
  if (!store.isLogin) {
    store.hasUnread = false
    return
  }
  const answer = await hasUnread().catch(() => undefined)
  if (answer !== undefined && store.isLogin) store.hasUnread = answer
}

/** Loads the number of unread entries, and updates the dot. */
export async function countUnread(): Promise<UnreadCounts> {
  const counts = await getUnreadNum(['NOTICE', 'MESSAGE'])
  useAppStore().hasUnread = counts.totalUnreadNum > 0
  return counts
}
