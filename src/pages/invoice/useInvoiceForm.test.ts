import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { INVOICE_TYPE } from '@/constants/invoice'
import type { OfferedTitle } from './offeredTitles'
import { COMPANY, useInvoiceForm } from './useInvoiceForm'

const TITLE: OfferedTitle = {
  id: '1',
  source: 'system',
  title: '云桥咨询有限公司',
  titleType: '2',
  taxCode: '91310000MA1K35XX7Q',
  bankName: '招商银行',
  bankAccount: '6225 0000',
  address: '南京西路 1 号',
  tel: '021-5000 0000',
  contactInfo: '',
  areaCode: '',
}

test('after a picked title, typing another one keeps only what the user has written', () => {
  setActivePinia(createPinia())
  const { form, ...invoice } = useInvoiceForm('MONTH_PARKING_ORDER', { orderNo: 'order-1' })
  invoice.chooseTitleType(COMPANY)
  invoice.pickTitle(TITLE)
  Object.assign(form.fields, { invoiceTitle: '帆远科技', tel: '138 0000 0001' })
  invoice.leaveTitle([TITLE])
  const { title, taxNo, taxCode, bankName, bankAccount, address, tel } = invoice.application()
  expect({ title, taxNo, taxCode, bankName, bankAccount, address }).toEqual({
    title: '',
    taxNo: '',
    taxCode: '',
    bankName: '',
    bankAccount: '',
    address: '',
  })
  expect(tel).toBe('138 0000 0001')

  // A known title fills in what is missing.
  const known = { ...TITLE, contactInfo: 'old@sailfar.example' }
  const next = { ...TITLE, title: '远山设计', taxCode: '9144', contactInfo: '138 0000 0002', areaCode: '+86' }
  Object.assign(form.fields, { invoiceTitle: TITLE.title })
  invoice.leaveTitle([known, next])
  const own = { tel: '138 0000 0001' }
  const filledIn = { title: TITLE.title, taxNo: TITLE.taxCode, email: known.contactInfo }
  expect(invoice.application()).toMatchObject({ ...own, ...filledIn })

  Object.assign(form.fields, { invoiceTitle: next.title, bankName: '工商银行' })
  invoice.leaveTitle([known, next])
  expect(invoice.application()).toMatchObject({
    ...own,
    bankName: '工商银行',
    taxNo: '9144',
    email: '13800000002',
    areaCode: '+86',
  })

  Object.assign(form.fields, { invoiceTitle: known.title, taxNo: '9155', contact: '138 0000 0003' })
  invoice.leaveTitle([known, next])
  expect(invoice.application()).toMatchObject({ taxNo: '9155', email: '13800000003' })
})

test('a tax number of spaces alone is refused, and others are sent without spaces, in capitals', () => {
  setActivePinia(createPinia())
  const { form, ...invoice } = useInvoiceForm('BILLING', { orderNo: 'order-1' })
  invoice.chooseTitleType(COMPANY)
  const [typeName] = Object.keys(INVOICE_TYPE)
  Object.assign(form.fields, {
    typeName,
    invoiceTitle: '帆远科技',
    taxNo: '   ',
    contact: 'a@sailfar.example',
  })
  expect(form.check()).toBe(false)
  expect(Object.keys(form.complaints)).toEqual(['taxNo'])
  Object.assign(form.fields, { invoiceTitle: ' 帆远科技 ', taxNo: ' 9131 0000 ma1k ' })
  const written = { invoiceTitle: '帆远科技', taxNo: '91310000MA1K' }
  expect(invoice.application()).toMatchObject(written)
  expect(invoice.usedTitle()).toMatchObject({ title: written.invoiceTitle, taxCode: written.taxNo })
})
