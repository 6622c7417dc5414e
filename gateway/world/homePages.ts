import type {
  CardEntry,
  CmsCard,
  CmsPageSetting,
  LinkInfo,
  PopupAdvertisement,
  Slide,
  WaterfallItem,
  WaterfallTab,
} from '../../src/apis/cms'
import { FLAGSHIP_SITES, RUVO_SITES, ZEO_SITES } from '../../src/environment/settings'
import type { Lbs } from '../../src/store/records'
import { articles } from './articles'
import { contentPicture } from './contentPictures'
import { daysAgo } from './stamps'

/*
 * The home pages of the sample world, one for each kind of site.
 */

function card<Type extends CmsCard['type']>(
  type: Type,
  data: Extract<CmsCard, { type: Type }>['data'],
  updateTime?: string,
) {
  return { type, data, positionId: '', updateTime } as CmsCard
}

type Names = [name: string, nameEn: string]

/** The gateway also serves the partner sites. The port is added for each request. */
const PARTNERS = 'http://partners.localhost'

// --- Links ------------------------------------------------------------------------------------------------------

const custom = (link: string, title?: string): LinkInfo => ({ linkType: 'custom', link, title })
const article = (id: string): LinkInfo => ({
  linkType: 'detailPage',
  link: id,
  title: articles.find((known) => known.id === id)?.title,
})
const event = (id: string): LinkInfo => ({ linkType: 'activity', link: eventPage(id) })
const coupon = (id: string): LinkInfo => ({ linkType: 'coupon', link: couponPage(id) })

const eventPage = (id: string) => `/pages/webView/eventH5?url=/pages/activity-detail/index&id=${longId(id)}`
const couponPage = (id: string) => `/pages/webView/couponH5?url=/pages/coupon/detail&id=${longId(id)}`
const longId = (id: string) => id.padStart(32, '0')

const shop: LinkInfo = {
  linkType: 'wxMini',
  link: '/pages/index/index?openid={openid}&mobile={mobile}&vip={vipcode}',
  title: '山茶咖啡',
  appid: 'wx_camellia',
  originalId: 'gh_camellia',
  wxMiniIsExternal: true,
}
const film: LinkInfo = {
  linkType: 'wxChannelsVideo',
  link: '',
  title: '澜湾的一天',
  channelId: 'sphLanwan',
  feedId: 'export/lanwan-day',
}
const findCar = custom(`${PARTNERS}/partners/find-car/map`, '反向寻车')

// --- Balls: the round icons ----------------------------------------------------------------------------------------

function ball(icon: string, [name, nameEn]: Names, link: string | LinkInfo): CardEntry {
  const linkInfo: LinkInfo =
    typeof link === 'string' ? { ...custom(link, name), stationType: 'inner' } : { title: name, ...link }
  return { icon: contentPicture(icon, 144, 144), name, nameEn, linkInfo }
}

const VISITORS: Names = ['访客邀请', 'Visitors']
const REPAIRS: Names = ['物业报修', 'Repairs']
const SPACES: Names = ['灵活空间', 'Spaces']
const PARKING: Names = ['泊车缴费', 'Parking']

