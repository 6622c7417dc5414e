import { INVOICE_TYPES, type InvoiceTypeCode } from '@/constants/invoice'
import { amountOf } from '@/utils/money'
import { path } from './config/path'
import { del, get, post } from './config/request'
import type { Sent } from './config/sent'
import { getBuildingDataByIdsAPI } from './hiveView'

const TITLES = '/invoice/v1/c/users/invoices/issuance_templates'

/** The kinds of orders that can have an invoice. */
export type InvoiceOrderType =
  'BILLING' | 'REPAIR' | 'FLEXIBLE_SPACE_ORDER' | 'MONTH_PARKING_ORDER' | 'CUSTOMIZED_PROCESS'

type InvoiceTitleFields = {
  title: string
  /** "1" is a person or a public institution, "2" a company. */
  titleType: '1' | '2'
  taxCode: string
  address: string
  tel: string
  bankName: string
  bankAccount: string
  /** Where the last invoice was sent: an e-mail address, or a phone number with its country code. */
  contactInfo: string
  areaCode: string
}

export type InvoiceTitle = InvoiceTitleFields & { id: string }

type SentTitle = Sent<InvoiceTitle, 'id'>

const completeTitle = (title: SentTitle): InvoiceTitle => ({
  title: '',
  titleType: title.taxCode ? '2' : '1',
  taxCode: '',
  address: '',
  tel: '',
  bankName: '',
  bankAccount: '',
  contactInfo: '',
  areaCode: '',
  ...title,
})

/** The types of invoices that a company issues. The name of a type consists of its source and its label. */
export interface InvoiceTypeConfiguration {
  invoiceSource: string
  invoiceTypeLabels: string[]
}

export type InvoiceApplication = {
  orderNo: string
  orderType: InvoiceOrderType
  invoiceType: InvoiceTypeCode | ''
  titleType: InvoiceTitle['titleType']
  invoiceTitle: string
  taxNo: string
  /** The title that was picked, and its tax number. They don't change when the user types. */
  title: string
  taxCode: string
  /** Where to send the invoice: an e-mail address, or a phone number with its country code. */
  email: string
  areaCode: string
  tel: string
  address: string
  bankName: string
  bankAccount: string
  remark: string
}

/** An invoice as the service stores it. */
export interface InvoiceRecord {
  id: string
  /** 1: valid. */
  state?: number
  /** 1: in process, 3: failed, other values: issued. */
  invoiceStatus?: number
  purchaserName?: string
  purchaserTaxNo?: string
  paperDrewDate?: string
  originalSalesbillNo?: string
  pdfUrl?: string
  ofdUrl?: string
  xmlUrl?: string
  taxAmount?: number
  invoiceNo?: string
  invoiceType?: InvoiceTypeCode
  invoiceCode?: string
  sellerName?: string
  amountWithTax?: number
  invoiceIssueErrorMessage?: string
}

/** An invoice as the app shows it. */
export interface InvoiceInfo {
  id: string
  status: 'PROCESSING' | 'FAILED' | 'COMPLETED'
  customerName?: string
  customerType: 'COMPANY' | 'INDIVIDUAL'
  invoiceTime?: string
  orderNo?: string
  pdfUrl?: string
  ofdUrl?: string
  xmlUrl?: string
  taxAmount?: number
  invoiceNo?: string
  /** The name of the type. */
  invoiceType?: string
  invoiceCode?: string
  sellerName?: string
  totalAmount?: number
  errorMessage?: string
}

/** The kinds of orders, and the field of a building that names the company that issues the invoice. */
const ISSUERS = {
  PROPERTY_MANAGEMENT: 'propertyManagementCo',
  PROPERTY_MAINTENANCE: 'propertyManagementCo',
  FLEXIBLE_SPACE: 'propertyDeveloperCo',
  FLEXIBLE_STATION: 'propertyDeveloperCo',
  MONTH_PARKING: 'propertyDeveloperCo',
} as const
export type InvoiceFeeType = keyof typeof ISSUERS

/** The titles of a tenant, or of a room. */
export async function getTenantInvoiceTitleList(tenantId: string) {
  const titles = await get.list<SentTitle>(path`/profile/v1/tenant/invoices/list?tenantId=${tenantId}`)
  return titles.map(completeTitle)
}

/** The titles of the companies that the user works for. */
export async function getIdentityOfficeTenants() {
  return (await get.list<SentTitle>('/profile/v1/tenant/invoices/byCurrentUser')).map(completeTitle)
}

