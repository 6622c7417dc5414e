import { getCurrentLang } from '@/lang'

const CHINESE = '一 二 三 四 五 六 七 八 九 十 十一 十二 十三 十四 十五'.split(' ')

/** The place of an element that stands at `index`, in Chinese with numerals as far as they go. */
export function getLocalizedIndex(index: number): string {
  return (getCurrentLang() === 'zh' && CHINESE[index]) || String(index + 1)
}

/** The place of an element that stands at `index`, as analytics events name it: "01". */
export function indexForTracking(index: number): string {
  return String(index + 1).padStart(2, '0')
}
