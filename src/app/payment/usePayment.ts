import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { ignoreFailure, showFailure, takeFailureText } from '@/apis/config/failures'
import { PaymentFailure, requestPayment, type PayOptionName } from '@/apis/payment'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { formatPrice } from '@/utils/money'
import { showModal } from '../modal'
import { useNavigation, type Fields } from '../routing/navigation'
import { useWhenHere } from '../routing/useWhenHere'
import { askOrder, openPaidOrder, serviceState, type PaidOrderType } from './paidOrders'
import { beginPayment, lastAttempt, lastEvent, refreshMarks } from './paymentMarks'
import { paymentState, type PaymentState, type ServiceState } from './paymentState'
import { useAskingAgain } from './useAskingAgain'
import { usePayOptions, type Hindrance, type Payee, type PayOptionSheet } from './usePayOptions'
import { useAskingService, useSilence } from './useSilence'

interface Result {
  errMsg: 'requestPayment:ok' | 'requestPayment:cancel'
  /** Missing if the user hasn't chosen an option. */
  payOption?: PayOptionName
  /** Missing if the user has paid or cancelled. */
  hindrance?: Hindrance
}

export interface PaymentEnd extends Result {
  state: PaymentState
}

interface Setup extends Payee {
  type: PaidOrderType
  /** The order's number; empty until `openSession` has made the order. */
  id(): string
  /** The status in the page's own record of the order. */
  status?(): string | undefined
  /** The amount that the page shows. If it has changed, the user is asked before the payment app opens. */
  amount?(): number | undefined
  /**
   * Returns the id of a payment session, and may make the order first. Returns false if there is nothing to pay; the
   * page has then told the user.
   */
  openSession(): Promise<string | undefined | false>
  /** Loads the page's record of the order again. Called after each payment. */
  reload(): unknown
  /** The result page replaces this page. */
  replace?: boolean
  /** Further fields for the result page. */
  fields?(): Pick<Fields<'result/payment-in-progress'>, 'info' | 'title'>
  onPayStart?(payOption: PayOptionName): unknown
  /** The user has paid or cancelled. */
  onComplete?(end: PaymentEnd): unknown
  /** The payment has failed, and the user was told. */
  onError?(failure: unknown): unknown
  /** Replaces the shared result pages. Called when the service has decided. */
  openResult?(state: PaymentState): unknown
}

export interface Payment {
  /** True from the tap until the end, for the button's spinner. */
  readonly isPaying: boolean
  readonly state: PaymentState
  /**
   * The payment app hasn't answered, and the service doesn't know the result. The user may pay again or cancel, after a
   * question.
   */
  readonly isSilent: boolean
  /** All options that the payee accepts. */
  readonly payOptions: readonly { name: PayOptionName }[]
  readonly sheet: PayOptionSheet | undefined
  /** Starts the payment, unless one is running. Never rejects. */
  toPay(payOption?: PayOptionName): Promise<void>
  /** For pages that pay without a tap. If the order is already decided, opens the result instead. */
  begin(): Promise<void>
  /** Asks the service whether it has decided. */
  check(): Promise<void>
  /**
   * Runs a cancellation if no payment is in progress, or the user confirms that they haven't paid. Prevents payments on
   * this page meanwhile.
   */
  cancel(run: () => Promise<unknown>): Promise<void>
}

const CANCELLED: Result = { errMsg: 'requestPayment:cancel' }

const tellFailure = () => showToast({ title: t('pages.packageProfile.propertyPayment.payment.errMsg') })

async function acceptsAmount(amount: number): Promise<boolean> {
  const answer = await showModal({
    content: t('components.payment.newAmount', { amount: formatPrice(amount) }),
    confirmText: t('pages.packageRepair.index.btnPay'),
  })
  return answer === 'confirm'
}

/** Asks the user to confirm that they haven't paid yet. Paying again would charge them twice. */
export async function isSureNotToHavePaid(): Promise<boolean> {
  const answer = await showModal({
    title: t('components.payment.silent'),
    content: t('components.payment.mayBePaid'),
    confirmText: t('components.payment.goOn'),
    cancelText: t('components.payment.wait'),
  })
  return answer === 'confirm'
}

