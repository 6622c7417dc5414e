/*
 * Checks which buildings can have an invoice and how a stored invoice is shown. The request module
 * and the building lookup are mocked, so the tests run on fixed answers and can also inspect the
 * requests. Those checks need mocks that start each test without earlier calls.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { get } from './config/request'
import { getBuildingDataByIdsAPI } from './hiveView'
import { getInvoiceFlag, mappingInvoiceInfoDto, type InvoiceFeeType, type InvoiceRecord } from './invoice'

// Vitest moves these calls above the imports, so the invoice module already receives the mocks.
vi.mock('./config/request')
vi.mock('./hiveView')

/** Two buildings of one company, one of another, and an unknown id. */
const entries = [
  { building: { id: 'a', propertyManagementCo: 'PM', propertyDeveloperCo: 'PD' } },
  { building: { id: 'b', propertyManagementCo: 'PM', propertyDeveloperCo: 'PD' } },
  { building: { id: 'c', propertyManagementCo: '', propertyDeveloperCo: 'XD' } },
  {},
]

// The lookup returns all four entries whatever ids it gets, so a call with just 'a' also yields
// flags for b and c.
beforeEach(() => {
  vi.mocked(getBuildingDataByIdsAPI).mockResolvedValue(
    entries as Awaited<ReturnType<typeof getBuildingDataByIdsAPI>>,
  )
})

// a and b share the developer PD and c has XD, hence two requests. The entry without a building
// adds no flag for d.
test('a company that several buildings share is requested once', async () => {
  vi.mocked(get.optional).mockResolvedValue({ feeType: 'MONTH_PARKING' })
  expect(await getInvoiceFlag('a,b,c,d', 'MONTH_PARKING')).toEqual({ a: true, b: true, c: true })
  expect(get.optional).toHaveBeenCalledTimes(2)
})

// A failure isn't remembered: a gets false, then b asks for PD again and gets true.
test('a failed request counts as "no", and the next one is still sent', async () => {
  vi.mocked(get.optional).mockRejectedValueOnce(new Error()).mockResolvedValue({ feeType: 'FLEXIBLE_SPACE' })
  expect(await getInvoiceFlag('a,b,c', 'FLEXIBLE_SPACE')).toEqual({ a: false, b: true, c: true })
})

// The repeated code counts once, and one classification matches it. With two different codes, one
// classification is too few. c has no management company, so its flag is false without a request.
test('each bill code is requested once, and a single unknown code means "no invoice"', async () => {
  vi.mocked(get.list).mockResolvedValue([{}])
  expect(await getInvoiceFlag('a', 'PROPERTY_MANAGEMENT', ['A003', 'A003'])).toMatchObject({
    a: true,
    c: false,
  })
  expect(vi.mocked(get.list).mock.calls[0]?.[1]).toEqual({ companyCode: 'PM', billCodes: 'A003' })
  expect(await getInvoiceFlag('a', 'PROPERTY_MANAGEMENT', ['A003', 'A004'])).toMatchObject({ a: false })
})

// 'BILLING' has no entry in `ISSUERS`, so no company is found.
test('nothing is requested for bills that never get an invoice', async () => {
  expect(await getInvoiceFlag('a', 'BILLING' as InvoiceFeeType)).toEqual({ a: false, b: false, c: false })
  expect(get.optional).not.toHaveBeenCalled()
})

test.each([
  [
    { invoiceStatus: 1, purchaserTaxNo: '' },
    { status: 'PROCESSING', customerType: 'INDIVIDUAL' },
  ],
  [
    { invoiceStatus: 2, purchaserTaxNo: '91' },
    { status: 'COMPLETED', customerType: 'COMPANY' },
  ],
  [
    { invoiceStatus: 3, invoiceType: 'gvatq' },
    { status: 'FAILED', invoiceType: '数电普通发票' },
  ],
])('an invoice with %j shows %j', (invoice, shown) => {
  // Only the fields listed in a row are compared; the cast allows rows without an id.
  expect(mappingInvoiceInfoDto([invoice as InvoiceRecord])).toMatchObject([shown])
})
