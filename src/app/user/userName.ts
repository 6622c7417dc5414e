import { t } from '@/lang'
import { useAppStore } from '@/store/app'

/** Returns the user's name. A signed-in user isn't called a guest while their record is loading or can't be loaded. */
export function userName(guest: string): string {
  const { isLogin, userInfo } = useAppStore()
  if (!isLogin) return guest
  const { data: user, loading } = userInfo
  if (!user) return t(loading ? 'apis.request.loading' : 'components.listError.error')
  return user.nickName || t('pages.account.userPrefix') + user.id.slice(-8)
}
