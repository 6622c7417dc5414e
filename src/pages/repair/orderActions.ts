import { delOrder, type RepairOrder } from '@/apis/repair'
import { navigationHere } from '@/app/routing/navigation'
import { whileLoading } from '@/app/whileLoading'
import { t } from '@/lang'

/* Actions that the list and the page of an order share. */

/** The service expects a reason, but the user isn't asked for one. */
export const cancelOrder = ({ orderNo }: RepairOrder): Promise<void> =>
  whileLoading(delOrder({ orderNo, cancelReason: '' }), t('pages.repair.detailRepair.deletingPlating'))

/** Opens the invoice, or the form that requests it. `source` is the page that the user came from, for events. */
export function openInvoice(order: RepairOrder, source: '物业报修详情页' | '物业报修列表页'): void {
  const { navigateTo } = navigationHere()
  const fields = {
    orderType: 'REPAIR',
    sourceData: JSON.stringify({ source_type: source, source_id: '', source_name: '功能球' }),
  }
  if (order.isAppliedInvoice) void navigateTo('invoice/invoice-detail', { orderNo: order.orderNo, ...fields })
  else void navigateTo('invoice/request-invoice', { orderDetail: JSON.stringify(order), ...fields })
}
