import { path } from './config/path'
import { get, post, type RequestConfig } from './config/request'

const PAY = '/velmora-pay/v1/c'

/** The content of the QR code at a shop's till. */
export interface SpecialOfferScene {
  tenantConfigId: string
  tenantId: string
  lbsId: string
  brandId: string
  fromPage: string
}

export interface SpecialOfferOrder {
  id: string
  /** "PAID" or "UNPAID"; all other values mean that the payment has failed. */
  paymentStatus: string
}

export async function getSpecialOfferMiniCodeParamByScene(scene: string) {
  return get.optional<SpecialOfferScene>(
    PAY + path`/tenant/config/qr_code/params?scene=${scene}`,
    undefined,
    {
      requireLogin: false,
      skipCodeCheck: true,
    },
  )
}

export async function getOrderByIdAPI(orderId: string, correlationId?: string) {
  return get.record<SpecialOfferOrder>(PAY + path`/orders/${orderId}`, undefined, correlatedBy(correlationId))
}

export async function postCancelOrderByIdAPI(orderId: string, correlationId?: string) {
  return post.done(PAY + path`/orders/cancel?orderId=${orderId}`, undefined, correlatedBy(correlationId))
}

function correlatedBy(correlationId?: string): RequestConfig {
  return correlationId ? { header: { 'X-Correlation-ID': correlationId } } : {}
}
