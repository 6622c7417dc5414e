import { onMounted } from 'vue'
import { Abandoned, ignoreFailure } from '@/apis/config/failures'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { showModal } from './modal'
import { useNavigation } from './navigation'

/**
 * For forms that review an order. A relative or another phone may have reviewed it meanwhile, and a second review would
 * replace the first. The user is then told, and can open that review. What they have written stays until they do.
 *
 * Checks when the page opens. Call the returned function again before sending: it rejects if there is a review.
 */
export function useSingleReview(isReviewed: () => Promise<boolean>, openReview: () => unknown) {
  const { isHere } = useNavigation()

  async function offerReview(): Promise<void> {
    const content = t('pages.repair.evaluateRepair.reviewed')
    if (!isHere()) return showToast({ title: content, duration: 5000 })
    const answer = await showModal({
      content,
      confirmText: t('pages.packageProfile.space.spaceOrder.viewEvaluateText'),
      cancelText: t('apis.request.stayHere'),
    })
    if (answer === 'confirm') await openReview()
  }

  async function refuseSecond(): Promise<void> {
    if (!(await isReviewed())) return
    void offerReview()
    throw new Abandoned()
  }

  onMounted(() => refuseSecond().catch(ignoreFailure))
  return refuseSecond
}
