import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createApp } from 'vue'
import {
  getPayOptionsAPI,
  PaymentFailure,
  requestPayment,
  type PaymentResult,
  type PayOption,
} from '@/apis/payment'
import { ANSWERS_KEY } from '@/platform/devicePanel'
import { showToast } from '@/platform/messages'
import { pageKey } from '@/platform/pages'
import { Page } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { showModal } from '../modal'
import { askOrder, openPaidOrder } from './paidOrders'
import type { PaymentState, ServiceState } from './paymentState'
import { usePayment, type Payment, type PaymentEnd } from './usePayment'

const { top, navigateTo } = vi.hoisted(() => ({
  top: { value: undefined as unknown },
  navigateTo: vi.fn(),
}))
vi.mock('@/platform/pages', async (original) => ({ ...(await original<object>()), topPage: top }))
vi.mock('@/platform/messages')
vi.mock('../routing/navigation', () => ({
  useNavigation: () => ({ navigateTo, isHere: () => top.value === shownPage }),
}))
vi.mock('../modal', () => ({ showModal: vi.fn(async () => 'cancel') }))
vi.mock('./paidOrders')
vi.mock('@/apis/payment', async (original) => ({
  ...(await original<object>()),
  getPayOptionsAPI: vi.fn(),
  requestPayment: vi.fn(),
}))

let shownPage: Page | undefined

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  setActivePinia(createPinia())
  vi.mocked(getPayOptionsAPI).mockResolvedValue([{ name: 'ALIPAY' }, { name: 'ALIPAY_WITHHOLDING' }])
  vi.mocked(askOrder).mockResolvedValue('unpaid')
})

afterEach(() => void vi.useRealTimers())

const openSession = vi.fn(async () => 'session-1')

/** Opens the page of the order, as after a restart. */
function openPage(
  id = () => 'order-1',
  onComplete?: (end: PaymentEnd) => unknown,
  amount?: () => number,
): Payment {
  let payment!: Payment
  const app = createApp({
    setup() {
      payment = usePayment({
        type: 'repair',
        productType: 'MAINTENANCE',
        id,
        buildingId: () => 'b-1',
        openSession,
        reload: () => {},
        onComplete,
        amount,
      })
      return () => null
    },
  })
  const page = new Page('/', { path: '', title: '' }, {})
  top.value = shownPage = page
  page.isShown = true
  app.provide(pageKey, page).mount(document.createElement('div'))
  onTestFinished(() => app.unmount())
  return payment
}

async function pay(payment: Payment): Promise<void> {
  const end = payment.toPay()
  await vi.advanceTimersByTimeAsync(10_000)
  await end
}

/** Stores marks as another tab does. */
function leaveMarks(marks: object): void {
  const key = 'PAYMENTS_IN_PROGRESS'
  localStorage.setItem(key, JSON.stringify(marks))
  dispatchEvent(new StorageEvent('storage', { key }))
}
const ELSEWHERE = { 'repair/order-1': { event: 'started', attempt: 'other' } }

const says = (errMsg: 'requestPayment:ok' | 'requestPayment:cancel') => async () =>
  ({ errMsg, payOption: 'ALIPAY' }) as const
const fails = (errMsg: string) => () => Promise.reject(new PaymentFailure(errMsg, 'ALIPAY'))
const paid = says('requestPayment:ok')

type Case = [
  what: string,
  paymentApp: () => Promise<PaymentResult>,
  service: ServiceState | 'broken' | 'slow',
  told: 'success' | 'in progress' | 'failure' | 'nothing',
  state: PaymentState,
]

test.each<Case>([
  ['paid, which its service confirms', paid, 'paid', 'success', 'paid'],
  ["paid, which its service doesn't know yet", paid, 'unpaid', 'in progress', 'in-progress'],
  ['paid while its service was down', paid, 'broken', 'in progress', 'in-progress'],
  ['paid while its service was slow', paid, 'slow', 'in progress', 'in-progress'],
  ['paid after it had expired', paid, 'failed', 'failure', 'failed'],
  ['cancelled by the user', says('requestPayment:cancel'), 'unpaid', 'nothing', 'unpaid'],
  ['refused by the payment app', fails('fail 4000'), 'unpaid', 'failure', 'unpaid'],
  ['refused by the payment app, but paid', fails('fail 4000'), 'paid', 'success', 'paid'],
  ["perhaps paid: Alipay doesn't know", fails('fail 6004'), 'unpaid', 'nothing', 'in-progress'],
  ["paid, which Alipay doesn't know", fails('fail 8000'), 'paid', 'success', 'paid'],
])('an order that was %s', async (_, paymentApp, service, told, state) => {
  vi.mocked(requestPayment).mockImplementation(paymentApp)
  vi.mocked(askOrder).mockImplementation(async () => {
    if (vi.mocked(requestPayment).mock.calls.length === 0) return 'unpaid'
    if (service === 'broken') throw new Error()
    return service === 'slow' ? new Promise(() => {}) : service
  })
  const payment = openPage()
  await pay(payment)

  expect(vi.mocked(openPaidOrder).mock.calls.length).toBe(told === 'success' ? 1 : 0)
  expect(navigateTo.mock.calls.map(([page]) => page)).toEqual(
    told === 'in progress' ? ['result/payment-in-progress'] : [],
  )
  expect(vi.mocked(showToast).mock.calls.length).toBe(told === 'failure' ? 1 : 0)
  expect([payment.state, payment.isPaying]).toEqual([state, false])

  // Only an order that is certainly unpaid can be paid again.
  await pay(payment)
  expect(vi.mocked(requestPayment).mock.calls.length).toBe(state === 'unpaid' ? 2 : 1)
})