export async function getInvoiceTypeList(projectId: string, companyCode: string) {
  const configurations = await get.list<Partial<InvoiceTypeConfiguration>>(
    path`/invoice/v1/projects/${projectId}/companies/${companyCode}/tax_configs`,
  )
  return configurations.map((configuration): InvoiceTypeConfiguration => ({
    invoiceSource: '',
    invoiceTypeLabels: [],
    ...configuration,
  }))
}

/** For a repair order. */
export async function createInvoice(application: InvoiceApplication) {
  return post.done('/repair/v1/tev-repair/invoice/upload', application)
}

/** For the order of a space. */
export async function createOrderInvoice(application: InvoiceApplication) {
  return post.done('/smart-flexible-space/v1/tev-order/invoice/upload', application)
}

export async function createOrderInvoiceParking(application: InvoiceApplication) {
  return post.done('/monthly-parking/v1/tev-order/invoice/upload', application)
}

export async function createBillingInvoice(application: InvoiceApplication) {
  return post.done('/billing/v1/c/bill/invoice/invoiceUpload', application)
}

export async function createOrderInvoiceCustomizedProcess(application: InvoiceApplication) {
  return post.done('/customized-process/v1/invoice', application)
}

export async function postSaveInvoiceTitleAPI(title: InvoiceTitleFields) {
  return post.done(TITLES, title, { skipCodeCheck: true })
}

export async function getInvoiceTitleListAPI() {
  return (await get.list<SentTitle>(TITLES, undefined, { skipCodeCheck: true })).map(completeTitle)
}

export async function deleteInvoiceTitleAPI(id: string) {
  return del.done(TITLES + path`/${id}`)
}

export async function getInvoiceInfoAPI(orderType: InvoiceOrderType, orderNo: string) {
  return get.list<InvoiceRecord>(
    path`/invoice/v1/velmora/invoice_infos/order_types/${orderType}/salesbill_nos/${orderNo}`,
  )
}

export function mappingInvoiceInfoDto(invoices: InvoiceRecord[]): InvoiceInfo[] {
  return invoices.map((invoice) => ({
    id: invoice.id,
    status: statusOf(invoice),
    customerName: invoice.purchaserName,
    customerType: invoice.purchaserTaxNo ? 'COMPANY' : 'INDIVIDUAL',
    invoiceTime: invoice.paperDrewDate,
    orderNo: invoice.originalSalesbillNo,
    pdfUrl: invoice.pdfUrl,
    ofdUrl: invoice.ofdUrl,
    xmlUrl: invoice.xmlUrl,
    taxAmount: amountOf(invoice.taxAmount),
    invoiceNo: invoice.invoiceNo,
    invoiceType: invoice.invoiceType && INVOICE_TYPES[invoice.invoiceType],
    invoiceCode: invoice.invoiceCode,
    sellerName: invoice.sellerName,
    totalAmount: amountOf(invoice.amountWithTax),
    errorMessage: invoice.invoiceIssueErrorMessage,
  }))
}

function statusOf({ invoiceStatus }: InvoiceRecord): InvoiceInfo['status'] {
  if (invoiceStatus === 1) return 'PROCESSING'
  return invoiceStatus === 3 ? 'FAILED' : 'COMPLETED'
}

/**
 * Returns for each building whether its orders can have an invoice. `buildingIds` are joined by ",". Buildings
 * often share a company, which is then requested only once. If a request fails, its building counts as "no".
 */
export async function getInvoiceFlag(
  buildingIds: string,
  feeType: InvoiceFeeType,
  billCodes: string[] = [],
): Promise<Record<string, boolean>> {
  const entries = await getBuildingDataByIdsAPI(buildingIds.split(','))
  const answers = new Map<string, boolean>()
  const flags: Record<string, boolean> = {}
  for (const { building } of entries) {
    // For an unknown id, the service returns no building.
    if (!building?.id) continue
    const company = building[ISSUERS[feeType]]
    if (company && !answers.has(company)) {
      const answer = await isInvoiceable(company, feeType, billCodes).catch(() => undefined)
      if (answer !== undefined) answers.set(company, answer)
    }
    flags[building.id] = answers.get(company) ?? false
  }
  return flags
}

async function isInvoiceable(companyCode: string, feeType: InvoiceFeeType, billCodes: string[]) {
  if (billCodes.length > 0) {
    const codes = [...new Set(billCodes)]
    const classifications = await get.list('/invoice/v1/tax/classify/forProperty', {
      companyCode,
      billCodes: codes.join(','),
    })
    return classifications.length === codes.length
  }
  const classification = await get.optional<{ feeType?: string }>(
    path`/billing/v1/tax/co/${companyCode}/fee_type/${feeType}/classifications`,
    undefined,
    { skipCodeCheck: true },
  )
  return Boolean(classification?.feeType)
}