const balls = {
  visitors: ball('ball-visitor', VISITORS, '/pages/access/my-access-list/my-access-list'),
  repairs: ball('ball-repair', REPAIRS, '/pages/package-repair/index/index'),
  bills: ball('ball-bills', ['物业缴费', 'Bills'], '/pages/package-profile/property-payment/bill-list'),
  spaces: ball('ball-space', SPACES, '/pages/package-profile/space/space'),
  parking: ball('ball-parking', PARKING, '/pages/package-parking/service'),
  parkingReview: ball('ball-parking', ['月泊管理', 'Parking cards'], '/pages/package-parking/management'),
  air: ball('ball-air', ['环境质量', 'Air quality'], '/pages/package-profile/env-info/index'),
  applications: ball('ball-application', ['服务申请', 'Requests'], '/pages/package-apply/apply-list'),
  household: ball('ball-household', ['住户管理', 'Residents'], '/pages/residence/list'),
  points: ball('ball-points', ['自助积分', 'Earn points'], '/pages/points/self-service-points'),
  lockers: ball('ball-locker', ['储物柜', 'Lockers'], '/pages/package-profile/locker/locker'),
  waste: ball('ball-garbage', ['垃圾分类', 'Waste'], '/pages/package-profile/garbage-classify/index'),
  robots: ball('ball-robot', ['机器人送餐', 'Robots'], '/pages/robot/index?type=foodDelivery'),
  recycling: ball('ball-garbage', ['机器人回收', 'Recycling'], '/pages/robot/index?type=recovery'),
  nursing: ball(
    'ball-nursing',
    ['母婴室', 'Nursing room'],
    `/pages/webView/zephraSpaceH5?url=${PARTNERS}/partners/spaces/pages/maternal/index`,
  ),
  coupons: ball('ball-coupon', ['领券中心', 'Coupons'], '/pages/webView/couponH5?url=/pages/coupon/index'),
  events: ball('ball-event', ['热门活动', 'Events'], custom('/pages/webView/eventH5?url=/pages/index/index')),
  findCar: ball('ball-web', ['反向寻车', 'Find my car'], findCar),
  shop: ball('ball-chat', ['咖啡点单', 'Coffee'], shop),
}

// --- Pictures with links -------------------------------------------------------------------------------------------

const slide = (picture: string, [title, titleEn]: Names, linkInfo: LinkInfo): Slide => ({
  image: contentPicture(picture),
  title,
  titleEn,
  linkInfo,
})

function news(id: string): Slide {
  const { picture, title, titleEn } = articles.find((known) => known.id === id)!
  return slide(picture, [title, titleEn], article(id))
}

const slides = {
  film: slide('garden', ['短片：澜湾的一天', 'Film: a day in Lanwan'], film),
  shop: slide('coffee', ['山茶咖啡：到店自取', 'Camellia Coffee: order ahead'], shop),
  temporaryParking: slide(
    'charging',
    ['临时停车，离场前缴费', 'Visiting? Pay before you drive off'],
    custom('/pages/package-parkingFee/parkingFeeWebView', '临时停车'),
  ),
  parkingCards: slide(
    'car-park',
    ['月泊卡：申请、续租、变更', 'Monthly parking cards'],
    custom('/pages/package-parking/service', '月泊卡'),
  ),
  vehicles: slide(
    'family',
    ['绑定车牌，抬杆即走', 'Add your license plate, drive straight in'],
    custom('/pages/package-profile/vehicle/vehicles', '车辆信息'),
  ),
  renewal: slide(
    'charging',
    ['月租到期？一分钟续费', 'Monthly parking: renew in a minute'],
    custom('/pages/package-parking/parking-zephra', '续费月租'),
  ),
  reservations: slide(
    'desk',
    ['会员预约：会议室、淋浴间、按摩椅', 'For members: meeting rooms, showers, massage chairs'],
    custom('/pages/membershipBenefits/index', '会员预约'),
  ),
  robotPoints: slide(
    'living',
    ['旧瓶换积分：机器人上门回收', 'Points for empties: the robot collects them'],
    custom('/pages/package-profile/robot-integral/index', '环保积分'),
  ),
  sale: slide('shopping', ['夏日焕新，满 300 减 60', 'Summer sale: 60 off 300'], coupon('c1')),
  taste: slide('taste', ['深夜食堂营业至凌晨一点', 'The late kitchen: open until one'], event('a1')),
  arches: slide('arches', ['光影回廊，全天开放', 'The arcade of light, open all day'], event('a2')),
}

function carousel([title, titleEn]: Names, images: Slide[], delayTime = 5000): CmsCard {
  return card('carousel', { title, titleEn, switchInfo: { type: 'auto', delayTime }, images })
}

const banner = ([title, titleEn]: Names, image: Slide) => card('banner', { title, titleEn, images: [image] })

// --- Waterfall --------------------------------------------------------------------------------------------------

type ItemRest = Partial<Omit<WaterfallItem, 'detail'>> & { detail?: Partial<WaterfallItem['detail']> }

