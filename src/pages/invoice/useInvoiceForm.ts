import { computed } from 'vue'
import { getAreaNameByCodeAPI } from '@/apis/countryCode'
import type { InvoiceApplication, InvoiceOrderType, InvoiceTitle } from '@/apis/invoice'
import { useForm } from '@/app/page/useForm'
import { isWrongNumber, plainNumber, zoneCode, zoneCodeOf } from '@/app/user/phoneNumbers'
import { INVOICE_TYPE, type InvoiceTypeCode } from '@/constants/invoice'
import { t } from '@/lang'
import { EMAIL_REG } from '@/utils/patterns'
import type { InvoicedOrder } from './invoicedOrder'
import { cutTitle, type OfferedTitle } from './offeredTitles'

export const PERSON = '1' as const
export const COMPANY = '2' as const

const NO_COMPANY = { bankName: '', bankAccount: '', address: '', tel: '' }
/** `title` and `taxCode` belong to the title that was picked. The user can change the other fields. */
const NO_TITLE = { invoiceTitle: '', title: '', taxNo: '', taxCode: '', ...NO_COMPANY }

/** Only companies can get these types. */
const SPECIAL: (InvoiceTypeCode | undefined)[] = ['svate', 'svatq']

/** The fields of an invoice request, and the rules that connect them. */
export function useInvoiceForm(type: InvoiceOrderType, order: InvoicedOrder) {
  const form = useForm(
    {
      typeName: '',
      titleType: PERSON as InvoiceTitle['titleType'],
      ...NO_TITLE,
      channel: 'EMAIL' as 'EMAIL' | 'PHONE',
      /** An e-mail address or a phone number. */
      contact: '',
      zone: zoneCode(),
      remark: '',
    },
    [
      ['typeName', ({ typeName }) => INVOICE_TYPE[typeName], () => t('pages.invoicing.invoiceTypeEmpty')],
      ['invoiceTitle', ({ invoiceTitle }) => invoiceTitle.trim(), () => t('pages.invoicing.titleNameEmpty')],
      [
        'contact',
        ({ contact }) => contact,
        () => t(isByPhone() ? 'pages.invoicing.phoneEmpty' : 'pages.invoicing.emailPhoneEmpty'),
      ],
      [
        'contact',
        ({ contact, zone }) => (isByPhone() ? !isWrongNumber(contact, zone) : EMAIL_REG.test(contact)),
        () => t(isByPhone() ? 'pages.invoicing.phoneErr' : 'pages.invoicing.emailPhoneErr'),
      ],
      [
        'taxNo',
        ({ titleType, taxNo }) => titleType === PERSON || taxNo.trim(),
        () => t('pages.invoicing.taxNoEmpty'),
      ],
    ],
  )
  const { fields } = form
  const isByPhone = (): boolean => fields.channel === 'PHONE'

  const isSpecial = computed(() => SPECIAL.includes(INVOICE_TYPE[fields.typeName]))

  function chooseType(name = ''): void {
    fields.typeName = name
    if (isSpecial.value) chooseTitleType(COMPANY)
  }

  function chooseTitleType(titleType: InvoiceTitle['titleType']): void {
    if (titleType !== fields.titleType) Object.assign(fields, NO_TITLE, { titleType })
  }

  function chooseChannel(channel: 'EMAIL' | 'PHONE'): void {
    if (channel !== fields.channel) Object.assign(fields, { channel, contact: '' })
  }

  /** What the last title has filled in, including its contact. */
  let filledIn: Partial<typeof NO_TITLE> = {}
  let itsContact = ''

  /** The user has picked a title: it replaces all fields. */
  function pickTitle(title: OfferedTitle): void {
    Object.assign(fields, NO_TITLE, { invoiceTitle: title.title })
    if (title.contactInfo) fields.contact = ''
    fillIn(title)
  }

  /** Keeps what the user has written. */
  function fillIn({ title, taxCode, contactInfo, areaCode, ...company }: OfferedTitle): void {
    const { bankName, bankAccount, address, tel } = company
    const details = fields.titleType === COMPANY ? { bankName, bankAccount, address, tel } : {}
    const known = Object.entries({ title, taxNo: taxCode, taxCode, ...details })
    filledIn = Object.fromEntries(known.filter(([name]) => !fields[name as keyof typeof NO_TITLE]))
    Object.assign(fields, filledIn)
    if (!contactInfo || (fields.contact && fields.contact !== itsContact)) return
    chooseChannel(contactInfo.includes('@') ? 'EMAIL' : 'PHONE')
    fields.contact = itsContact = contactInfo
    if (isByPhone() && areaCode) void chooseZone(areaCode)
  }

  /** Sets the code immediately. The name of the country follows when it is loaded. */
  async function chooseZone(areaCode: string): Promise<void> {
    const zone = { zh: areaCode, en: areaCode, areaCode }
    fields.zone = zone
    const named = await getAreaNameByCodeAPI({ areaCode }).catch(() => undefined)
    if (named && fields.zone.zh === areaCode) fields.zone = zoneCodeOf(named)
  }

  /**
   * The user has typed a title. Removes what the last title has filled in, and fills in missing fields if the new one is
   * known. What the user has written stays.
   */
  function leaveTitle(titles: readonly OfferedTitle[]): void {
    if (fields.titleType === PERSON) fields.invoiceTitle = cutTitle(fields.invoiceTitle)
    const { invoiceTitle, titleType } = fields
    const known = titles.find((title) => title.title === invoiceTitle && title.titleType === titleType)
    for (const name of Object.keys(filledIn) as (keyof typeof NO_TITLE)[]) {
      if (fields[name] === filledIn[name]) fields[name] = ''
    }
    filledIn = {}
    if (known) fillIn(known)
  }

  function application(): InvoiceApplication {
    const { typeName, channel, contact, zone, ...rest } = fields
    return {
      ...rest,
      invoiceTitle: rest.invoiceTitle.trim(),
      // Tax numbers have only digits and capitals. People copy them in groups, or write small letters.
      taxNo: rest.taxNo.normalize('NFKC').replace(/\s/g, '').toUpperCase(),
      orderNo: order.orderNo,
      orderType: type,
      invoiceType: INVOICE_TYPE[typeName] ?? '',
      email: channel === 'PHONE' ? plainNumber(contact, zone) : contact,
      areaCode: channel === 'PHONE' ? zone.areaCode : '',
    }
  }

  /** Returns the title, so that it can be offered next time. */
  function usedTitle() {
    const { titleType, invoiceTitle, taxNo, email, areaCode, ...rest } = application()
    const { address, bankAccount, bankName, tel } = rest
    const contact = { contactInfo: email, areaCode }
    return { titleType, title: invoiceTitle, taxCode: taxNo, ...contact, address, bankAccount, bankName, tel }
  }

  return {
    form,
    isSpecial,
    chooseType,
    chooseTitleType,
    chooseChannel,
    pickTitle,
    leaveTitle,
    application,
    usedTitle,
  }
}
