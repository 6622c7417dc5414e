import { stage } from '@/environment'
import { TEST_DIRECT_DEBIT } from '@/environment/settings'
import { t } from '@/lang'
import { payWithAlipay, payWithWeixin } from '@/platform/payment'
import { useAppStore } from '@/store/app'
import type { Building } from '@/store/records'
import { path } from './config/path'
import { get, post } from './config/request'
import { getBuilding } from './hiveView'

const SERVICES = '/payment/v1/services'

/** The payment options, with the names that the billing service uses for them. */
export const PayOptionMapping = {
  WECHATPAY: '微信支付',
  ALIPAY: '支付宝支付',
  ALIPAY_WITHHOLDING: '支付宝代扣',
  WECHATPAY_DIRECT_DEBIT: '微信代扣',
} as const
export type PayOptionName = keyof typeof PayOptionMapping

export interface PayOption {
  name: PayOptionName
}

/** The kinds of orders, and the field of a building that names the company that receives the money. */
const PAYEES = {
  BILLING: 'propertyManagementCo',
  MAINTENANCE: 'propertyManagementCo',
  FLEX_SPACE: 'propertyDeveloperCo',
  MONTHLY_PARKING: 'propertyDeveloperCo',
} as const
/** For the last two, the caller passes the company. */
export type ProductType = keyof typeof PAYEES | 'CUSTOMIZED_PROCESS' | 'ITEM_LEASING'

/** The result of a payment. All results that aren't listed are failures. */
export interface PaymentResult {
  errMsg: 'requestPayment:ok' | 'requestPayment:cancel'
  payOption: PayOptionName
}

export class PaymentFailure extends Error {
  constructor(
    /** The platform's message. */
    message: string,
    readonly payOption: PayOptionName,
  ) {
    super(message)
  }

  /**
   * Alipay codes after which the money may have been transferred: the payment, or an earlier attempt, is being
   * processed, or its result is unknown.
   */
  get mayBePaid(): boolean {
    return /8000|5000|6004/.test(this.message)
  }
}

export interface WeixinTransaction {
  nonceStr: string
  package: string
  partnerid: string
  prepayid: string
  timestamp: string
  sign: string
}

export interface AlipayTransaction {
  /** The signed order in Base64. */
  response_text: string
}

/** The data that WeChat needs to set up automatic payment. */
export interface DirectDebitConfig {
  companyCode: string
  merchantAccount: string
  institutionId: string
  cityId: string
  paymentItemIds: { APP: string; OFFICIAL_ACCOUNT: string; MINI_PROGRAM: string }
}

const NO_DIRECT_DEBIT: DirectDebitConfig = {
  companyCode: '',
  merchantAccount: '',
  institutionId: '',
  cityId: '',
  paymentItemIds: { APP: '', OFFICIAL_ACCOUNT: '', MINI_PROGRAM: '' },
}

/** Options that this version of the app doesn't know are left out. */
const isKnown = (option: Partial<PayOption>): option is PayOption =>
  option.name !== undefined && Object.hasOwn(PayOptionMapping, option.name)

/**
 * Returns the payment options that the payee accepts; none without a payee. The building's own project counts, not the
 * current one.
 */
export async function getPayOptionsAPI(
  currentProject: string,
  productType: ProductType,
  buildingId: string,
  companyCode: string,
): Promise<PayOption[]> {
  const { company, projectId } = await getPayee(productType, buildingId, companyCode)
  if (!company) return []
  const project = projectId || currentProject
  const all = await get.list<Partial<PayOption>>(`${SERVICES}/pay-options`, {
    projectId: project,
    productType,
    companyCode: company,
  })
  const options = all.filter(isKnown)
  if (productType !== 'BILLING') return options
  const accepted = await get.list<string>(
    path`/billing/v1/c/apt/pay_config/payment_type/project/${project}/company/${company}`,
  )
  return options.filter(({ name }) => accepted.includes(PayOptionMapping[name]))
}

async function getPayee(
  productType: ProductType,
  buildingId: string,
  companyCode: string,
): Promise<{ company?: string; projectId?: string }> {
  if (productType === 'CUSTOMIZED_PROCESS' || productType === 'ITEM_LEASING') return { company: companyCode }
  const building = await findBuilding(buildingId)
  return { company: building?.[PAYEES[productType]], projectId: building?.projectId }
}

