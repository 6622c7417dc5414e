import { onMounted } from 'vue'
import { Abandoned, ignoreFailure } from '@/apis/config/failures'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { showModal } from '../modal'
import { useNavigation } from '../routing/navigation'
import { PATIENCE } from '../soon'

interface Once {
  isSent(): Promise<boolean>
  /** Tells the user that it was sent. */
  content(): string
  /** The button that opens what was sent. */
  button(): string
  open(): unknown
}

/**
 * For forms that are sent once for an order, such as its review. A relative or another phone may have sent one meanwhile,
 * which a second one would replace. The user is then told, and can open it. What they have written stays until they do.
 *
 * Checks when the page opens. Call the returned function again before sending: it rejects if there is one.
 */
export function useOncePerOrder({ isSent, content, button, open }: Once): () => Promise<void> {
  const { isHere } = useNavigation()

  async function tell(): Promise<void> {
    if (!isHere()) return showToast({ title: content(), duration: 5000 })
    const answer = await showModal({
      content: content(),
      confirmText: button(),
      cancelText: t('apis.request.stayHere'),
    })
    if (answer === 'confirm') await open()
  }

  /** A service that refuses this request or doesn't respond must not keep the user from sending the form. */
  function isKnownToBeSent(): Promise<boolean> {
    const answer = isSent().catch((failure: unknown) => {
      if (failure instanceof Abandoned) throw failure
      ignoreFailure(failure)
      return false
    })
    return Promise.race([answer, new Promise<false>((resolve) => setTimeout(() => resolve(false), PATIENCE))])
  }

  async function refuseSecond(): Promise<void> {
    if (!(await isKnownToBeSent())) return
    void tell()
    throw new Abandoned()
  }

  onMounted(() => refuseSecond().catch(ignoreFailure))
  return refuseSecond
}
