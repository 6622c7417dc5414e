import { amountOf } from '@/utils/money'

/** What the building sells through the form, and how. */
export interface GoodsSettings {
  list: Good[]
  /** Code of the measure word. */
  unit: number
  /** Otherwise each line is for one piece. */
  isQuantityMatching: boolean
  isDiscount: boolean
  discountList: DiscountRule[]
}

interface Good {
  id: string
  name: string
  /** Yuan */
  price: number
  desc?: string
}

interface DiscountRule {
  /** In tenths of the price that remain to be paid: 8 takes off a fifth. */
  discount: number
  /** Yuan that the subtotal is compared with. */
  price: number
  /** 1: above, 2: at least, 3: exactly. */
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
  // Nobody reads these here, but they belong to what is sent.
  priceMissError: true,
  idMissError: false,
})

/** Whatever the property left out has its default. What has no price can't be bought, nor is it a discount. */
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
  /** Yuan with two decimals, as all amounts are sent. */
  subTotal: string
  payableTotal: string
  /** In tenths that remain to be paid; 10 when nothing is taken off. */
  discount: number
}

export function costOf(lines: readonly GoodsLine[], { isDiscount, discountList }: GoodsSettings): Cost {
  const chosen = lines.filter(({ id }) => id)
  const sum = chosen.reduce((total, { price, amount }) => total + exact(price) * BigInt(amount), 0n)
  const subTotal = divide(sum, exact(0.01))
  // The last rule that matches decides, even if an earlier one takes off more.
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

/** Amounts are reckoned in whole millionths, since fractions of two lose what fractions of ten hold. */
const exact = (amount: number) => BigInt(Math.round(amount * 1_000_000))

/** Rounded to whole cents; half a cent goes up. */
const divide = (amount: bigint, by: bigint) => (2n * amount + by) / (2n * by)

const yuan = (cents: bigint) => (Number(cents) / 100).toFixed(2)
