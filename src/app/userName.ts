import { t } from '@/lang'
import { useAppStore } from '@/store/app'

/** What the app calls the user. Who has signed in is no guest while his record is on its way, or can't be had. */
export function userName(guest: string): string {
  const { isLogin, userInfo } = useAppStore()
  if (!isLogin) return guest
  const { data: user, loading } = userInfo
  if (!user) return t(loading ? 'apis.request.loading' : 'components.listError.error')
  return user.nickName || t('pages.account.userPrefix') + user.id.slice(-8)
}
