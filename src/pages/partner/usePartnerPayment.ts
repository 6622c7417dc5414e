import { reactive, ref, watch } from 'vue'
import { isOutage } from '@/apis/config/failures'
import { beginPayment, lastAttempt, lastEvent, refreshMarks, settlePayment } from '@/app/payment/paymentMarks'
import type { ServiceState } from '@/app/payment/paymentState'
import { useAskingAgain } from '@/app/payment/useAskingAgain'
import { isSureNotToHavePaid } from '@/app/payment/usePayment'
import { useAskingService, useSilence } from '@/app/payment/useSilence'
import { useNavigation } from '@/app/routing/navigation'
import { useWhenHere } from '@/app/routing/useWhenHere'

interface Setup {
  /** Identifies a running payment after a restart, together with `id`. */
  type: string
  /** Empty if the partner's site has passed no order. */
  id: string
  /** Opens the payment app if `mayOpen` still returns true. Rejects if the order wasn't paid. */
  pay(mayOpen: () => boolean): Promise<unknown>
  /** Asks the partner's service, which may not have decided yet. Without this function, the payment app decides. */
  ask?(): Promise<ServiceState | undefined>
  /** Nothing was paid: the user has cancelled, or the payment wasn't possible. */
  onRefused(failure: unknown): unknown
  onEnd(end: 'paid' | 'failed'): unknown
  /** Called when the payment app has received the money, if another page waits for the service's decision. */
  onOpen?(): unknown
  /** Returns to the partner's site before the result is known. */
  leave(): unknown
}

export interface PartnerPayment {
  /**
   * - none: there is nothing to pay
   * - paying: the payment app is open, or about to open
   * - confirming: the service is asked whether the order is paid
   * - silent: neither the payment app nor the service has said whether the order is paid; the user may know
   * - unpaid: the order isn't paid, and the page returns to the partner's site
   */
  readonly status: 'none' | 'paying' | 'confirming' | 'silent' | 'unpaid'
  /** Asks the user to confirm first, because they may pay twice. */
  payAgain(): Promise<void>
  check?(): Promise<unknown>
  leave(): unknown
}

/**
 * Pays an order that a partner's site has passed on. Prevents a second payment after a restart and in other tabs. Only
 * the partner's service decides whether the order is paid. Everything stops when the page closes.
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
    // An old page of the site may ask for the payment again.
    settlePayment(type, id, how)
    whenHere(() => onEnd(how))
  }

  const service = useAskingService(
    async () => {
      const state = await ask?.()
      if (state === 'paid' || state === 'failed') end(state)
    },
    () => isOver,
  )

  /**
   * Asked before the payment app opens: the order may have been paid on another phone. An earlier payment that has failed
   * doesn't matter, because the user is trying again.
   */
  const first = useAskingService(
    async () => (await ask?.()) === 'paid' && end('paid'),
    () => isOver,
  )

  useAskingAgain(
    () => Boolean(ask) && !isOver && (status.value === 'confirming' || status.value === 'silent'),
    service.askOnce,
  )

  const isKnownPaid = () => ['ok', 'paid'].includes(lastEvent(type, id) ?? '')

  // The page that opened the payment app may have closed before the result, or may be open in another tab.
  watch(
    () => status.value === 'silent' && isKnownPaid(),
    (isPaid) => isPaid && confirm(),
    { flush: 'sync' },
  )

  async function run(): Promise<void> {
    refreshMarks()
    if (ask && !lastEvent(type, id)) {
      await first.askOnce()
      if (isOver) return
      // The user may have followed a link meanwhile.
      await new Promise<void>((resolve) => whenHere(resolve))
    }
    const attempt = beginPayment(type, id)
    if (!attempt) return isKnownPaid() ? confirm() : waitForService()

    const answer = pay(() => attempt.isLatest() && isHere()).then(
      () => {
        attempt.markPaid()
        return confirm()
      },
      async (failure: unknown) => {
        // Another tab may be paying.
        if (!attempt.end()) return waitForService()
        // On an old page of the site, users may ask to pay for an order that is already paid.
        await service.askOnce()
        if (isOver) return
        // Without a network, the result is unknown.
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
    if (isSilent && !isOver) await waitForService()
  }

  /** Called when the payment app has received the money. */
  async function confirm(): Promise<void> {
    if (!ask) return end('paid')
    status.value = 'confirming'
    await service.askOnce()
    if (isOver || !setup.onOpen) return
    isOver = true
    whenHere(setup.onOpen)
  }

  /** Waits for the service while the payment app hasn't answered. The app still may. */
  async function waitForService(): Promise<void> {
    status.value = 'confirming'
    if (ask) await service.askUntilDecided()
    if (!isOver) status.value = 'silent'
  }

  async function payAgain(): Promise<void> {
    refreshMarks()
    const silent = lastAttempt(type, id)
    const isSilent = () => !isOver && status.value === 'silent'
    if (!isSilent() || !(await isSureNotToHavePaid()) || !isSilent()) return
    silent?.end()
    status.value = 'paying'
    await run()
  }

  if (id) void run()
  return reactive({
    status,
    payAgain,
    check: ask && service.askOnce,
    leave,
  })
}