/**
 * Pays an order with the option that the user picks. Prevents a second payment while one is in progress, also after a
 * restart and in other tabs (`paymentMarks`). Only the order's service decides whether it is paid (`paymentState`).
 *
 * After each wait, the payment only continues if its page is still on top. If the payment app doesn't answer, the app
 * asks the service for some seconds. Then it asks the user. `<TevPayment :payment>` draws the buttons and the sheet.
 */
export function usePayment(setup: Setup): Payment {
  const { type } = setup
  const { redirectTo, navigateTo, isHere } = useNavigation()
  const whenHere = useWhenHere()
  const silence = useSilence()
  const { payOptions, sheet, choose } = usePayOptions(setup, (payOption) => setup.onPayStart?.(payOption))

  const isPaying = ref(false)
  let isCancelling = false
  /** The user is waiting on this page for the service's decision, which then opens the result. */
  const isDue = ref(false)
  const latestAnswer = shallowRef<{ id: string; state?: ServiceState }>()
  /** After the service has decided, an older record of the page doesn't count. */
  const fromService = computed(() => {
    const known = latestAnswer.value?.id === setup.id() ? latestAnswer.value.state : undefined
    const status = setup.status?.()
    return known === 'paid' || known === 'failed' || !status ? known : serviceState(type, status)
  })
  const state = computed(() => paymentState(fromService.value, lastEvent(type, setup.id())))
  const isUnderWay = () => state.value === 'in-progress'
  const isPaid = () => state.value === 'paid'
  const isDecided = () => isPaid() || state.value === 'failed'
  const isSilent = computed(
    () => isUnderWay() && !isPaying.value && lastEvent(type, setup.id()) === 'started',
  )

  /** Both functions also load the page's own record of the order. */
  const { askOnce, askUntilDecided } = useAskingService(
    () => Promise.allSettled([ask().catch(takeFailureText), (async () => setup.reload())()]),
    () => !isUnderWay(),
  )

  useAskingAgain(
    () => isUnderWay() && !isPaying.value,
    () => check().catch(takeFailureText),
  )

  async function toPay(wanted?: PayOptionName): Promise<void> {
    if (isPaying.value || isCancelling) return
    refreshMarks()
    const wasSilent = isSilent.value
    const amount = setup.amount?.()
    isPaying.value = true
    try {
      if (wasSilent && !(await mayGoOn())) return
      if (state.value !== 'unpaid') {
        continueToResult()
        return
      }
      const end = await pay(amount, wanted).catch((failure: unknown) => {
        // Shown below, unless the order's state says more.
        ignoreFailure(failure)
        return { failure }
      })
      if (end) {
        isDue.value = false
        await askOnce()
        await showResult(end)
      } else isDue.value ||= isUnderWay()
    } finally {
      isPaying.value = false
    }
  }

  // The order may be paid or cancelled on another phone while the user chooses an option.
  watch(isDecided, (isOver) => isOver && sheet.value?.close())

  watch(
    () => isDue.value && !isPaying.value && isDecided(),
    (isTime) => isTime && continueToResult(),
  )

  async function begin(): Promise<void> {
    const asked = askOnce()
    // Otherwise, the user chooses an option meanwhile.
    if (state.value !== 'unpaid') await asked
    isDue.value = true
    if (state.value === 'unpaid') await toPay()
  }

  /**
   * For a payment app that never answered: asks the service, and then the user. Returns true if the order may be paid or
   * cancelled.
   */
  async function mayGoOn(): Promise<boolean> {
    await askOnce()
    // Another tab may have started a payment.
    refreshMarks()
    if (!isUnderWay()) return true
    const attempt = lastAttempt(type, setup.id())
    if (!attempt?.isLatest() || !isHere() || !(await isSureNotToHavePaid())) return false
    return attempt.end()
  }

  /**
   * Opens the payment app when the session and the option are ready. Cancels if the user has left the page meanwhile.
   * Resolves with undefined if there is no result yet, or nothing to pay. `amount` is what the user expects to pay.
   */
  async function pay(amount?: number, wanted?: PayOptionName): Promise<Result | undefined> {
    const sessionId = await setup.openSession()
    if (sessionId === false) return undefined
    if (!isHere()) return CANCELLED
    if (!sessionId) throw new Error(t('pages.packageProfile.propertyPayment.payment.errMsg'))
    const id = setup.id()
    // The order may expire while the user chooses an option.
    const isOver = () => setup.id() !== id || state.value === 'failed'
    const { payOption, hindrance } = await choose(() => isHere() && !isOver() && !isPaid(), wanted)
    if (isOver()) return undefined
    if (!payOption || hindrance || !isHere()) return { ...CANCELLED, payOption, hindrance }
    // The order may have been paid or cancelled on another phone. Its session may still be open.
    await askOnce()
    if (isPaid() || !isHere()) return { ...CANCELLED, payOption }
    if (isOver()) throw new Error(t('pages.packageProfile.propertyPayment.payment.errMsg'))
    const due = setup.amount?.()
    if (due !== undefined && due !== amount) {
      // The session may still be about the old amount.
      return (await acceptsAmount(due)) ? pay(due, payOption) : { ...CANCELLED, payOption }
    }

    const attempt = beginPayment(type, setup.id())
    if (!attempt) return undefined
    let decision: Promise<Result | undefined> | undefined
    const askService = () =>
      (decision ??= askUntilDecided().then(() =>
        isDecided() ? { errMsg: 'requestPayment:ok', payOption } : undefined,
      ))
    const answer = requestPayment(sessionId, payOption, {
      mayOpen: () => attempt.isLatest() && isHere(),
    }).then(
      (result) => {
        if (result.errMsg === 'requestPayment:ok') attempt.markPaid()
        else attempt.end()
        return result
      },
      (failure: unknown) => {
        if (!(failure instanceof PaymentFailure && failure.mayBePaid)) {
          attempt.end()
          throw failure
        }
        // Alipay doesn't know the result, so this counts as no answer.
        return askService()
      },
    )
    return Promise.race([answer, silence().then(askService)])
  }

  /** Shows the result. If another attempt has paid the order, this one counts as a success, too. */
  async function showResult(end: Result | { failure: unknown }): Promise<void> {
    if (isPaid() && setup.amount?.() === 0) return showToast({ title: t('components.payment.nothingDue') })
    const payOption = 'payOption' in end ? end.payOption : undefined
    const result = isPaid() ? ({ errMsg: 'requestPayment:ok', payOption } as const) : end
    const isOk = 'errMsg' in result && result.errMsg === 'requestPayment:ok'
    if (!isOk && isUnderWay()) {
      isDue.value = true
      return
    }
    if ('failure' in result) {
      if (state.value === 'failed') showToast({ title: t('components.payment.orderOver') })
      else if (result.failure instanceof PaymentFailure) tellFailure()
      else showFailure(result.failure)
      await setup.onError?.(result.failure)
      return
    }
    await setup.onComplete?.({ ...result, state: state.value })
    if (isOk) continueToResult()
  }

  async function ask(): Promise<void> {
    const id = setup.id()
    if (!id) return
    latestAnswer.value = { id, state: await askOrder(type, id) }
  }

  async function check(): Promise<void> {
    await ask()
    if (!isUnderWay()) await setup.reload()
  }

  async function cancel(run: () => Promise<unknown>): Promise<void> {
    if (isPaying.value || isCancelling) return
    isCancelling = true
    try {
      // A paid order can be cancelled to get the money back.
      const wasPaid = isPaid()
      refreshMarks()
      if (!wasPaid && !(await mayGoOn())) return
      isDue.value = false
      if (isPaid() && !wasPaid) continueToResult()
      else await run()
    } finally {
      isCancelling = false
    }
  }

  function continueToResult(): void {
    isDue.value = Boolean(setup.openResult) && !isDecided()
    if (!isDue.value) whenHere(openResult)
  }

  function openResult(): unknown {
    if (setup.openResult) return setup.openResult(state.value)
    const open = setup.replace ? redirectTo : navigateTo
    const order = { type, id: setup.id(), ...setup.fields?.() }
    if (state.value === 'failed') return tellFailure()
    if (state.value === 'paid' && type !== 'space') return openPaidOrder(open, order)
    // A space is only booked a moment after the payment.
    return open('result/payment-in-progress', order)
  }

  return reactive({ isPaying, state, isSilent, payOptions, sheet, toPay, begin, check, cancel })
}
