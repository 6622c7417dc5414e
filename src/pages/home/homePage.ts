import type { CmsCard, CmsPageSetting } from '@/apis/cms'

export type CardOf<Type extends CmsCard['type']> = Extract<CmsCard, { type: Type }>

/**
 * - default: a picture, above which a bar fades in as the page moves up
 * - dynamics: the picture makes room for the bar when the page moves up
 * - sticky: the bar, and the way back to the picture
 * - hidden: the bar alone
 */
export type HeaderMode = CardOf<'header'>['data']['mode']

/** What the content service makes of a site's home. */
export interface HomePage {
  mode: HeaderMode
  balls?: CardOf<'balls'>
  /** All but the header, in their order. That of the balls only says where they stand. */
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

/** Whether there is anything beside the balls. */
export const hasAdvertisement = ({ cards }: HomePage) => cards.some(({ type }) => type !== 'balls')

export const firstOf = <Type extends CmsCard['type']>(page: HomePage | undefined, type: Type) =>
  page?.cards.find(isOf(type))

/** A picture that is followed by nothing but one carousel leaves nothing to scroll to. */
export function isSingleCarousel({ cards }: HomePage): boolean {
  const others = cards.filter(({ type }) => type !== 'balls')
  return others.length === 1 && others[0]!.type === 'carousel'
}