test.each([
  ['paid', 1, 0],
  ['failed', 0, 1],
] as const)(
  "the payment app doesn't open for an order that another phone has settled: %s",
  async (state, successes, failures) => {
    vi.mocked(askOrder).mockResolvedValue(state)
    await pay(openPage())
    expect(requestPayment).not.toHaveBeenCalled()
    expect(openPaidOrder).toHaveBeenCalledTimes(successes)
    expect(showToast).toHaveBeenCalledTimes(failures)
  },
)

test.each([
  ['confirm', 1],
  ['cancel', 0],
] as const)(
  'an amount that has changed is only paid if the user accepts it: %s',
  async (answer, payments) => {
    vi.mocked(showModal).mockResolvedValue(answer)
    vi.mocked(requestPayment).mockImplementation(says('requestPayment:cancel'))
    let amount = 120
    openSession.mockImplementationOnce(async () => {
      amount = 170
      return 'session for 120'
    })
    await pay(openPage(undefined, undefined, () => amount))
    expect(showModal).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({ content: expect.stringContaining('¥170.00') as string }),
    )
    expect(vi.mocked(requestPayment).mock.calls.map(([session]) => session)).toEqual(
      Array(payments).fill('session-1'),
    )
  },
)

test("an order that has become free counts as settled, but the user isn't told that they have paid", async () => {
  vi.mocked(askOrder).mockResolvedValue('paid')
  await pay(openPage(undefined, undefined, () => 0))
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: '费用已减免，无需支付' })
  expect(requestPayment).not.toHaveBeenCalled()
  expect(openPaidOrder).not.toHaveBeenCalled()
})

test('two taps open one session', async () => {
  vi.mocked(requestPayment).mockImplementation(says('requestPayment:cancel'))
  const payment = openPage()
  await Promise.all([pay(payment), pay(payment)])
  expect(openSession).toHaveBeenCalledOnce()
})

test("if the payment app doesn't answer, the user decides after a question", async () => {
  vi.mocked(requestPayment).mockImplementation(() => new Promise(() => {}))
  const payment = openPage()
  void payment.toPay()
  await vi.advanceTimersByTimeAsync(0)
  await shownPage!.emit('hide')
  await shownPage!.emit('show')
  await vi.advanceTimersByTimeAsync(15_000)
  expect([payment.isPaying, payment.isSilent]).toEqual([false, true])

  // Also after a restart, whatever the clock says.
  vi.setSystemTime(Date.now() + 24 * 3600_000)
  const again = openPage()
  await pay(again)
  expect(requestPayment).toHaveBeenCalledOnce()
  const cancel = vi.fn()
  await again.cancel(cancel)
  expect(cancel).not.toHaveBeenCalled()
  vi.mocked(showModal).mockResolvedValue('confirm')
  vi.mocked(requestPayment).mockImplementation(paid)
  await pay(again)
  expect(requestPayment).toHaveBeenCalledTimes(2)
  // Now only the service can end it.
  await pay(again)
  expect([again.state, again.isSilent, vi.mocked(requestPayment).mock.calls.length]).toEqual([
    'in-progress',
    false,
    2,
  ])
})

test("the payment app doesn't open if the user has left, or is paying in another tab", async () => {
  const openings: boolean[] = []
  let sign = () => {}
  vi.mocked(requestPayment).mockImplementation(async (_, payOption = 'ALIPAY', { mayOpen } = {}) => {
    await new Promise<void>((resolve) => (sign = resolve))
    openings.push(mayOpen!())
    return { errMsg: 'requestPayment:cancel', payOption }
  })
  void openPage().toPay()
  await vi.advanceTimersByTimeAsync(0)
  top.value = undefined
  sign()
  await vi.advanceTimersByTimeAsync(3000)

  void openPage().toPay()
  await vi.advanceTimersByTimeAsync(0)
  leaveMarks(ELSEWHERE)
  sign()
  await vi.advanceTimersByTimeAsync(3000)
  expect(openings).toEqual([false, false])
  expect(openPage().state).toBe('in-progress')
})

test("an order that another tab has started to pay isn't cancelled", async () => {
  vi.mocked(showModal).mockResolvedValue('cancel')
  vi.mocked(askOrder).mockImplementation(async () => {
    leaveMarks(ELSEWHERE)
    return 'unpaid'
  })
  const cancel = vi.fn()
  await openPage().cancel(cancel)
  expect(showModal).toHaveBeenCalledOnce()
  expect(cancel).not.toHaveBeenCalled()
})

