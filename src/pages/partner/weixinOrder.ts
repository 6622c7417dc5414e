import type { WeixinOrder } from '@/platform/payment'

type Query = Readonly<Partial<Record<string, string>>>

const NAMES = ['timeStamp', 'nonceStr', 'package', 'signType', 'paySign'] as const

/** Reads the WeChat Pay order that a partner's site has made. Each site encodes the values in its own way. */
export function weixinOrder(query: Query, read: (value: string) => string): WeixinOrder {
  return Object.fromEntries(NAMES.map((name) => [name, read(query[name] ?? '')])) as Record<
    (typeof NAMES)[number],
    string
  >
}

/** Some sites add an extra character to each value. */
export const withoutLast = (value = '') => value.slice(0, -1)
