import { indexForTracking } from '@/utils/ordinals'
import { get, lastList, put } from './config/request'
import type { Sent } from './config/sent'

const CONTENT = { requireLogin: false, skipCodeCheck: true }

export interface Picture {
  id: string
  url: string
  width: number
  height: number
}

/** The target of an element of a card. */
export interface LinkInfo {
  linkType: 'detailPage' | 'coupon' | 'activity' | 'custom' | 'wxMini' | 'wxChannelsVideo'
  /** The id of a detail page, a page of the app, a web address, or a path in a mini program. */
  link: string
  title?: string
  /** "inner" is a page with a registered name. */
  stationType?: string
  /** The id of a mini program. */
  appid?: string
  originalId?: string
  wxMiniIsExternal?: boolean
  /** The id of a WeChat video. */
  channelId?: string
  feedId?: string
}

interface Named {
  name: string
  nameEn: string
}

interface Titled {
  title: string
  titleEn: string
}

export interface CardEntry extends Named {
  icon: Picture
  linkInfo: LinkInfo
}

export interface Slide extends Partial<Titled> {
  image: Picture
  linkInfo?: LinkInfo
}

export interface Carousel extends Partial<Titled> {
  /** "auto" changes the slides automatically. */
  switchInfo?: { type?: string; delayTime?: number }
  images: Slide[]
}

export interface PopupAdvertisement {
  image: Picture
  title?: string
  linkInfo?: LinkInfo
  /** The start and the end. */
  activeShowTime?: [string, string]
}

/** An item of the waterfall has no separate link: its `type` says where it leads. */
export interface WaterfallItem extends Named, Partial<Omit<LinkInfo, 'linkType'>> {
  id: string
  type?: LinkInfo['linkType']
  subName?: string
  subNameEn?: string
  description?: string
  descriptionEn?: string
  image?: string
  tagsEnabled?: boolean
  timePeriodEnabled?: boolean
  detail?: {
    pagePath?: string
    tags?: string[]
    startDate?: string
    endDate?: string
    /** -1: the coupon is no longer available. */
    couponStatus?: number
    numberOfMembers?: number
    nextExchangeStartDate?: string
    activityStatus?: string
  }
}

export interface WaterfallTab extends Named {
  content: WaterfallItem[]
}

type Card<Type extends string, Data> = {
  type: Type
  data: Data
  /** The card's position in events: "01". */
  positionId: string
  updateTime?: string
}

export type CmsCard =
  | Card<'header', { mode: 'default' | 'dynamics' | 'sticky' | 'hidden' }>
  | Card<'balls', CardEntry[]>
  | Card<'carousel', Carousel>
  | Card<'banner', Partial<Titled> & { images: Slide[] }>
  | Card<'waterfall', WaterfallTab[]>
  | Card<'popup', PopupAdvertisement[]>
  | Card<'my', { balls: CardEntry[]; funcs: CardEntry[] }>

export interface CmsPageSetting {
  pageType: string
  cards?: CmsCard[]
}

export interface DetailPage extends Partial<Titled> {
  /** HTML */
  content?: string
  /** The page asks the reader for their phone number. */
  show_popup_cta?: boolean
  popup_cta_text?: string
  image_for_wechat_sharing?: {
    url: string
    formats?: { small?: { size: number; url: string }; thumbnail?: { url: string } }
  }
}

interface PageQuery {
  lbsId: string
  pageType: 'homepage' | 'my'
}

const pageCall = (query: PageQuery) =>
  [
    '/cms/v2/customized-page',
    { ...query, showDetail: 'true', isEnabled: 'true' },
    { ...CONTENT, isHandleError: false },
  ] as const

/** Loads the home page without cards that have nothing to show. */
export async function getHomePageSettingAPI(query: PageQuery) {
  return completePages(await get.list<SentPage>(...pageCall(query)))
}

/** Returns the cached page from the last visit to the site, if there was one. */
export function lastHomePageSetting(query: PageQuery) {
  const pages = lastList<SentPage>(...pageCall(query))
  return pages && completePages(pages)
}

