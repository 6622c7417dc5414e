import { Hono, type Context } from 'hono'
import type {
  InvoiceApplication,
  InvoiceRecord,
  InvoiceTitle,
  InvoiceTypeConfiguration,
} from '../../src/apis/invoice'
import type { CustomerUser, TenantDetail } from '../../src/store/records'
import { Choice } from '../operator/choices'
import { ok, refuseUnknown } from '../reply'
import { signedIn, type SignedIn } from '../session'
import { ofd, pdf, xml, type InvoiceFile } from '../world/invoiceFiles'
import { identities, isInForce, people } from '../world/people'
import { companiesOf, tenants } from '../world/sites'
import { newId, now } from '../world/stamps'

const TAX = 0.06

const issue = new Choice('Invoices', ['are issued', 'stay in process', 'fail'])

const resident = people[0]!.user
const savedTitles = new Map<CustomerUser, InvoiceTitle[]>()

interface Invoice extends Required<InvoiceRecord> {
  /** The user who asked for it. */
  userId: string
}

const NOT_ISSUED = { invoiceStatus: 1, paperDrewDate: '', invoiceNo: '' }

/** By type and number of the order. An order can have several. */
const invoices = new Map<string, Invoice[]>([
  [
    'BILLING/bill-order-3',
    [
      newInvoice(resident, { orderNo: 'bill-order-3', invoiceTitle: '林予安' }, 486.5),
      {
        ...newInvoice(resident, { orderNo: 'bill-order-3', invoiceTitle: '林予安' }, 52.3),
        ...NOT_ISSUED,
        invoiceStatus: 3,
        invoiceIssueErrorMessage: '本月开票额度已用完',
      },
    ],
  ],
  ['REPAIR/R20250601009', [newInvoice(resident, { orderNo: 'R20250601009', invoiceTitle: '林予安' }, 120)]],
])

/** Handles the request for an invoice. `mark` marks the order as invoiced, and returns its amount if it exists. */
export async function takeApplication(context: SignedIn, mark: (orderNo: string) => number | undefined) {
  const application = await context.req.json<InvoiceApplication>()
  const amount = mark(application.orderNo)
  if (amount === undefined) return refuseUnknown(context)
  const { orderType, orderNo } = application
  invoices.set(`${orderType}/${orderNo}`, [newInvoice(context.var.user, application, amount)])
  return ok(context, null)
}

type Buyer = Pick<InvoiceApplication, 'orderNo' | 'invoiceTitle'> & Partial<InvoiceApplication>

function newInvoice(
  user: CustomerUser,
  { orderNo, invoiceTitle, taxNo = '', invoiceType }: Buyer,
  amount: number,
): Invoice {
  return {
    id: newId(),
    userId: user.id,
    state: 1,
    invoiceStatus: 2,
    purchaserName: invoiceTitle,
    purchaserTaxNo: taxNo,
    paperDrewDate: now(),
    originalSalesbillNo: orderNo,
    pdfUrl: '',
    ofdUrl: '',
    xmlUrl: '',
    taxAmount: Number((amount - amount / (1 + TAX)).toFixed(2)),
    invoiceNo: newId(),
    invoiceType: invoiceType || 'gvatq',
    invoiceCode: '',
    sellerName: '澜湾物业管理有限公司',
    amountWithTax: amount,
    invoiceIssueErrorMessage: '',
  }
}

/** Returns an invoice with the status that the operator has chosen. */
function asOfNow(context: Context, invoice: Invoice): Invoice {
  if (invoice.invoiceStatus === 3) return invoice
  if (issue.value === 'are issued') {
    const file = new URL(`/api/invoice/v1/files/${invoice.invoiceNo}`, context.req.url).href
    return { ...invoice, pdfUrl: `${file}.pdf`, ofdUrl: `${file}.ofd`, xmlUrl: `${file}.xml` }
  }
  const open = { ...invoice, ...NOT_ISSUED }
  return issue.value === 'fail'
    ? { ...open, invoiceStatus: 3, invoiceIssueErrorMessage: '购买方税号有误' }
    : open
}

/** Relatives share the repairs and the bills of their home. */
function maySeeOrdersOf(ownerId: string, userId: string): boolean {
  const homesOf = (id: string) =>
    identities.flatMap((known) => (known.userId === id && isInForce(known) && known.roomNumber) || [])
  return ownerId === userId || homesOf(ownerId).some((home) => homesOf(userId).includes(home))
}