function item(
  type: WaterfallItem['type'],
  id: string,
  picture: string,
  [name, nameEn]: Names,
  { detail, ...rest }: ItemRest = {},
): WaterfallItem {
  return {
    type,
    id: longId(id),
    name,
    nameEn,
    subName: '',
    subNameEn: '',
    description: '',
    descriptionEn: '',
    image: contentPicture(picture).url,
    tagsEnabled: (detail?.tags?.length ?? 0) > 0,
    timePeriodEnabled: type !== 'detailPage',
    link: '',
    ...rest,
    detail: {
      pagePath: type === 'coupon' ? couponPage(id) : eventPage(id),
      tags: [],
      startDate: daysAgo(6),
      endDate: daysAgo(-24),
      ...detail,
    },
  }
}

const offers: WaterfallTab[] = [
  {
    name: '优惠券',
    nameEn: 'Coupons',
    content: [
      item('coupon', 'c2', 'square-coffee', ['手冲咖啡买一送一', 'Two filter coffees for one'], {
        subName: '山茶咖啡 · 大堂店',
        subNameEn: 'Camellia Coffee, lobby',
        detail: { couponStatus: 1, numberOfMembers: 328, tags: ['今日可用', '会员专享'] },
      }),
      item('coupon', 'c3', 'square-noodles', ['工作日午餐立减 15 元', '15 yuan off lunch on workdays'], {
        subName: '面和面馆',
        subNameEn: 'Mianhe Noodles',
        detail: { couponStatus: 2, nextExchangeStartDate: daysAgo(-1), tags: ['每日限量'] },
      }),
      item('coupon', 'c4', 'square-books', ['一页书店 50 元代金券', '50 yuan for One Page Books'], {
        subName: '可与会员折扣同享',
        subNameEn: 'Also on top of the member discount',
        detail: { couponStatus: -1 },
      }),
    ],
  },
  {
    name: '活动',
    nameEn: 'Events',
    content: [
      item('activity', 'a3', 'square-plants', ['午间植物课堂', 'Plants at noon'], {
        subName: '带走一盆自己种的绿植',
        subNameEn: 'Take home what you have planted',
        detail: { activityStatus: 'IN_PROGRESS', tags: ['免费', '亲子'] },
      }),
      item('activity', 'a4', 'square-tickets', ['屋顶爵士夜', 'Jazz on the roof'], {
        subName: '周四 19:00',
        subNameEn: 'Thursday at 19:00',
        detail: { activityStatus: 'UP_COMING' },
      }),
    ],
  },
  {
    name: '资讯',
    nameEn: 'News',
    content: [
      item('detailPage', '2', 'square-gift', ['屋顶花园重新开放', 'The roof garden is open again'], {
        id: '2',
        description: '二十把躺椅、一片香草地，还有遮阳伞下的无线网络。',
        descriptionEn: 'Twenty loungers, a herb garden and Wi-Fi under the parasols.',
      }),
      item('wxMini', 'm1', 'square-help', ['物业管家在线', 'Chat with the concierge'], {
        ...shop,
        description: '在微信中打开',
        descriptionEn: 'Opens in WeChat',
      }),
    ],
  },
  { name: '公益', nameEn: 'Community', content: [] },
]

// --- Pop-ups ----------------------------------------------------------------------------------------------------

const popup = (picture: string, title: string, linkInfo: LinkInfo): PopupAdvertisement => ({
  image: contentPicture(picture, 500, 890),
  title,
  linkInfo,
  activeShowTime: ['2027-01-01', '2027-12-31'],
})

const UPDATED = '2026-12-20T08:00:00'
const nightMarket = card('popup', [popup('poster-night-market', '夏夜市集', article('5'))], UPDATED)
const forMembers = card(
  'popup',
  [popup('poster-night-market', '夏夜市集', article('5')), popup('poster-members', '会员好礼', coupon('c1'))],
  UPDATED,
)

// --- Pages ------------------------------------------------------------------------------------------------------

const office: CmsCard[] = [
  card('header', { mode: 'default' }),
  card('balls', [
    balls.visitors,
    balls.repairs,
    balls.spaces,
    balls.parking,
    balls.applications,
    balls.lockers,
    balls.air,
    balls.coupons,
    balls.points,
    balls.robots,
    balls.recycling,
    balls.waste,
    balls.nursing,
    balls.shop,
    balls.findCar,
  ]),
  carousel(['精选', 'Highlights'], [news('1'), slides.taste, news('3'), slides.film]),
  banner(['会员预约', 'Member bookings'], slides.reservations),
  card('waterfall', offers),
  carousel(
    ['停车与出行', 'Getting around'],
    [slides.parkingCards, slides.temporaryParking, slides.vehicles, slides.renewal],
  ),
  banner(['环保积分', 'Green points'], slides.robotPoints),
]