/** Some cards are incomplete, and some have types that this version doesn't know. */
function completePages(pages: SentPage[]): CmsPageSetting[] {
  return pages.map(({ pageType, cards = [] }) => {
    const known = cards
      .filter(({ type }) => Object.hasOwn(COMPLETED, type))
      .map((card) => ({ ...card, data: (COMPLETED[card.type] as Complete)(card.data) }) as CmsCard)
    return { pageType, cards: pageType === 'homePage' ? known.filter(hasContent) : known }
  })
}

function hasContent({ type, data }: CmsCard): boolean {
  if (type === 'popup') return data.length > 0
  return (type !== 'carousel' && type !== 'banner') || data.images.length > 0
}

interface SentPage {
  pageType: string
  cards?: Sent<CmsCard, 'type'>[]
}

type Complete = (data: unknown) => CmsCard['data']
type DataOf<Type> = Extract<CmsCard, { type: Type }>['data']

const COMPLETED: { [Type in CmsCard['type']]: (data?: DataOf<Type>) => DataOf<Type> } = {
  header: (data) => ({ mode: 'default', ...data }),
  balls: completeEntries,
  my: (data) => ({ balls: completeEntries(data?.balls), funcs: completeEntries(data?.funcs) }),
  carousel: withPictures,
  banner: withPictures,
  popup: (data = []) => data.filter(hasPicture),
  waterfall: (data = []) =>
    data.map(({ name = '', nameEn = '', content = [] }) => ({
      name,
      nameEn,
      content: content.map((item) => ({ ...item, name: item.name ?? '' })),
    })),
}

function completeEntries(entries: Partial<CardEntry>[] = []): CardEntry[] {
  return entries.map(({ name = '', nameEn = '', icon, linkInfo }) => ({
    name,
    nameEn,
    icon: { id: '', url: '', width: 0, height: 0, ...icon },
    linkInfo: { linkType: 'custom', link: '', ...linkInfo },
  }))
}

function hasPicture({ image }: { image?: Partial<Picture> }): boolean {
  return Boolean(image?.url)
}

function withPictures({ images = [], ...card }: Partial<Carousel> = {}): Carousel {
  return { ...card, images: images.filter(hasPicture) }
}

/** Returns a carousel without its `type`, for pages without an advertisement. */
export async function getCarouselDefaultAPI(): Promise<Omit<Card<'carousel', Carousel>, 'type'>> {
  const url = '/cms/v2/customized-page/carouselDefault'
  const config = { ...CONTENT, isHandleError: false }
  const card = await get.record<{ data?: Carousel; updateTime?: string }>(url, {}, config)
  return { positionId: '', ...card, data: withPictures(card.data) }
}

export async function getAdvertisementDetailAPI({ id }: { id: string }) {
  return get.list<DetailPage>('/cms/v1/advertisement-detail-pages', { id }, CONTENT)
}

export async function getDetailPageAPI({ id }: { id: string }) {
  return get.list<DetailPage>('/cms/v2/internal-links/getDetailPage', { id }, CONTENT)
}

/** Each text has one id in Chinese and another in English. */
export async function getSpacePrivacyPolicies(id: string) {
  return get.list<{ content?: string }>('/cms/v1/privacy-policies', { _locale: 'all', id }, CONTENT)
}

/** Sends the reader's phone number to an advertiser. */
export async function collectInfo(body: {
  advertisementId: string
  positionId: string
  profileId: string
  city: string
  phoneNumber: string
  userName: string
}) {
  return put.done('/profile/v1/c/advertising', body, { requireLogin: false })
}

/** Numbers the cards of the first page, for events. */
export function updateCardPositionId(pages: CmsPageSetting[]): void {
  pages[0]?.cards?.forEach((card, index) => (card.positionId = indexForTracking(index)))
}

const TRACKED_LINKS = ['activity', 'coupon', 'detailPage']

/** Returns the name that events use for the target of a card's link. */
export function getResourceMaterialInfo(link?: { linkType?: string; link?: string | number }) {
  const { linkType = '', link: target = '' } = link ?? {}
  if (!TRACKED_LINKS.includes(linkType)) return { resource_material_type: '', resource_material_id: '' }
  const text = String(target)
  return {
    resource_material_type: linkType.toLowerCase(),
    resource_material_id: linkType === 'detailPage' ? text : (/id=([^&]{32})/.exec(text)?.[1] ?? ''),
  }
}
