import { answerIn } from '@/apis/config/answer'
import { getBuilding, getTenant } from '@/apis/hiveView'
import {
  createBillingInvoice,
  createInvoice,
  createOrderInvoice,
  createOrderInvoiceCustomizedProcess,
  createOrderInvoiceParking,
  getIdentityOfficeTenants,
  getInvoiceTypeList,
  getTenantInvoiceTitleList,
  type InvoiceApplication,
  type InvoiceOrderType,
  type InvoiceTitle,
} from '@/apis/invoice'
import type { ListedOn } from '@/app/page/useAction'
import { isRented } from '@/app/user/identities'
import type { TextKey } from '@/lang'
import { isPlainRecord } from '@/utils/records'

/** The fields of an order that the invoice pages use. The pages that open them pass on their whole record. */
export interface InvoicedOrder {
  orderNo: string
  /** The id of the application that the order pays for. */
  requestId?: string
  orderTime?: string
  /** In yuan. The first field that isn't 0 counts. */
  totalFee?: number
  paidFee?: number
  amount?: number
  projectId?: string
  projectName?: string
  positionItem?: { projectName?: string }
  buildingId?: string
  invoiceBuildingId?: string
  /** The company that received the money. */
  co?: string
  roomId?: string
  tenantId?: string
  officeTenantId?: string
  applyType?: string
}

/** Returns undefined if the link is incomplete. The parking site passes its record as its service sent it. */
export function readOrder(text = ''): InvoicedOrder | undefined {
  try {
    const order = answerIn(JSON.parse(text), 'reply')
    return isPlainRecord(order) && order.orderNo ? (order as unknown as InvoicedOrder) : undefined
  } catch {
    return undefined
  }
}

interface Issuer {
  projectId?: string
  company?: string
}

interface Kind {
  /** For events. */
  label: TextKey
  /** Any company can be typed in, not only picked. */
  takesAnyCompany?: boolean
  issuer(order: InvoicedOrder): Issuer | Promise<Issuer>
  /** Returns the stored titles of the company that rents the place. */
  companyTitles(order: InvoicedOrder): Promise<InvoiceTitle[]>
  apply(application: InvoiceApplication): Promise<void>
  /** The page that shows whether an invoice was requested. Most lists only have orders of the current site. */
  listedOn(order: InvoicedOrder): ListedOn
}

const KINDS: Record<InvoiceOrderType, Kind> = {
  BILLING: {
    label: 'pages.tabbar.home.billPayment',
    issuer: ({ buildingId }) => companyOf(buildingId, 'propertyManagementCo'),
    companyTitles: ({ roomId }) => titlesOf(roomId),
    apply: createBillingInvoice,
    // The list only has unpaid bills.
    listedOn: ({ orderNo }) => ['property-fee/order-detail', { orderNo }],
  },
  REPAIR: {
    label: 'pages.tabbar.home.repair',
    issuer: ({ buildingId }) => companyOf(buildingId, 'propertyManagementCo'),
    companyTitles: ({ officeTenantId }) => titlesOf(officeTenantId),
    apply: createInvoice,
    listedOn: ({ orderNo: id }) => ['repair/repair-detail', { id }],
  },
  FLEXIBLE_SPACE_ORDER: {
    label: 'pages.tabbar.home.space',
    issuer: ({ invoiceBuildingId }) => companyOf(invoiceBuildingId, 'propertyDeveloperCo'),
    companyTitles: getIdentityOfficeTenants,
    apply: createOrderInvoice,
    listedOn: () => 'space/order-list',
  },
  MONTH_PARKING_ORDER: {
    label: 'pages.tabbar.home.parkingApproval',
    takesAnyCompany: true,
    issuer: ({ invoiceBuildingId }) => companyOf(invoiceBuildingId, 'propertyDeveloperCo'),
    async companyTitles({ tenantId = '', applyType }) {
      if (applyType === 'OFFICE') return titlesOf(tenantId)
      if (!isRented(tenantId)) return []
      const { rooms } = await getTenant({ id: tenantId })
      return titlesOf(rooms[0]?.id)
    },
    apply: createOrderInvoiceParking,
    listedOn: ({ orderNo }) => ['partner/monthly-parking-order', { orderNo }],
  },
  CUSTOMIZED_PROCESS: {
    label: 'pages.tabbar.home.parkingApproval',
    takesAnyCompany: true,
    issuer: ({ projectId, co }) => ({ projectId, company: co }),
    companyTitles: ({ tenantId }) => titlesOf(tenantId),
    apply: createOrderInvoiceCustomizedProcess,
    listedOn: ({ requestId }) => ['application/application-detail', { requestId }],
  },
}

/** Returns the functions for a kind of order. Each kind has its own service, company and titles. */
export const kindOf = (type: InvoiceOrderType) => KINDS[type]

export const isInvoiced = (type = ''): type is InvoiceOrderType => Object.hasOwn(KINDS, type)

async function companyOf(
  buildingId = '',
  field: 'propertyManagementCo' | 'propertyDeveloperCo',
): Promise<Issuer> {
  const { building } = await getBuilding({ buildingId })
  return { projectId: building.projectId, company: building[field] }
}

/** Without an id, the service would return the titles of all tenants. */
const titlesOf = async (id?: string) => (id ? getTenantInvoiceTitleList(id) : [])

/** Returns the names of the invoice types that the order's company issues. */
export async function invoiceTypesFor(type: InvoiceOrderType, order: InvoicedOrder): Promise<string[]> {
  const { projectId = '', company = '' } = await KINDS[type].issuer(order)
  const sources = await getInvoiceTypeList(projectId, company)
  return sources.flatMap(({ invoiceSource, invoiceTypeLabels }) =>
    invoiceTypeLabels.map((label) => invoiceSource + label),
  )
}
