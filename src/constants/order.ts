export const OrderType = {
  FLEXIBLE_SPACE_ORDER: 'FLEXIBLE_SPACE_ORDER',
  MONTH_PARKING_ORDER: 'MONTH_PARKING_ORDER',
  REPAIR_ORDER: 'REPAIR_ORDER',
} as const
export type OrderType = keyof typeof OrderType

export const ORDER_TYPE_TAG_COLORS: Record<OrderType, string> = {
  FLEXIBLE_SPACE_ORDER: '#3DC15C',
  REPAIR_ORDER: '#456DDF',
  MONTH_PARKING_ORDER: '#38BFE4',
}

export const OrderStatus = {
  PENDING: 'PENDING',
  TO_BE_CONFIRMED: 'TO_BE_CONFIRMED',
  ACCEPTING: 'ACCEPTING',
  DISPATCHED: 'DISPATCHED',
  TO_BE_PAID: 'TO_BE_PAID',
  CANCELLED: 'CANCELLED',
  COMPLETED: 'COMPLETED',
  CHANGED: 'CHANGED',
  CHANGING: 'CHANGING',
  PAID: 'PAID',
  IN_USE: 'IN_USE',
  CLOSED: 'CLOSED',
  REFUND_FAIL: 'REFUND_FAIL',
} as const
export type OrderStatus = keyof typeof OrderStatus

const settled = 'rgba(0, 0, 0, 0.7)'
const underWay = '#565FF3'
const outdated = 'rgba(0, 0, 0, 0.5)'
const failed = '#EA4235'

export const ORDER_STATUS_COLORS: Record<OrderStatus, string> = {
  PENDING: settled,
  TO_BE_CONFIRMED: settled,
  ACCEPTING: settled,
  PAID: settled,
  COMPLETED: settled,
  DISPATCHED: underWay,
  IN_USE: underWay,
  TO_BE_PAID: '#FCA725',
  CANCELLED: outdated,
  CHANGED: outdated,
  CHANGING: outdated,
  CLOSED: failed,
  REFUND_FAIL: failed,
}

/** Values for the status filter of an order list. */
export const QueryOrderStatus = {
  PENDING: 'PENDING',
  COMPLETED: 'COMPLETED',
  CANCELLED: 'CANCELLED',
  CHANGED: 'CHANGED',
  CHANGING: 'CHANGING',
} as const
export type QueryOrderStatus = keyof typeof QueryOrderStatus

/** How an order was cancelled. */
export const CancelledType = {
  USER_CANCELLED: 'USER_CANCELLED',
  ADMIN_CANCELLED: 'ADMIN_CANCELLED',
  TIMEOUT_CANCELLED: 'TIMEOUT_CANCELLED',
  OA_CANCELLED: 'OA_CANCELLED',
  AUTHORIZER_CANCELLED: 'AUTHORIZER_CANCELLED',
} as const
export type CancelledType = keyof typeof CancelledType

/** What happens in a booked space right now. */
export const SpaceOrderRealtimeStatus = { IN_USE: 'IN_USE', IN_PREPARATION: 'IN_PREPARATION' } as const
export type SpaceOrderRealtimeStatus = keyof typeof SpaceOrderRealtimeStatus

/** What the line below a list shows while the user scrolls to further pages. */
export const OrderLoadStatus = {
  EMPTY: 'EMPTY',
  LOADING: 'LOADING',
  CAN_PULL_UP: 'CAN_PULL_UP',
  HAS_NO_MORE: 'HAS_NO_MORE',
} as const
export type OrderLoadStatus = keyof typeof OrderLoadStatus
