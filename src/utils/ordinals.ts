import { getCurrentLang } from '@/lang'

const CHINESE = '一 二 三 四 五 六 七 八 九 十 十一 十二 十三 十四 十五'.split(' ')

/** The number of an element, starting at 1. In Chinese up to 15 as a numeral: "一". */
export function getLocalizedIndex(index: number): string {
  return (getCurrentLang() === 'zh' && CHINESE[index]) || String(index + 1)
}

/** The number of an element in analytics events: "01" for the first. */
export function indexForTracking(index: number): string {
  return String(index + 1).padStart(2, '0')
}
