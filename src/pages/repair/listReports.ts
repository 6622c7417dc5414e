import type { ResultPage } from '@/apis/config/resultPage'
import type { RepairOrder } from '@/apis/repair'
import { listFields, noListFields, report, tappedFields } from './reports'

const EVENT = 'maintenance_item_list'
const TABS = ['全部', '待处理', '处理中', '待支付', '已完成']

/** Events of the list of all orders: its content, and the orders that the user taps. */
export function listReports(loaded: () => readonly RepairOrder[], tab: () => number) {
  let latest = { totalPages: 0, totalElements: 0, page: 0 }

  const fields = (orders: readonly RepairOrder[]) => ({
    ...listFields({ tab: '全部报修订单', orders, ...latest }),
    filter_detail: TABS[tab()],
  })

  return {
    shown: () => report(EVENT, 'show', noListFields),
    asking: () => report(EVENT, 'ask', noListFields),
    answered(
      { totalPages, totalElements }: ResultPage<RepairOrder>,
      page: number,
      orders: readonly RepairOrder[],
    ) {
      latest = { totalPages, totalElements, page: page + 1 }
      report(EVENT, 'answer', () => fields(orders))
    },
    tapped(step: 'open' | 'pay' | 'review' | 'invoice', order: RepairOrder) {
      report(EVENT, step, () => ({ ...fields(loaded()), page: latest.page, ...tappedFields(order) }))
    },
  }
}
