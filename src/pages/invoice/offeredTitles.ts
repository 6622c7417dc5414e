import { getInvoiceTitleListAPI, type InvoiceOrderType, type InvoiceTitle } from '@/apis/invoice'
import { isText, listOf, recordOf } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { kindOf, type InvoicedOrder } from './invoicedOrder'

/** A title that the user can pick. */
export interface OfferedTitle extends InvoiceTitle {
  /** "user": from an earlier invoice of the user, who can delete it. */
  source: 'system' | 'user'
}

export const isSameTitle = (one: { id: string; source: string }) => (other: OfferedTitle) =>
  one.id === other.id && one.source === other.source

/** If a request fails, there are fewer titles to pick from. */
export async function loadTitles(type: InvoiceOrderType, order: InvoicedOrder): Promise<OfferedTitle[]> {
  const [company, saved] = await Promise.all([
    kindOf(type)
      .companyTitles(order)
      .catch(() => []),
    getInvoiceTitleListAPI().catch(() => []),
  ])
  return mergeTitles(company, saved)
}

/** Joins both lists. A company's title that the user has used before is offered once, with the last contact. */
export function mergeTitles(company: InvoiceTitle[], saved: InvoiceTitle[]): OfferedTitle[] {
  const others = [...saved]
  const own = company.map((title): OfferedTitle => {
    const position = others.findIndex((known) => known.title === title.title)
    const [used] = position < 0 ? [] : others.splice(position, 1)
    const { contactInfo, areaCode } = used ?? { contactInfo: '', areaCode: '' }
    return { ...title, titleType: '2', contactInfo, areaCode, source: 'system' }
  })
  const all = [...own, ...others.map((title): OfferedTitle => ({ ...title, source: 'user' }))]
  return all.filter(({ title }) => title)
}

/** Cuts a title to a hundred letters. Chinese characters count as two. */
export function cutTitle(title: string): string {
  let room = 100
  const fits = (character: string) => {
    room -= character.charCodeAt(0) > 0xff ? 2 * character.length : 1
    return room >= 0
  }
  return [...title].filter(fits).join('')
}

/** The storage key with which the form passes the titles to the page for picking one. */
const KEY = 'INVOICE_TITLES'
const areTitles = listOf(recordOf<OfferedTitle>({ id: isText, title: isText }))

export const handOverTitles = (titles: OfferedTitle[]) => storage.write(KEY, titles)
export const handedOverTitles = () => storage.read(KEY, areTitles) ?? []