const apartment: CmsCard[] = [
  card('header', { mode: 'dynamics' }),
  card('balls', [
    balls.bills,
    balls.repairs,
    balls.household,
    balls.visitors,
    balls.parkingReview,
    balls.events,
  ]),
  carousel(['生活在这里', 'Living here'], [news('4'), news('5'), slides.robotPoints]),
  card('waterfall', offers),
  carousel(['停车与出行', 'Getting around'], [slides.parkingCards, slides.vehicles]),
]

const mall: CmsCard[] = [
  card('header', { mode: 'hidden' }),
  carousel(['正在发生', 'Happening now'], [slides.sale, slides.taste, news('5')]),
  card('balls', [balls.coupons, balls.points, balls.events, balls.parking, balls.shop, balls.findCar]),
  card('waterfall', offers),
  banner(['停车', 'Parking'], slides.temporaryParking),
]

const plain = (icon: string, names: Names, { linkInfo }: CardEntry) =>
  ball(`plain-${icon}`, names, { ...linkInfo, title: names[0] })

const zephra: CmsCard[] = [
  card('header', { mode: 'sticky' }),
  card('balls', [
    plain('visitor', VISITORS, balls.visitors),
    plain('space', SPACES, balls.spaces),
    plain('repair', REPAIRS, balls.repairs),
    plain('parking', PARKING, balls.parking),
  ]),
  carousel(['艺术与空间', 'Art and spaces'], [news('6'), slides.arches]),
  banner(['续费月租', 'Monthly parking'], slides.renewal),
  card('waterfall', offers),
]

const residence: CmsCard[] = [
  card('header', { mode: 'default' }),
  card('balls', [
    balls.bills,
    balls.repairs,
    balls.household,
    balls.visitors,
    balls.parking,
    balls.points,
    balls.events,
  ]),
  carousel(['邻里', 'Neighbourhood'], [news('5'), news('4'), slides.vehicles]),
  card('waterfall', offers),
  banner(['环保积分', 'Green points'], slides.robotPoints),
]

const carPark: CmsCard[] = [
  card('header', { mode: 'default' }),
  card('balls', [balls.parking, balls.findCar]),
  banner(['临时停车', 'Temporary parking'], slides.temporaryParking),
  carousel(['更多服务', 'More'], [slides.vehicles, slides.renewal]),
  card('waterfall', offers.slice(0, 2)),
]

const PAGES: Record<string, CmsCard[]> = {
  OFFICE: office,
  APARTMENT: apartment,
  RETAIL: mall,
  RESIDENCE: residence,
  PARKING: carPark,
}

const ZEPHRA_HOUSES = [RUVO_SITES, ZEO_SITES].map((sites) => sites.dev.office)

/** A new building, whose home page is nearly empty. */
const NEW_HOUSE = '1601'

/** Most journeys start in the flagship project, where an advertisement would cover the page. */
const WITHOUT_POPUP = [FLAGSHIP_SITES.dev.office, FLAGSHIP_SITES.dev.apartment]

export function homePage(site: Lbs, port: string): CmsPageSetting {
  const cards = JSON.stringify(cardsOf(site)).replaceAll(PARTNERS, `${PARTNERS}:${port}`)
  return { pageType: 'homePage', cards: JSON.parse(cards) as CmsCard[] }
}

function cardsOf({ id, format }: Lbs): CmsCard[] {
  if (id === NEW_HOUSE) return [card('balls', [balls.visitors])]
  const cards = (ZEPHRA_HOUSES.includes(id) ? zephra : PAGES[format]) ?? []
  if (WITHOUT_POPUP.includes(id)) return cards
  return [...cards, format === 'RETAIL' ? forMembers : nightMarket]
}

export const defaultCarousel = {
  title: '精选',
  titleEn: 'Highlights',
  switchInfo: { type: 'auto', delayTime: 5000 },
  images: ['1', '2', '3'].map(news),
}
