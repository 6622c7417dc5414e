import { amountOf } from '@/utils/money'

/** The items that the building sells in this form, and their rules. */
export interface GoodsSettings {
  list: Good[]
  /** The code of the measure word. */
  unit: number
  /** If false, each line is for one piece. */
  isQuantityMatching: boolean
  isDiscount: boolean
  discountList: DiscountRule[]
}

interface Good {
  id: string
  name: string
  /** In yuan. */
  price: number
  desc?: string
}

interface DiscountRule {
  /** The part of the price that remains, in tenths: 8 means 20 % off. */
  discount: number
  /** In yuan: the subtotal is compared with it. */
  price: number
  /** 1: more than, 2: at least, 3: exactly. */
  discountRule: number
}

export interface GoodsLine {
  id?: string
  price: number
  amount: number
  desc: string
  priceMissError: true
  idMissError: false
}

export const newLine = (): GoodsLine => ({
  price: 0,
  amount: 1,
  desc: '',
  // Not used in the app, but other systems expect these fields.
  priceMissError: true,
  idMissError: false,
})

/** Reads the property's configuration and adds defaults. Items and discounts without a price are left out. */
export function goodsSettings(configured: unknown): GoodsSettings {
  const { list, unit, isQuantityMatching, isDiscount, discountList } = (configured ??
    {}) as Partial<GoodsSettings>
  return {
    list: (list ?? []).flatMap((good) => {
      const price = amountOf(good.price)
      return price === undefined ? [] : { ...good, price }
    }),
    unit: unit ?? 1,
    isQuantityMatching: isQuantityMatching ?? false,
    isDiscount: isDiscount ?? false,
    discountList: (discountList ?? []).flatMap((rule) => {
      const [discount, price] = [amountOf(rule.discount), amountOf(rule.price)]
      return discount === undefined || price === undefined ? [] : { ...rule, discount, price }
    }),
  }
}

export const nameOf = (line: GoodsLine, { list }: GoodsSettings) =>
  list.find(({ id }) => id === line.id)?.name ?? ''

export const measureWord = ({ unit }: GoodsSettings) => ['张', '把', '个', '包', '条', '支'][unit - 1] ?? '张'

export interface Cost {
  /** In yuan with two decimals, like all amounts. */
  subTotal: string
  payableTotal: string
  /** The part that remains, in tenths; 10 without a discount. */
  discount: number
}

export function costOf(lines: readonly GoodsLine[], { isDiscount, discountList }: GoodsSettings): Cost {
  const chosen = lines.filter(({ id }) => id)
  const sum = chosen.reduce((total, { price, amount }) => total + exact(price) * BigInt(amount), 0n)
  const subTotal = divide(sum, exact(0.01))
  // The last matching rule counts, even if an earlier one gives a higher discount.
  const rule = isDiscount
    ? discountList.findLast(({ price, discountRule }) => {
        const difference = subTotal * exact(0.01) - exact(price)
        return { 1: difference > 0n, 2: difference >= 0n, 3: difference === 0n }[discountRule]
      })
    : undefined
  const discount = rule?.discount ?? 10
  const payableTotal = divide(subTotal * exact(discount), exact(10))
  return { subTotal: yuan(subTotal), payableTotal: yuan(payableTotal), discount }
}

/** Calculates in whole millionths, because binary fractions can't represent decimal ones exactly. */
const exact = (amount: number) => BigInt(Math.round(amount * 1_000_000))

/** Rounds to whole cents, half a cent up. */
const divide = (amount: bigint, by: bigint) => (2n * amount + by) / (2n * by)

const yuan = (cents: bigint) => (Number(cents) / 100).toFixed(2)
