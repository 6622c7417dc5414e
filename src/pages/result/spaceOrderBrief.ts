import type { SpaceOrderBrief } from '@/app/payment/paidOrders'
import { isText, recordOf } from '@/platform/shapes'

const isBrief = recordOf<SpaceOrderBrief>({
  orderNo: isText,
  reserveDate: isText,
  period: isText,
  name: isText,
  status: isText,
})

/** Reads the booked space that the paying page has passed on. Returns undefined if the link is incomplete or invalid. */
export function readSpaceOrderBrief(info = ''): SpaceOrderBrief | undefined {
  try {
    const brief: unknown = JSON.parse(info)
    return isBrief(brief) ? brief : undefined
  } catch {
    return undefined
  }
}
