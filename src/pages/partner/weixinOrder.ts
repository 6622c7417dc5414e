import type { WeixinOrder } from '@/platform/payment'

type Query = Readonly<Partial<Record<string, string>>>

const NAMES = ['timeStamp', 'nonceStr', 'package', 'signType', 'paySign'] as const

/** The order that a partner's site made for WeChat Pay. Each site writes the values in a way of its own. */
export function weixinOrder(query: Query, read: (value: string) => string): WeixinOrder {
  return Object.fromEntries(NAMES.map((name) => [name, read(query[name] ?? '')])) as Record<
    (typeof NAMES)[number],
    string
  >
}

/** Some sites end every value with a character that doesn't belong to it. */
export const withoutLast = (value = '') => value.slice(0, -1)
