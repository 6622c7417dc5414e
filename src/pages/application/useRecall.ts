import { reqOperationAPI } from '@/apis/customizedProcess'
import { useAction } from '@/app/useAction'
import { t } from '@/lang'

/** Takes an application back, once the user has confirmed it. */
export function useRecall(done: () => unknown) {
  return useAction((requestId: string) => reqOperationAPI({ operation: 'RECALL', requestId }), {
    confirm: () => ({
      title: t('pages.packageApply.applyList.revokeTitle'),
      content: t('pages.packageApply.applyList.revokeTip'),
    }),
    done,
  })
}
