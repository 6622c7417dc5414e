import { computed, reactive, ref, shallowRef } from 'vue'
import { showFailure, takeFailureText } from '@/apis/config/failures'
import { PaymentFailure, requestPayment, type PayOptionName } from '@/apis/payment'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { topPage, usePage } from '@/platform/pages'
import { useTimers } from '@/utils/useTimers'
import { useNavigation, type Fields } from './navigation'
import { askOrder, openPaidOrder, type PaidOrderType } from './paidOrders'
import { paymentState, type OrderWord, type PaymentState } from './paymentState'
import { lastEvent, leaveTrace, refreshTraces } from './paymentTraces'
import { usePayOptions, type Payee, type PayOptionSheet } from './usePayOptions'

interface Result {
  errMsg: 'requestPayment:ok' | 'requestPayment:cancel'
  /** Absent when the user chose none. */
  payOption?: PayOptionName
}

export interface PaymentEnd extends Result {
  state: PaymentState
}

interface Setup extends Payee {
  type: PaidOrderType
  /** The order's number; empty until `openSession` has made the order. */
  id(): string
  /**
   * Asks the order's service for a payment session, and may make the order first. Without an id the attempt ends, and
   * the page has said why.
   */
  openSession(): Promise<string | undefined>
  /** Reads the page's own order anew, after every end. */
  reload(): unknown
  /** The result takes the place of this page. */
  replace?: boolean
  /** What the result pages show beside type and number. */
  fields?(): Pick<Fields<'payment/payment-in-progress'>, 'info' | 'title'>
  onPayStart?(payOption: PayOptionName): unknown
  /** Paid or given up. */
  onComplete?(end: PaymentEnd): unknown
  /** It couldn't be paid, and the user knows. */
  onError?(failure: unknown): unknown
  /** In the place of the shared result pages. */
  leadOn?(state: PaymentState): unknown
}

export interface Payment {
  /** From the tap until the end; for the button's spinner. */
  readonly isPaying: boolean
  readonly state: PaymentState
  /** All that the payee accepts. */
  readonly payOptions: readonly { name: PayOptionName }[]
  readonly sheet: PayOptionSheet | undefined
  /** Pays, once. Never rejects. */
  toPay(payOption?: PayOptionName): Promise<void>
  /** Asks the service whether it has decided, for a payment in progress. */
  check(): Promise<void>
}

const tellFailure = () => showToast({ title: t('pages.packageProfile.propertyPayment.payment.errMsg') })

/** A service that takes longer to answer says as little as one that is silent. */
const PATIENCE = 3000

/**
 * Pays an order: no second time while it pays, with the payment app that the user picks, and by the rule that only the
 * order's service tells how it ended. `<TevPayment :payment>` draws what belongs to it.
 */
export function usePayment(setup: Setup): Payment {
  const { type } = setup
  const page = usePage()
  const { redirectTo, navigateTo } = useNavigation()
  const after = useTimers()
  const { payOptions, sheet, choose } = usePayOptions(setup, (payOption) => setup.onPayStart?.(payOption))

  const isPaying = ref(false)
  const heard = shallowRef<{ id: string; word: OrderWord }>()
  const state = computed(() => {
    const id = setup.id()
    return paymentState(heard.value?.id === id ? heard.value.word : undefined, lastEvent(type, id))
  })

  async function toPay(wanted?: PayOptionName): Promise<void> {
    if (isPaying.value) return
    refreshTraces()
    if (state.value !== 'unpaid') {
      leadOn()
      return
    }
    isPaying.value = true
    try {
      const end = await pay(wanted).catch((failure: unknown) => ({ failure }))
      if (!end) return
      await hear()
      await tell(end)
    } finally {
      isPaying.value = false
    }
  }

  async function pay(wanted?: PayOptionName): Promise<Result | undefined> {
    const sessionId = await setup.openSession()
    if (!sessionId) return undefined
    const { payOption, isReady } = await choose(wanted)
    if (!payOption || !isReady) return { errMsg: 'requestPayment:cancel', payOption }

    const id = setup.id()
    leaveTrace(type, id, 'started')
    try {
      const result = await requestPayment(sessionId, payOption)
      leaveTrace(type, id, result.errMsg === 'requestPayment:ok' ? 'ok' : undefined)
      return result
    } catch (failure) {
      if (failure instanceof PaymentFailure && failure.mayBePaid)
        return { errMsg: 'requestPayment:ok', payOption }
      leaveTrace(type, id)
      throw failure
    }
  }

  /** What failed on this phone is told as a failure only when the service knows of no money either. */
  async function tell(end: Result | { failure: unknown }): Promise<void> {
    if ('failure' in end && state.value !== 'paid') {
      if (end.failure instanceof PaymentFailure) tellFailure()
      else showFailure(end.failure)
      await setup.onError?.(end.failure)
      return
    }
    const result: Result = 'failure' in end ? { errMsg: 'requestPayment:ok' } : end
    await setup.onComplete?.({ ...result, state: state.value })
    if (result.errMsg === 'requestPayment:ok') leadOn()
  }

  /** Asks the service, and lets the page read its order anew. Whatever goes wrong here is no failure of the payment. */
  async function hear(): Promise<void> {
    const answers = Promise.allSettled([ask().catch(takeFailureText), (async () => setup.reload())()])
    await Promise.race([answers, new Promise((resolve) => after(PATIENCE, () => resolve(undefined)))])
  }

  async function ask(): Promise<void> {
    const id = setup.id()
    if (!id) return
    heard.value = { id, word: await askOrder(type, id) }
  }

  async function check(): Promise<void> {
    await ask()
    if (state.value !== 'in-progress') await setup.reload()
  }

  function leadOn(): void {
    // The user has gone elsewhere.
    if (topPage.value !== page) return
    if (setup.leadOn) {
      void setup.leadOn(state.value)
      return
    }
    const open = setup.replace ? redirectTo : navigateTo
    const order = { type, id: setup.id(), ...setup.fields?.() }
    if (state.value === 'failed') tellFailure()
    else if (state.value === 'paid' && type !== 'space') void openPaidOrder(open, order)
    // A space is booked a moment after it was paid.
    else void open('payment/payment-in-progress', order)
  }

  return reactive({ isPaying, state, payOptions, sheet, toPay, check })
}
