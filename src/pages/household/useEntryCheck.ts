import { onMounted } from 'vue'
import { getAuthList } from '@/apis/profile'
import { checkFeatureAuth } from '@/app/features/featureRules'
import { useNavigation } from '@/app/routing/navigation'
import { PAGES } from '@/app/routing/pages'
import { useWhenHere } from '@/app/routing/useWhenHere'
import { isVerified } from '@/app/user/identities'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { pageStack } from '@/platform/pages'
import { useAppStore } from '@/store/app'

/**
 * Messages and other features may open this page for a user who can't manage the household any more. Tells them why,
 * and goes back to the messages, or to the account tab if they come from a feature. If they have to sign in first, waits until the sign-in page has closed.
 */
export function useEntryCheck(siteId: () => string, feature?: string): void {
  const { backOnError, switchTab } = useNavigation()
  const whenHere = useWhenHere()
  const isFromMessage = pageStack().at(-2)?.options.path === PAGES['message/message-list'].address

  onMounted(async () => {
    const refusal = isFromMessage ? await refusalAt(siteId()) : undefined
    if (refusal) {
      return whenHere(() => {
        showToast({ title: refusal, duration: 3000 })
        backOnError()
      })
    }
    const text = feature ? await checkFeatureAuth(feature) : ''
    // If a guest doesn't sign in, the page closes by itself.
    if (!text || !useAppStore().isLogin) return
    whenHere(async () => {
      if (await switchTab('account')) showToast({ title: text, duration: 3000 })
    })
  })
}

/** If the request fails, the user may stay. The request itself shows its failure. */
async function refusalAt(lbsId: string): Promise<string | undefined> {
  const identities = await getAuthList().catch(() => undefined)
  if (!identities) return undefined
  const homes = identities.filter(
    (identity) =>
      isVerified(identity) &&
      identity.lbsId === lbsId &&
      (identity.auditType === 'APARTMENT' || identity.auditType === 'RESIDENCE'),
  )
  if (homes.length === 0) return t('pages.tabbar.home.noApartmentSuccess')
  return homes.some(({ authorizer }) => authorizer >= 1) ? undefined : t('pages.tabbar.home.noAuthorization')
}
