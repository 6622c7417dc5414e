import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { showFailure, takeFailureText } from '@/apis/config/failures'
import { PaymentFailure, requestPayment, type PayOptionName } from '@/apis/payment'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { showModal } from './modal'
import { useNavigation, type Fields } from './navigation'
import { askOrder, openPaidOrder, orderWord, type PaidOrderType } from './paidOrders'
import { paymentState, type OrderWord, type PaymentState } from './paymentState'
import { beginPayment, lastAttempt, lastEvent, refreshMarks } from './paymentMarks'
import { useAskingAgain } from './useAskingAgain'
import { usePayOptions, type Hindrance, type Payee, type PayOptionSheet } from './usePayOptions'
import { useServiceWord, useSilence } from './useSilence'
import { useWhenHere } from './useWhenHere'

interface Result {
  errMsg: 'requestPayment:ok' | 'requestPayment:cancel'
  /** Absent when the user chose none. */
  payOption?: PayOptionName
  /** Absent when the user paid or gave up. */
  hindrance?: Hindrance
}

export interface PaymentEnd extends Result {
  state: PaymentState
}

interface Setup extends Payee {
  type: PaidOrderType
  /** The order's number; empty until `openSession` has made the order. */
  id(): string
  /** As the page's own record of the order has it. */
  status?(): string | undefined
  /**
   * Asks the order's service for a payment session, and may make the order first. False: there is nothing to pay here, and
   * the page has said why.
   */
  openSession(): Promise<string | undefined | false>
  /** Reads the page's own order anew, after every end. */
  reload(): unknown
  /** The result takes the place of this page. */
  replace?: boolean
  /** What the result pages show beside type and number. */
  fields?(): Pick<Fields<'result/payment-in-progress'>, 'info' | 'title'>
  onPayStart?(payOption: PayOptionName): unknown
  /** Paid or given up. */
  onComplete?(end: PaymentEnd): unknown
  /** It couldn't be paid, and the user knows. */
  onError?(failure: unknown): unknown
  /** In the place of the shared result pages, once the service has decided. */
  leadOn?(state: PaymentState): unknown
}

export interface Payment {
  /** From the tap until the end; for the button's spinner. */
  readonly isPaying: boolean
  readonly state: PaymentState
  /** In progress, but nobody has said that it is paid. The user may know better, and pay again or cancel the order. */
  readonly isSilent: boolean
  /** All that the payee accepts. */
  readonly payOptions: readonly { name: PayOptionName }[]
  readonly sheet: PayOptionSheet | undefined
  /** Pays, once. Never rejects. */
  toPay(payOption?: PayOptionName): Promise<void>
  /** For pages that pay without a tap: only what the service still calls unpaid. They lead on as soon as it has decided. */
  begin(): Promise<void>
  /** Asks the service whether it has decided, for a payment in progress. */
  check(): Promise<void>
  /**
   * Lets the page cancel the order, when no money is on its way or the user takes that upon himself. Nobody pays it here
   * meanwhile.
   */
  cancel(run: () => Promise<unknown>): Promise<void>
}

const GIVEN_UP: Result = { errMsg: 'requestPayment:cancel' }

const tellFailure = () => showToast({ title: t('pages.packageProfile.propertyPayment.payment.errMsg') })

/** Whoever has paid already loses his money when he goes on. */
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
 * Pays an order: no second time while it pays, with the payment app that the user picks, and by the rule that only the
 * order's service tells how it ended. `<TevPayment :payment>` draws what belongs to it.
 */
