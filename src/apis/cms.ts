import { indexForTracking } from '@/utils/ordinals'
import { get, lastList, put } from './config/request'

const CONTENT = { requireLogin: false, skipCodeCheck: true }

export interface Picture {
  id: string
  url: string
  width: number
  height: number
}

/** Where an element of a card leads. */
export interface LinkInfo {
  linkType: 'detailPage' | 'coupon' | 'activity' | 'custom' | 'wxMini' | 'wxChannelsVideo'
  /** Id of a detail page, a page of the app, a web address or a path in a mini program. */
  link: string
  title?: string
  /** "inner": a page that has a name of its own. */
  stationType?: string
  /** A mini program. */
  appid?: string
  originalId?: string
  wxMiniIsExternal?: boolean
  /** A video of WeChat. */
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

export interface Slide extends Titled {
  image: Picture
  linkInfo: LinkInfo
}

export interface Carousel extends Titled {
  /** "auto": turns by itself. */
  switchInfo: { type: string; delayTime: number }
  images: Slide[]
}

export interface PopupAdvertisement {
  image: Picture
  title: string
  linkInfo: LinkInfo
  /** Start and end. */
  activeShowTime?: [string, string]
}

/** A waterfall item is its own link: `type` says where it leads. */
export interface WaterfallItem extends Named, Omit<LinkInfo, 'linkType'> {
  id: string
  type: LinkInfo['linkType']
  subName: string
  subNameEn: string
  description: string
  descriptionEn: string
  image: string
  tagsEnabled: boolean
  timePeriodEnabled: boolean
  detail?: {
    pagePath: string
    tags: string[]
    startDate: string
    endDate: string
    /** -1: it can no longer be had. */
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
  /** The card's place as events name it: "01". */
  positionId: string
  updateTime?: string
}

export type CmsCard =
  | Card<'header', { mode: 'default' | 'dynamics' | 'sticky' | 'hidden' }>
  | Card<'balls', CardEntry[]>
  | Card<'carousel', Carousel>
  | Card<'banner', Titled & { images: Slide[] }>
  | Card<'waterfall', WaterfallTab[]>
  | Card<'popup', PopupAdvertisement[]>
  | Card<'my', { balls: CardEntry[]; funcs: CardEntry[] }>

export interface CmsPageSetting {
  pageType: string
  cards?: CmsCard[]
}

export interface DetailPage extends Titled {
  /** HTML */
  content: string
  /** The page asks the reader to leave his number. */
  show_popup_cta: boolean
  popup_cta_text: string
  image_for_wechat_sharing?: {
    url: string
    formats: { small?: { size: number; url: string }; thumbnail?: { url: string } }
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

/** The home page comes without cards that have nothing to show. */
export async function getHomePageSettingAPI(query: PageQuery) {
  return withoutEmptyCards(await get.list<CmsPageSetting>(...pageCall(query)))
}

/** The page as it was at the last visit to the site, if there was one. */
export function lastHomePageSetting(query: PageQuery) {
  const pages = lastList<CmsPageSetting>(...pageCall(query))
  return pages && withoutEmptyCards(pages)
}

function withoutEmptyCards(pages: CmsPageSetting[]): CmsPageSetting[] {
  const page = pages[0]
  if (page?.pageType !== 'homePage') return pages
  return [{ ...page, cards: page.cards?.filter(hasContent) }, ...pages.slice(1)]
}

/** Not every card that the service sends was filled in. */
function hasContent({ type, data }: CmsCard): boolean {
  if (!data) return false
  if (type === 'popup') return data.length > 0
  if (type === 'carousel' || type === 'banner') return Boolean(data.images?.[0])
  return true
}

/** A carousel without its `type`, for pages that have no advertisement. */
export async function getCarouselDefaultAPI() {
  const url = '/cms/v2/customized-page/carouselDefault'
  return get.record<Omit<Card<'carousel', Carousel>, 'type'>>(url, {}, { ...CONTENT, isHandleError: false })
}

export async function getAdvertisementDetailAPI({ id }: { id: string }) {
  return get.list<DetailPage>('/cms/v1/advertisement-detail-pages', { id }, CONTENT)
}

export async function getDetailPageAPI({ id }: { id: string }) {
  return get.list<DetailPage>('/cms/v2/internal-links/getDetailPage', { id }, CONTENT)
}

/** Each text has one id in Chinese and another in English. */
export async function getSpacePrivacyPolicies(id: string) {
  return get.list<{ content: string }>('/cms/v1/privacy-policies', { _locale: 'all', id }, CONTENT)
}

/** Leaves the reader's number with an advertiser. */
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

/** How events name what a card's link leads to. */
export function getResourceMaterialInfo(link?: { linkType?: string; link?: string | number }) {
  const { linkType = '', link: target = '' } = link ?? {}
  if (!TRACKED_LINKS.includes(linkType)) return { resource_material_type: '', resource_material_id: '' }
  const text = String(target)
  return {
    resource_material_type: linkType.toLowerCase(),
    resource_material_id: linkType === 'detailPage' ? text : (/id=([^&]{32})/.exec(text)?.[1] ?? ''),
  }
}
