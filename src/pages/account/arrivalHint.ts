import { t, type TextKey } from '@/lang'
import { showToast } from '@/platform/messages'
import { useAppStore } from '@/store/app'

const HINTS: Partial<Record<string, TextKey>> = {
  1: 'pages.tabbar.home.noAuth',
  2: 'pages.tabbar.home.noApartmentSuccess',
  3: 'pages.tabbar.home.noAuthorization',
  4: 'pages.tabbar.home.noLbsAuthSuccess',
}

/** Users who can't see any property bills are sent to this tab. Shows them what is missing. */
export function showArrivalHint(): void {
  const store = useAppStore()
  const { from, authResult } = store.accountPageOption
  store.accountPageOption = { from: '', authResult: '' }
  const hint = from === 'propertyPaymentIndex' ? HINTS[authResult] : undefined
  if (hint) showToast({ title: t(hint), duration: 4000 })
}
