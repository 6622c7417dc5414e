import { amountOf } from '@/utils/money'
import { get, post, type ResponseEnvelope } from './config/request'
import { mapPage } from './config/resultPage'

const POINTS = '/points/v1'

const SILENT = { isHandleError: false, skipCodeCheck: true }

export interface PointsRecord {
  /** Negative when points were spent. */
  number: number
  /** The code for the kind of record. */
  remark?: string
  remarkName?: string
  createDate?: string
  shopName?: string
  useMoney?: string
  mallName?: string
}

export interface PointsMonth {
  /** "YYYY-MM" */
  month: string
  incomePoints?: number
  bonusPoints?: number
  details: PointsRecord[]
}

export interface PointsConfig {
  /** The available ways, out of qr, photo, wxpay and alipay, joined by ",". */
  codes: string
  wxAuth?: boolean
  aliAuth?: boolean
  /** The merchant id of the business district at WeChat Pay. */
  mchId?: string
}

export interface PointsGuide {
  id: string
  /** 4: scanning receipts, 8: photographing receipts. */
  type: number
  typeName?: string
  /** HTML */
  content?: string
}

export interface ReceiptPhoto {
  imgUrl: string
  title: string
  /** "1" in review, "2" approved, "3" rejected. */
  state?: string
  /** The reason for a rejection. */
  reason?: string
  integralNumber?: number
}

/** Returns how many points are about to expire. */
export async function tevGetCrmIntegralQuantity() {
  return get.value<number>(`${POINTS}/member/integral_clear/quantity`, {}, SILENT)
}

/** Type 0 is all records, 1 earned points, 2 spent points. */
export async function tevGetCrmIntegralRecord(query: { page: number; size: number; type: 0 | 1 | 2 }) {
  const months = await get.page<Partial<PointsMonth>>(`${POINTS}/member/integral/record`, query)
  return mapPage(months, ({ month = '', details = [], ...sums }): PointsMonth => ({
    ...sums,
    month,
    details: details.map((record) => ({ ...record, number: amountOf(record.number) ?? 0 })),
  }))
}

/** Returns whether a site offers automatic points. The service reads the site from the header only. */
export async function tevGetAutoPointsEntryVerify(lbsId: string) {
  const url = `${POINTS}/auto_points/entry/verify`
  return get.record<{ open: boolean }>(url, {}, { ...SILENT, requireLogin: false, header: { lbsId } })
}

export async function tevGetPointsConfig(): Promise<PointsConfig> {
  const config = await get.optional<Partial<PointsConfig>>(`${POINTS}/auto/points/config`)
  return { codes: '', ...config }
}

/** The reason why a receipt earns no points. */
export interface NoPoints {
  errorCode: string
  errorMessage?: string
}

/** Claims the points for a receipt. Returns their number, the reason why there are none, or nothing. */
export async function qrCodeAutoPoints(query: { billFileName: string }) {
  const url = `${POINTS}/qr-code/auto-points`
  const { data } = await get.reply<Partial<ResponseEnvelope<number | string | NoPoints | null>>>(url, query)
  return data ?? undefined
}

export async function memberEquities(query: { type: number | string }) {
  return get.list<PointsGuide>(`${POINTS}/member/equities`, query)
}

/**
 * Returns "PENDING" if points from WeChat Pay can be claimed. The service refuses the request for members who don't
 * collect points there.
 */
export async function wxEasyPointsCommitStatus() {
  return get.reply<{ pointsCommitStatus?: string }>(`${POINTS}/auto/points/commit-status`, {}, SILENT)
}

/** State 1 is photos in review, 2 all others. */
export async function bonusPhotoPage(query: { page: number; size: number; state: 1 | 2 }) {
  const photos = await get.page<Partial<ReceiptPhoto>>(`${POINTS}/bonus/photo/page`, query, SILENT)
  return mapPage(photos, (photo): ReceiptPhoto => ({ imgUrl: '', title: '', ...photo }))
}

export async function bonusPhotoUpload(photo: { imgUrl: string }) {
  return post.done(`${POINTS}/bonus/photo/upload`, photo, SILENT)
}