test('a payment without an answer that another tab has ended is neither paid nor in progress', async () => {
  vi.mocked(requestPayment).mockImplementation(() => new Promise(() => {}))
  const payment = openPage()
  void payment.toPay()
  await vi.advanceTimersByTimeAsync(0)
  leaveMarks({})
  await shownPage!.emit('hide')
  await shownPage!.emit('show')
  await vi.advanceTimersByTimeAsync(15_000)
  expect([payment.isPaying, payment.state]).toEqual([false, 'unpaid'])
  expect(navigateTo).not.toHaveBeenCalled()
})

test('if a link has opened another page, the result opens when the user returns', async () => {
  vi.mocked(requestPayment).mockImplementation(() => {
    vi.mocked(askOrder).mockResolvedValue('paid')
    top.value = undefined
    return paid()
  })
  await pay(openPage())
  expect(openPaidOrder).not.toHaveBeenCalled()
  top.value = shownPage
  for (const event of ['show', 'hide', 'show'] as const) await shownPage!.emit(event)
  expect(openPaidOrder).toHaveBeenCalledOnce()
})

test('an order without a payment session is a failure, and the user is told', async () => {
  openSession.mockResolvedValueOnce('')
  await pay(openPage())
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: '支付失败，请稍后重试' })
  expect(requestPayment).not.toHaveBeenCalled()
})

test("the sheet offers the payee's current options, and closing it cancels", async () => {
  vi.mocked(getPayOptionsAPI).mockResolvedValue([{ name: 'WECHATPAY' }, { name: 'ALIPAY' }])
  const payment = openPage()
  const end = payment.toPay()
  await vi.advanceTimersByTimeAsync(0)
  expect(payment.sheet?.options.map(({ name }) => name)).toEqual(['WECHATPAY', 'ALIPAY'])
  payment.sheet?.close()
  await vi.advanceTimersByTimeAsync(3000)
  await end
  expect(requestPayment).not.toHaveBeenCalled()
  expect([payment.state, payment.isPaying, payment.sheet]).toEqual(['unpaid', false, undefined])
})

test('if the only payment app is missing, the user is told once, and the page knows the reason', async () => {
  storage.write(ANSWERS_KEY, { alipay: 'not installed' })
  const onComplete = vi.fn()
  await pay(openPage(undefined, onComplete))
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: '请安装”支付宝“APP' })
  expect(onComplete).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ errMsg: 'requestPayment:cancel', hindrance: 'no app' }),
  )
})

test.each(['before', 'after'])(
  "if an order expires %s its pay options are loaded, this doesn't count as cancelled by the user",
  async (when) => {
    let id = 'order-1'
    let answer: (options: PayOption[]) => void = () => {}
    vi.mocked(getPayOptionsAPI).mockReturnValue(new Promise((resolve) => (answer = resolve)))
    const onComplete = vi.fn()
    const payment = openPage(() => id, onComplete)
    const end = payment.toPay()
    await vi.advanceTimersByTimeAsync(0)
    if (when === 'before') id = ''
    answer([{ name: 'WECHATPAY' }, { name: 'ALIPAY' }])
    await vi.advanceTimersByTimeAsync(0)
    expect(payment.sheet === undefined).toBe(when === 'before')
    id = ''
    // Removing the component closes the sheet.
    payment.sheet?.close()
    await end
    expect(onComplete).not.toHaveBeenCalled()
    expect(payment.isPaying).toBe(false)
  },
)

test.each([
  ['paid', 1, 0],
  ['failed', 0, 1],
] as const)(
  'a page that pays without a tap lets the user choose immediately, until its service says "%s"',
  async (state, successes, failures) => {
    vi.mocked(getPayOptionsAPI).mockResolvedValue([{ name: 'WECHATPAY' }, { name: 'ALIPAY' }])
    let decide: (state: ServiceState) => void
    vi.mocked(askOrder).mockReturnValue(new Promise((resolve) => (decide = resolve)))
    const payment = openPage()
    void payment.begin()
    await vi.advanceTimersByTimeAsync(0)
    expect(payment.sheet).toBeDefined()
    decide!(state)
    await vi.advanceTimersByTimeAsync(3000)
    expect(payment.sheet).toBeUndefined()
    expect(openPaidOrder).toHaveBeenCalledTimes(successes)
    expect(showToast).toHaveBeenCalledTimes(failures)
    expect(requestPayment).not.toHaveBeenCalled()
  },
)

test('a silent service delays a page that pays without a tap only once', async () => {
  vi.mocked(askOrder).mockReturnValue(new Promise(() => {}))
  vi.mocked(requestPayment).mockImplementation(paid)
  void openPage().begin()
  await vi.advanceTimersByTimeAsync(3000)
  expect(requestPayment).toHaveBeenCalledOnce()
})