/** Returns undefined for an unknown id: the service then returns no building. */
async function findBuilding(buildingId: string): Promise<Building | undefined> {
  const { building } = await getBuilding({ buildingId })
  return building
}

interface PaymentOptions {
  correlationId?: string
  /** Called right before the payment app opens, because signing the order takes time. */
  mayOpen?(): boolean
}

/** Pays a session in the provider's app. A payment that the user cancels resolves, too. */
export async function requestPayment(
  sessionId: string,
  payOption: PayOptionName = 'WECHATPAY',
  { correlationId, mayOpen = () => true }: PaymentOptions = {},
): Promise<PaymentResult> {
  switch (payOption) {
    case 'WECHATPAY': {
      const order = await startTransaction<WeixinTransaction>(sessionId, payOption, correlationId)
      if (!mayOpen()) return { errMsg: 'requestPayment:cancel', payOption }
      const payment = payWithWeixin({
        appid: useAppStore().appId,
        noncestr: order.nonceStr,
        package: order.package,
        partnerid: order.partnerid,
        prepayid: order.prepayid,
        timestamp: order.timestamp,
        sign: order.sign,
      })
      return outcome(payment, payOption, ['-2'])
    }
    case 'ALIPAY':
    case 'ALIPAY_WITHHOLDING': {
      const order = await startTransaction<AlipayTransaction>(sessionId, payOption, correlationId)
      if (!mayOpen()) return { errMsg: 'requestPayment:cancel', payOption }
      return outcome(payWithAlipay(decodeBase64(order.response_text)), payOption, ['6001', '62001'])
    }
    default:
      throw new Error(t('components.payment.unsupportedPayOption'))
  }
}

async function startTransaction<Params>(sessionId: string, payOption: PayOptionName, correlationId?: string) {
  const { params } = await post.record<{ params: Params }>(
    SERVICES + path`/session/${sessionId}/transactions`,
    { appId: useAppStore().appId, payChannel: 'APP', payOption, region: 'cn' },
    { requireLogin: false, header: correlationId ? { X_Correlation_Id: correlationId } : undefined },
  )
  return params
}

async function outcome(
  payment: Promise<void>,
  payOption: PayOptionName,
  cancelCodes: string[],
): Promise<PaymentResult> {
  try {
    await payment
    return { errMsg: 'requestPayment:ok', payOption }
  } catch (error) {
    const { message } = error as Error
    if (cancelCodes.some((code) => message.includes(code)))
      return { errMsg: 'requestPayment:cancel', payOption }
    throw new PaymentFailure(message, payOption)
  }
}

function decodeBase64(text: string): string {
  return new TextDecoder().decode(Uint8Array.from(atob(text), (byte) => byte.charCodeAt(0)))
}

export async function getWechatLifeConfigAPI(buildingId: string): Promise<DirectDebitConfig> {
  // A release doesn't contain the test account.
  if (import.meta.env.MODE !== 'prod' && (stage === 'dev' || stage === 'qa')) return TEST_DIRECT_DEBIT
  const building = await findBuilding(buildingId)
  if (!building?.propertyManagementCo) return NO_DIRECT_DEBIT
  const { propertyManagementCo, projectId } = building
  const config = await get.optional<Partial<DirectDebitConfig>>(
    SERVICES + path`/direct_debits/co/${propertyManagementCo}/wechat_life/config?projectId=${projectId}`,
    undefined,
    { requireLogin: false },
  )
  return { ...NO_DIRECT_DEBIT, ...config }
}

/** Returns the key with which WeChat finds the bills of a room; empty if WeChat doesn't know the room. */
export async function postWechatPayUserRoomProxyAPI(
  roomId: string,
  userId = useAppStore().userInfo.data?.id ?? '',
) {
  const proxy = await post.optional<{ billKey?: string }>(
    SERVICES + path`/direct_debits/psp/wechatpay/user/${userId}/room/${roomId}/proxy`,
  )
  return { billKey: proxy?.billKey ?? '' }
}
