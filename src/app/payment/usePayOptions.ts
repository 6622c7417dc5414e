import { computed, shallowRef, watch } from 'vue'
import { getPayOptionsAPI, type PayOption, type PayOptionName, type ProductType } from '@/apis/payment'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { isAppInstalled } from '@/platform/payment'
import { useAppStore } from '@/store/app'

/** The company that receives the money, or a building that belongs to it. */
export interface Payee {
  productType: ProductType
  buildingId?(): string | undefined
  co?(): string | undefined
  /** The company's project, if it isn't the current one. Not needed with `buildingId`: the building has its project. */
  projectId?(): string
}

/** The sheet in which the user chooses how to pay. */
export interface PayOptionSheet {
  options: PayOption[]
  pick(name: PayOptionName): void
  close(): void
}

/** Why this phone can't pay an order. The user has been told. */
export type Hindrance = 'no option' | 'no app'

/** Empty if the user has cancelled. */
interface Choice {
  payOption?: PayOptionName
  hindrance?: Hindrance
}

/** These also set up automatic payment, so they are only offered on pages that explain it. */
const WITHHOLDING: PayOptionName[] = ['ALIPAY_WITHHOLDING', 'WECHATPAY_DIRECT_DEBIT']

/** Loads the options that the payee accepts, and lets the user choose one. */
export function usePayOptions(payee: Payee, onPayStart: (payOption: PayOptionName) => unknown) {
  const payOptions = shallowRef<PayOption[]>([])
  const sheet = shallowRef<PayOptionSheet>()

  const buildingId = computed(() => payee.buildingId?.() ?? '')
  const co = computed(() => payee.co?.() ?? '')
  let latest: Promise<PayOption[]> | undefined

  /** Ignores a response for another payee. */
  function load(): Promise<PayOption[]> {
    const request: Promise<PayOption[]> = getPayOptionsAPI(
      payee.projectId?.() ?? useAppStore().lbsDefault.projectId,
      payee.productType,
      buildingId.value,
      co.value,
    ).then((options) => (request === latest ? (payOptions.value = options) : (latest ?? load())))
    // A failed request is repeated when the user wants to pay.
    request.catch(() => request === latest && (latest = undefined))
    latest = request
    return request
  }

  // On most pages, the payee is only known when the order is loaded.
  watch([buildingId, co], ([building, company]) => void ((building || company) && load()), {
    immediate: true,
    flush: 'sync',
  })

  /** Returns false if the phone can't pay with this option. */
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
   * Returns the option to pay with: `wanted`, the only available one, or the user's choice. Returns nothing if the order
   * is no longer `payable` when the options are loaded.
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
