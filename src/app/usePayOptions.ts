import { computed, shallowRef, watch } from 'vue'
import { getPayOptionsAPI, type PayOption, type PayOptionName, type ProductType } from '@/apis/payment'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { isAppInstalled } from '@/platform/payment'
import { useAppStore } from '@/store/app'

/** Who gets the money: a company, or the one that a building belongs to. */
export interface Payee {
  productType: ProductType
  buildingId?(): string | undefined
  co?(): string | undefined
  /** The company's project, where it may differ from the current one. With a building, its own project counts. */
  projectId?(): string
}

/** Open while the user chooses how to pay. */
export interface PayOptionSheet {
  options: PayOption[]
  pick(name: PayOptionName): void
  close(): void
}

/** Why this phone can't pay an order, which the user has read. */
export type Hindrance = 'no option' | 'no app'

/** Without any of it the user backed out. */
interface Choice {
  payOption?: PayOptionName
  hindrance?: Hindrance
}

/** They sign automatic payment, too: only a page that says so offers them. */
const WITHHOLDING: PayOptionName[] = ['ALIPAY_WITHHOLDING', 'WECHATPAY_DIRECT_DEBIT']

/** What the payee accepts, and the user's choice of it. */
export function usePayOptions(payee: Payee, onPayStart: (payOption: PayOptionName) => unknown) {
  const payOptions = shallowRef<PayOption[]>([])
  const sheet = shallowRef<PayOptionSheet>()

  const buildingId = computed(() => payee.buildingId?.() ?? '')
  const co = computed(() => payee.co?.() ?? '')
  let latest: Promise<PayOption[]> | undefined

  /** An answer about another payee than the present one counts for nothing. */
  function load(): Promise<PayOption[]> {
    const question: Promise<PayOption[]> = getPayOptionsAPI(
      payee.projectId?.() ?? useAppStore().lbsDefault.projectId,
      payee.productType,
      buildingId.value,
      co.value,
    ).then((options) => (question === latest ? (payOptions.value = options) : (latest ?? load())))
    // A question that failed is asked again when the user wants to pay.
    question.catch(() => question === latest && (latest = undefined))
    latest = question
    return question
  }

  // Most pages learn the payee from their order.
  watch([buildingId, co], ([building, company]) => void ((building || company) && load()), {
    immediate: true,
    flush: 'sync',
  })

  /** Answers whether the phone can pay so. */
  function start(payOption: PayOptionName): boolean {
    void onPayStart(payOption)
    if (payOption === 'WECHATPAY' && !isAppInstalled('weixin')) {
      showToast({ title: t('components.payment.installWeixin') })
      return false
    }
    if (payOption.startsWith('ALIPAY') && !isAppInstalled('alipay')) {
      showToast({ title: t('components.payment.installAlipay') })
      return false
    }
    return true
  }

  /**
   * What the user pays with: `wanted`, else the only option there is, else what he picks. Nothing when the order is no
   * longer `payable` once the options are there.
   */
  async function choose(payable: () => boolean, wanted?: PayOptionName): Promise<Choice> {
    const options = wanted
      ? [{ name: wanted }]
      : (await (latest ?? load())).filter(({ name }) => !WITHHOLDING.includes(name))
    if (!payable()) return {}
    const [only] = options
    if (!only) {
      showToast({ title: t('components.payment.noPayOptions'), duration: 3000 })
      return { hindrance: 'no option' }
    }
    if (options.length === 1) {
      return { payOption: only.name, ...(!start(only.name) && { hindrance: 'no app' }) }
    }
    return new Promise((resolve) => {
      const close = (choice: Choice) => {
        sheet.value = undefined
        resolve(choice)
      }
      sheet.value = {
        options,
        pick: (payOption) => start(payOption) && close({ payOption }),
        close: () => close({}),
      }
    })
  }

  return { payOptions, sheet, choose }
}
