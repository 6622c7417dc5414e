import { reactive, ref, watch } from 'vue'
import { isOutage } from '@/apis/config/failures'
import { useNavigation } from '@/app/navigation'
import { beginPayment, lastAttempt, lastEvent, refreshMarks, settlePayment } from '@/app/paymentMarks'
import type { OrderWord } from '@/app/paymentState'
import { useAskingAgain } from '@/app/useAskingAgain'
import { isSureNotToHavePaid } from '@/app/usePayment'
import { useServiceWord, useSilence } from '@/app/useSilence'
import { useWhenHere } from '@/app/useWhenHere'

interface Setup {
  /** By which a payment that is under way is known again after a restart. */
  type: string
  /** Empty when the partner's site has handed over no order. */
  id: string
  /** Opens the payment app, if `mayOpen` still says so then. Rejects when the order was not paid. */
  pay(mayOpen: () => boolean): Promise<unknown>
  /** Asks the partner's service, which may not have decided yet. Without it the payment app's word counts. */
  ask?(): Promise<OrderWord | undefined>
  /** Nothing was paid: the user backed out, or it wasn't possible. */
  onRefused(failure: unknown): unknown
  onEnd(end: 'paid' | 'failed'): unknown
  /** Where a page of its own waits for the service's word, once the payment app has taken the money. */
  onOpen?(): unknown
  /** Back to the partner's site, before it is known how the payment ended. */
  leave(): unknown
}

export interface PartnerPayment {
  /**
   * - none: there is nothing to pay
   * - paying: the payment app is open, or about to
   * - confirming: its service is asked whether it is paid
   * - silent: nobody says whether it is paid; the user may know
   * - unpaid: the user reads so, and is led back to the partner's site
   */
  readonly status: 'none' | 'paying' | 'confirming' | 'silent' | 'unpaid'
  /** After a question that names the danger. */
  payAgain(): Promise<void>
  check?(): Promise<unknown>
  leave(): unknown
}

/**
 * Pays an order that a partner's site has handed over: no second time after a restart or in another tab, and by the rule
 * that only the partner's service tells how it ended. Nothing of it goes on once the page is left.
 */
export function usePartnerPayment(setup: Setup): PartnerPayment {
  const { type, id, pay, ask, onRefused, onEnd, leave } = setup
  const { isHere } = useNavigation()
  const whenHere = useWhenHere()
  const silence = useSilence()
  const status = ref<PartnerPayment['status']>(id ? 'paying' : 'none')
  let isOver = false

  function end(how: 'paid' | 'failed'): void {
    if (isOver) return
    isOver = true
    if (how === 'failed') status.value = 'unpaid'
    // An old page of the site may ask for its money again.
    settlePayment(type, id, how)
    whenHere(() => onEnd(how))
  }

  const service = useServiceWord(
    async () => {
      const word = await ask?.()
      if (word === 'paid' || word === 'failed') end(word)
    },
    () => isOver,
  )

  useAskingAgain(
    () => Boolean(ask) && !isOver && (status.value === 'confirming' || status.value === 'silent'),
    service.hear,
  )

  const isKnownPaid = () => ['ok', 'paid'].includes(lastEvent(type, id) ?? '')

  // The page that opened the payment app may be gone when it answers, or be open in another tab.
  watch(
    () => status.value === 'silent' && isKnownPaid(),
    (isPaid) => isPaid && confirm(),
    { flush: 'sync' },
  )

  async function run(): Promise<void> {
    refreshMarks()
    const attempt = beginPayment(type, id)
    if (!attempt) return isKnownPaid() ? confirm() : listen()

    const answer = pay(() => attempt.isLatest() && isHere()).then(
      () => {
        attempt.isPaid()
        return confirm()
      },
      async (failure: unknown) => {
        // Another tab may be paying.
        if (!attempt.isOver()) return listen()
        // Back at an old page of the site, users ask for what they have paid already.
        await service.hear()
        if (isOver) return
        // Without a network nobody knows.
        if (isOutage(failure)) {
          status.value = 'silent'
          return
        }
        isOver = true
        status.value = 'unpaid'
        whenHere(() => onRefused(failure))
      },
    )
    const isSilent = await Promise.race([answer.then(() => false), silence().then(() => true)])
    if (isSilent && !isOver) await listen()
  }

  /** The payment app has taken the money. */
  async function confirm(): Promise<void> {
    if (!ask) return end('paid')
    status.value = 'confirming'
    await service.hear()
    if (isOver || !setup.onOpen) return
    isOver = true
    whenHere(setup.onOpen)
  }

  /** The payment app doesn't say how it ended, and may still do so. */
  async function listen(): Promise<void> {
    status.value = 'confirming'
    if (ask) await service.listen()
    if (!isOver) status.value = 'silent'
  }

  async function payAgain(): Promise<void> {
    refreshMarks()
    const silent = lastAttempt(type, id)
    const isSilent = () => !isOver && status.value === 'silent'
    if (!isSilent() || !(await isSureNotToHavePaid()) || !isSilent()) return
    silent?.isOver()
    status.value = 'paying'
    await run()
  }

  if (id) void run()
  return reactive({
    status,
    payAgain,
    check: ask && service.hear,
    leave,
  })
}
