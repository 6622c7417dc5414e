import type { CmsCard, CmsPageSetting } from '@/apis/cms'

export type CardOf<Type extends CmsCard['type']> = Extract<CmsCard, { type: Type }>

/**
 * - default: a picture; a bar fades in when the page is scrolled
 * - dynamics: when the page is scrolled, the bar replaces the picture
 * - sticky: the bar, with a button that opens the picture
 * - hidden: only the bar
 */
export type HeaderMode = CardOf<'header'>['data']['mode']

/** A site's home page as the content service defines it. */
export interface HomePage {
  mode: HeaderMode
  balls?: CardOf<'balls'>
  /** All cards except the header, in their order. The balls' card only marks their position. */
  cards: readonly CmsCard[]
}

const isOf =
  <Type extends CmsCard['type']>(type: Type) =>
  (card: CmsCard): card is CardOf<Type> =>
    card.type === type

export function homePageOf(pages: readonly CmsPageSetting[]): HomePage {
  const cards = pages[0]?.cards ?? []
  return {
    mode: cards.find(isOf('header'))?.data.mode ?? 'default',
    balls: cards.find(isOf('balls')),
    cards: cards.filter(({ type }) => type !== 'header'),
  }
}

/** Returns true if there is another card besides the balls. */
export const hasAdvertisement = ({ cards }: HomePage) => cards.some(({ type }) => type !== 'balls')

export const firstOf = <Type extends CmsCard['type']>(page: HomePage | undefined, type: Type) =>
  page?.cards.find(isOf(type))

/** Returns true for a picture with only one carousel below it. Such a page doesn't scroll. */
export function isSingleCarousel({ cards }: HomePage): boolean {
  const others = cards.filter(({ type }) => type !== 'balls')
  return others.length === 1 && others[0]!.type === 'carousel'
}