export function usePayment(setup: Setup): Payment {
  const { type } = setup
  const { redirectTo, navigateTo, isHere } = useNavigation()
  const whenHere = useWhenHere()
  const silence = useSilence()
  const { payOptions, sheet, choose } = usePayOptions(setup, (payOption) => setup.onPayStart?.(payOption))

  const isPaying = ref(false)
  let isCancelling = false
  /** The user waits on this page for the service's word, which then leads him on. */
  const isDue = ref(false)
  const heard = shallowRef<{ id: string; word?: OrderWord }>()
  /** Once the service has decided, an older record of the page doesn't count. */
  const word = computed(() => {
    const known = heard.value?.id === setup.id() ? heard.value.word : undefined
    const status = setup.status?.()
    return known === 'paid' || known === 'failed' || !status ? known : orderWord(type, status)
  })
  const state = computed(() => paymentState(word.value, lastEvent(type, setup.id())))
  const isUnderWay = () => state.value === 'in-progress'
  const isPaid = () => state.value === 'paid'
  const isDecided = () => isPaid() || state.value === 'failed'
  const isSilent = computed(
    () => isUnderWay() && !isPaying.value && lastEvent(type, setup.id()) === 'started',
  )

  /** The page reads its order anew, too. */
  const { hear, listen } = useServiceWord(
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
    isPaying.value = true
    try {
      if (wasSilent && !(await mayGoOn())) return
      if (state.value !== 'unpaid') {
        leadOn()
        return
      }
      const end = await pay(wanted).catch((failure: unknown) => ({ failure }))
      if (end) {
        await hear()
        await tell(end)
      } else isDue.value = isUnderWay()
    } finally {
      isPaying.value = false
    }
  }

  watch(
    () => isDue.value && !isPaying.value && isDecided(),
    (isTime) => isTime && leadOn(),
  )

  async function begin(): Promise<void> {
    await hear()
    if (state.value === 'unpaid') await toPay()
    else isDue.value = true
  }

  /** For an order whose payment app never answered: asks the service first, and then the user. */
  async function mayGoOn(): Promise<boolean> {
    await hear()
    // Another tab may have begun meanwhile.
    refreshMarks()
    if (!isUnderWay()) return true
    const attempt = lastAttempt(type, setup.id())
    if (!attempt?.isLatest() || !isHere() || !(await isSureNotToHavePaid())) return false
    return attempt.isOver()
  }

  /**
   * Between the user's tap and the payment app lie several waits. Who has left meanwhile has given up. Comes back without
   * a result when there is none yet, or there was nothing to pay.
   */
  async function pay(wanted?: PayOptionName): Promise<Result | undefined> {
    const sessionId = await setup.openSession()
    if (sessionId === false) return undefined
    if (!isHere()) return GIVEN_UP
    if (!sessionId) throw new Error(t('pages.packageProfile.propertyPayment.payment.errMsg'))
    const id = setup.id()
    // While he chooses, it may run out.
    const isOver = () => setup.id() !== id || state.value === 'failed'
    const { payOption, hindrance } = await choose(() => isHere() && !isOver(), wanted)
    if (isOver()) return undefined
    if (!payOption || hindrance || !isHere()) return { ...GIVEN_UP, payOption, hindrance }

    const attempt = beginPayment(type, setup.id())
    if (!attempt) return undefined
    let word: Promise<Result | undefined> | undefined
    const askService = () =>
      (word ??= listen().then(() => (isDecided() ? { errMsg: 'requestPayment:ok', payOption } : undefined)))
    const answer = requestPayment(sessionId, payOption, {
      mayOpen: () => attempt.isLatest() && isHere(),
    }).then(
      (result) => {
        if (result.errMsg === 'requestPayment:ok') attempt.isPaid()
        else attempt.isOver()
        return result
      },
      (failure: unknown) => {
        if (!(failure instanceof PaymentFailure && failure.mayBePaid)) {
          attempt.isOver()
          throw failure
        }
        // Alipay doesn't know how it ended: as good as no answer.
        return askService()
      },
    )
    return Promise.race([answer, silence().then(askService)])
  }

  /** What wasn't paid by this attempt may have been by another one: then that counts. */
  async function tell(end: Result | { failure: unknown }): Promise<void> {
    const payOption = 'payOption' in end ? end.payOption : undefined
    const result = isPaid() ? ({ errMsg: 'requestPayment:ok', payOption } as const) : end
    const isOk = 'errMsg' in result && result.errMsg === 'requestPayment:ok'
    if (!isOk && isUnderWay()) {
      isDue.value = true
      return
    }
    if ('failure' in result) {
      if (result.failure instanceof PaymentFailure) tellFailure()
      else showFailure(result.failure)
      await setup.onError?.(result.failure)
      return
    }
    await setup.onComplete?.({ ...result, state: state.value })
    if (isOk) leadOn()
  }

  async function ask(): Promise<void> {
    const id = setup.id()
    if (!id) return
    heard.value = { id, word: await askOrder(type, id) }
  }

  async function check(): Promise<void> {
    await ask()
    if (!isUnderWay()) await setup.reload()
  }

  async function cancel(run: () => Promise<unknown>): Promise<void> {
    if (isPaying.value || isCancelling) return
    isCancelling = true
    try {
      // What is paid already is cancelled for its money back.
      const wasPaid = isPaid()
      refreshMarks()
      if (!wasPaid && !(await mayGoOn())) return
      isDue.value = false
      if (isPaid() && !wasPaid) leadOn()
      else await run()
    } finally {
      isCancelling = false
    }
  }

  function leadOn(): void {
    isDue.value = Boolean(setup.leadOn) && !isDecided()
    if (!isDue.value) whenHere(openResult)
  }

  function openResult(): unknown {
    if (setup.leadOn) return setup.leadOn(state.value)
    const open = setup.replace ? redirectTo : navigateTo
    const order = { type, id: setup.id(), ...setup.fields?.() }
    if (state.value === 'failed') return tellFailure()
    if (state.value === 'paid' && type !== 'space') return openPaidOrder(open, order)
    // A space is booked a moment after it was paid.
    return open('result/payment-in-progress', order)
  }

  return reactive({ isPaying, state, isSilent, payOptions, sheet, toPay, begin, check, cancel })
}
