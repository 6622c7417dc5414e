import { reqOperationAPI } from '@/apis/customizedProcess'
import { useNavigation } from '@/app/navigation'
import { useAction } from '@/app/useAction'
import { whileLoading } from '@/app/whileLoading'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'

/** Takes an application back, once the user has confirmed it. */
export function useRecall(reload: () => unknown) {
  const { isHere } = useNavigation()
  return useAction(
    (requestId: string) => whileLoading(reqOperationAPI({ operation: 'RECALL', requestId }).then(reload)),
    {
      confirm: () => ({
        title: t('pages.packageApply.applyList.revokeTitle'),
        content: t('pages.packageApply.applyList.revokeTip'),
      }),
      // Elsewhere he doesn't see it by its new state.
      done: () => isHere() || showToast({ title: t('pages.packageApply.applyList.revoke') }),
      refused: reload,
    },
  )
}
