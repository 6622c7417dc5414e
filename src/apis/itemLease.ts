import { path } from './config/path'
import { get } from './config/request'
import type { Sent } from './config/sent'

const ORDER = '/item-lease/v1/order'

/** Something that members can reserve. */
export interface MemberBenefit {
  id: string
  name: string
  icon?: string
  selectedIcon?: string
}

export type LeaseOrderStatus =
  'PAYING' | 'CANCEL_PAY' | 'WAITING' | 'UNDERWAY' | 'OVERDUE' | 'CANCEL' | 'FINISH' | 'TIMEOUT' | 'BUYOUT'

export interface BenefitDetail {
  id: string
  name: string
  images: { url: string }[]
  /** HTML */
  description: string
  /** Without a process, it can't be reserved. */
  process?: string
  /** The member is allowed to have it. */
  matched?: boolean
  /** The member can order another one. */
  enableOrder?: boolean
  /** The member's own order, if there is one. */
  orderId?: string
  orderStatus?: LeaseOrderStatus | ''
  /** The time until which a deposit has to be paid. */
  payExpiredTime?: string
  paymentSessionId?: string
  /** The company that receives the money. */
  co?: string
}

export interface LeaseOrder {
  id: string
  status: LeaseOrderStatus
}

export async function getMemberBenefitsListAPI(lbsId: string) {
  const items = await get.list<Sent<MemberBenefit, 'id'>>(path`/reservation-view/v1/rs/items/${lbsId}`)
  return items.map((item): MemberBenefit => ({ name: '', ...item }))
}

export async function getBenefitDetailAPI(id: string) {
  const item = await get.record<Sent<BenefitDetail, 'id'>>(ORDER + path`/item/${id}`)
  return { name: '', description: '', ...item, images: item.images?.filter(({ url }) => url) ?? [] }
}

export async function getOrderDetailAPI(id: string) {
  return get.record<LeaseOrder>(ORDER + path`/${id}`)
}