export const invoice = new Hono()
  .get('/v1/projects/:projectId/companies/:companyCode/tax_configs', signedIn, (context) => {
    const { propertyManagementCo, propertyDeveloperCo } = companiesOf(context.req.param('projectId'))
    const sources = { [propertyManagementCo]: '数电', [propertyDeveloperCo]: '税控电子' }
    const invoiceSource = sources[context.req.param('companyCode')]
    return context.json<InvoiceTypeConfiguration[]>(
      invoiceSource ? [{ invoiceSource, invoiceTypeLabels: ['普通发票', '专用发票'] }] : [],
    )
  })
  .get('/v1/tax/classify/forProperty', signedIn, (context) =>
    ok(
      context,
      (context.req.query('billCodes') ?? '').split(',').map((billCode) => ({ billCode })),
    ),
  )
  .get('/v1/velmora/invoice_infos/order_types/:orderType/salesbill_nos/:orderNo', signedIn, (context) => {
    const { orderType, orderNo } = context.req.param()
    const all = invoices.get(`${orderType}/${orderNo}`) ?? []
    const records = all.filter(({ userId }) => maySeeOrdersOf(userId, context.var.user.id))
    return context.json<InvoiceRecord[]>(records.map((record) => asOfNow(context, record)))
  })

  .get('/v1/c/users/invoices/issuance_templates', signedIn, (context) =>
    context.json<InvoiceTitle[]>(savedTitles.get(context.var.user) ?? []),
  )
  .post('/v1/c/users/invoices/issuance_templates', signedIn, async (context) => {
    const saved = await context.req.json<Omit<InvoiceTitle, 'id'>>()
    const others = (savedTitles.get(context.var.user) ?? []).filter(({ title }) => title !== saved.title)
    savedTitles.set(context.var.user, [{ ...saved, id: newId() }, ...others])
    return context.body(null, 204)
  })
  .delete('/v1/c/users/invoices/issuance_templates/:id', signedIn, (context) => {
    const titles = savedTitles.get(context.var.user) ?? []
    savedTitles.set(
      context.var.user,
      titles.filter(({ id }) => id !== context.req.param('id')),
    )
    return context.body(null, 204)
  })

  .get('/v1/files/:name', (context) => {
    const [number = '', form = ''] = context.req.param('name').split('.')
    const record = [...invoices.values()].flat().find(({ invoiceNo }) => invoiceNo === number)
    const write = FILES.get(form)
    if (!record || !write) return context.notFound()
    const file = { number, order: record.originalSalesbillNo, amount: record.amountWithTax.toFixed(2) }
    return context.body(write(file), 200, { 'content-type': `application/${form}` })
  })

const FILES = new Map<string, (invoice: InvoiceFile) => string | Uint8Array<ArrayBuffer>>([
  ['pdf', pdf],
  ['ofd', ofd],
  ['xml', xml],
])

/** The profile service has the invoice titles of companies. Households have none. */
export const tenantTitles = new Hono()
  .get('/v1/tenant/invoices/list', signedIn, (context) => {
    const key = context.req.query('tenantId') ?? ''
    return ok<InvoiceTitle[]>(
      context,
      titlesOf(({ tenant }) => tenant.id === key || tenant.roomIdSet.includes(key)),
    )
  })
  .get('/v1/tenant/invoices/byCurrentUser', signedIn, (context) => {
    const ids = identities
      .filter(({ userId, auditType }) => userId === context.var.user.id && auditType === 'OFFICE')
      .map(({ companyNumber }) => companyNumber)
    return ok<InvoiceTitle[]>(
      context,
      titlesOf(({ tenant }) => ids.includes(tenant.id)),
    )
  })

function titlesOf(isMeant: (entry: TenantDetail) => boolean): InvoiceTitle[] {
  const companies = tenants.filter(({ buildings }) => buildings.some(({ formats }) => formats === 'OFFICE'))
  return companies.filter(isMeant).map(({ tenant, project, rooms }) => ({
    id: `title-${tenant.id}`,
    title: `${tenant.brandName}有限公司`,
    titleType: '2',
    taxCode: `91310000MA1${tenant.id.slice(2)}88X`,
    address: `${project.name}${rooms[0]?.buildingName ?? ''}${rooms[0]?.roomNo ?? ''}`,
    tel: '021-60001234',
    bankName: '中国工商银行上海分行',
    bankAccount: '1001000000000000001',
    contactInfo: '',
    areaCode: '',
  }))
}
