import { ref } from 'vue'
import { createMergeOrderV2, getOrderDetail, type BillPaymentOrder } from '@/apis/billing'
import { isOutage, takeFailureText, type CallFailure } from '@/apis/config/failures'
import { getInvoiceFlag } from '@/apis/invoice'
import { useLoad } from '@/app/page/useLoad'
import { useNavigation } from '@/app/routing/navigation'
import { soon } from '@/app/soon'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { canPay, draftOrder } from './billOrder'
import { chosenBills, keepMadeOrder, madeOrder } from './chosenBills'

/**
 * The order of the page. Bills from the list only become an order when the user pays, and only once: after a reload, the
 * order is found by its number.
 */
export function useBillOrder({ pageType, orderNo = '' }: { pageType?: string; orderNo?: string }) {
  const { redirectTo, navigateBack } = useNavigation()
  const isFromList = pageType === 'order'
  const bills = isFromList ? chosenBills() : []
  const id = ref(isFromList && bills.length === 0 ? madeOrder() : orderNo)

  /** Undefined until the service responds. What can be invoiced isn't known before. */
  const canInvoiceAdvance = ref<boolean>()

  const shown = useLoad(async () => {
    const order = id.value ? await getOrderDetail(id.value) : draftOrder(bills)
    await soon(
      askForAdvance(order),
      (answer) => (canInvoiceAdvance.value = answer),
      () => (canInvoiceAdvance.value ??= false),
    )
    return order
  })

  const isMissing = bills.length === 0 && !id.value

  /**
   * Makes the order and returns its payment session. Returns false if that isn't possible; the user has then been told.
   */
  async function openSession(): Promise<string | undefined | false> {
    if (!id.value) return makeOrder()
    await shown.load()
    const order = shown.data
    return order !== undefined && canPay(order) && order.paySession
  }

  /** There was no response, so the order may exist. Only the payment records show that. */
  let isUnanswered = false

  async function makeOrder(): Promise<string | undefined | false> {
    if (isUnanswered) return openRecords()
    try {
      const made = await createMergeOrderV2(bills.map(({ billNo, amt }) => ({ billNo, amount: amt })))
      if (!made.billNo) return undefined
      keepMadeOrder(made.billNo)
      id.value = made.billNo
      return made.paymentSessionId
    } catch (failure) {
      if ((failure as CallFailure).code === '700009') return tellOfNewAmounts(failure)
      if (!isOutage(failure)) throw failure
      isUnanswered = true
      return openRecords()
    }
  }

  /** Without a network, the page can't open. The next tap tries again. */
  async function openRecords(): Promise<false> {
    const { buildingId, roomId } = bills[0]!
    await redirectTo('billPaymentRecord', { buildingId, roomId })
    return false
  }

  async function tellOfNewAmounts(failure: unknown): Promise<false> {
    takeFailureText(failure)
    await navigateBack()
    const title = t('pages.packageProfile.propertyPayment.payment.amountChanged')
    setTimeout(() => showToast({ title, duration: 3000 }), 250)
    return false
  }

  return { bills, id, isMissing, shown, canInvoiceAdvance, openSession }
}

async function askForAdvance({ buildingId, advanceAmount, paymentCate }: BillPaymentOrder) {
  if (!advanceAmount || !paymentCate) return false
  return (await getInvoiceFlag(buildingId, 'PROPERTY_MANAGEMENT', [paymentCate]))[buildingId] ?? false
}
