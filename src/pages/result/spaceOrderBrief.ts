import type { SpaceOrderBrief } from '@/app/paidOrders'
import { isText, recordOf } from '@/platform/shapes'

const isBrief = recordOf<SpaceOrderBrief>({
  orderNo: isText,
  reserveDate: isText,
  period: isText,
  name: isText,
  status: isText,
})

/** The booked space, as the paying page told of it. Nothing when the link was cut or made by hand. */
export function readSpaceOrderBrief(info = ''): SpaceOrderBrief | undefined {
  try {
    const brief: unknown = JSON.parse(info)
    return isBrief(brief) ? brief : undefined
  } catch {
    return undefined
  }
}
