import { reqOperationAPI } from '@/apis/customizedProcess'
import { useAction } from '@/app/page/useAction'
import { useNavigation } from '@/app/routing/navigation'
import { whileLoading } from '@/app/whileLoading'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'

/** Withdraws an application, once the user has confirmed that. */
export function useRecall(reload: () => unknown) {
  const { isHere } = useNavigation()
  return useAction(
    (requestId: string) => whileLoading(reqOperationAPI({ operation: 'RECALL', requestId }).then(reload)),
    {
      confirm: () => ({
        title: t('pages.packageApply.applyList.revokeTitle'),
        content: t('pages.packageApply.applyList.revokeTip'),
      }),
      // On another page, the user doesn't see the new status.
      done: () => isHere() || showToast({ title: t('pages.packageApply.applyList.revoke') }),
      failed: reload,
    },
  )
}
