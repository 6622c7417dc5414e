import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import type { CardEntry, CmsCard, CmsPageSetting, DetailPage, Picture, Slide } from '../src/apis/cms'
import { recyclingAgreement } from './agreements'
import { say } from './reply'
import { sites } from './world'

/** Content is illustrated with the app's own pictures. */
const PICTURES = '/cms/pictures'

function picture(name: string, width: number, height: number): Picture {
  return { id: name, url: `/api${PICTURES}/${name}`, width, height }
}

/** A round button of the home page, which leads to a page of the app. */
function ball(icon: string, name: string, nameEn: string, link: string): CardEntry {
  return {
    icon: picture(`account/${icon}.svg`, 45, 45),
    name,
    nameEn,
    linkInfo: { linkType: 'custom', stationType: 'inner', link, title: name },
  }
}

const balls = {
  invitation: ball('visitor', '访客邀请', 'Visitors', '/pages/access/my-access-list/my-access-list'),
  repair: ball('propertyRepair', '物业报修', 'Repairs', '/pages/package-repair/index/index'),
  bills: ball('propertyPayment', '物业缴费', 'Bills', '/pages/package-profile/property-payment/bill-list'),
  space: ball('dexteritySpace', '灵活空间', 'Spaces', '/pages/package-profile/space/space'),
  parking: ball('mooringManagement', '泊车缴费', 'Parking', '/pages/package-parking/service'),
  environment: ball(
    'environmentalQuality',
    '环境质量',
    'Air quality',
    '/pages/package-profile/env-info/index',
  ),
  applications: ball('notificatioAnnouncement', '服务申请', 'Services', '/pages/package-apply/apply-list'),
  household: ball('passCode', '住户管理', 'Household', '/pages/residence/list'),
  points: ball('integral', '自助积分', 'Points', '/pages/points/self-service-points'),
}

const ballsByFormat: Record<string, CardEntry[]> = {
  OFFICE: [
    balls.invitation,
    balls.repair,
    balls.space,
    balls.parking,
    balls.applications,
    balls.environment,
    balls.points,
  ],
  RETAIL: [balls.points, balls.parking],
  APARTMENT: [balls.bills, balls.repair, balls.household, balls.invitation, balls.parking],
  RESIDENCE: [balls.bills, balls.repair, balls.household, balls.invitation, balls.parking],
}

interface Article extends DetailPage {
  id: string
  photo: string
}

const articles: Article[] = [
  article(
    '1',
    'morning',
    '清晨的澜湾：七点开始的一天',
    'Lanwan in the morning: a day that starts at seven',
    '<p>七点，大堂的灯光调到最柔和的一档，咖啡已经磨好。</p><p>Coffee in the lobby is on the house until half past eight.</p>',
  ),
  article(
    '2',
    'afternoon',
    '屋顶花园重新开放',
    'The roof garden is open again',
    '<p>屋顶花园经过三个月的养护重新开放，工作日 10:00 至 18:00。</p><p>Open on workdays from 10:00 to 18:00.</p>',
  ),
  article(
    '3',
    'night',
    '夏夜露天电影',
    'Open-air cinema on summer nights',
    '<p>每周五 19:30，中心广场。座位先到先得。</p><p>Fridays at 19:30 on the central plaza.</p>',
  ),
]

function article(id: string, photo: string, title: string, titleEn: string, content: string): Article {
  return { id, photo, title, titleEn, content, show_popup_cta: id === '3', popup_cta_text: '预约座位' }
}

const slides = articles.map(({ id, photo, title, titleEn }): Slide => {
  const image = picture(`home/backgrounds/common/office_building/${photo}.jpg`, 750, 920)
  return { image, title, titleEn, linkInfo: { linkType: 'detailPage', link: id, title } }
})

function card<Type extends CmsCard['type']>(type: Type, data: Extract<CmsCard, { type: Type }>['data']) {
  return { type, data, positionId: '' } as CmsCard
}

const carousel = {
  title: '精选',
  titleEn: 'Highlights',
  switchInfo: { type: 'auto', delayTime: 5000 },
  images: slides,
}

function homePage(format: string): CmsPageSetting {
  return {
    pageType: 'homePage',
    cards: [
      card('header', { mode: 'default' }),
      card('balls', ballsByFormat[format] ?? []),
      card('carousel', carousel),
      card('banner', { title: '本周', titleEn: 'This week', images: slides.slice(2) }),
    ],
  }
}

/** An entry of the account page, which shows its content only at office sites. */
function own(icon: string, name: string, nameEn: string, link: string): CardEntry {
  const linkInfo = { linkType: 'custom', link } as const
  return { icon: picture(`icons/general/office_building/${icon}.svg`, 56, 56), name, nameEn, linkInfo }
}

const accountPage: CmsPageSetting = {
  pageType: 'my',
  cards: [
    card('my', {
      balls: [
        own('notify', '我的消息', 'Messages', '/pages/account/message-list'),
        own('invitation', '访客凭证', 'Visits', '/pages/access/visitor-credentials/visitor-credentials'),
        own('repairs', '我的报修', 'Repairs', '/pages/package-repair/list/list'),
        own('activity', '我的活动', 'Events', '/pages/webView/eventH5?url=/pages/my-activity/index'),
      ],
      funcs: [
        own('rating', '积分明细', 'Points', '/pages/points/points-detail'),
        own('record', '我的问卷', 'Questionnaires', '/pages/webView/questionnaire?type=my'),
        own('evir', '环境质量', 'Air quality', '/pages/package-profile/env-info/index'),
        own('message', '意见反馈', 'Feedback', '/pages/webView/feedbackH5?page=feedBacklistMy'),
        own('telephone', '在线客服', 'Customer service', 'customerServiceChat?kfid=kfc-lanwan'),
      ],
    }),
  ],
}

/** Each text has an id of its own in each language. */
const policies: Record<string, string> = { 14: recyclingAgreement.zh, 15: recyclingAgreement.en }

export const cms = new Hono()
  .get('/v2/customized-page', (context) => {
    const { lbsId, pageType } = context.req.query()
    const site = sites.find(({ lbs }) => lbs.id === lbsId)
    if (!site) return context.json<CmsPageSetting[]>([])
    return context.json<CmsPageSetting[]>([pageType === 'my' ? accountPage : homePage(site.lbs.format)])
  })
  .get('/v2/customized-page/carouselDefault', (context) => context.json({ data: carousel, positionId: '' }))
  .on('GET', ['/v1/advertisement-detail-pages', '/v2/internal-links/getDetailPage'], (context) =>
    context.json<DetailPage[]>(articles.filter(({ id }) => id === context.req.query('id'))),
  )
  .get('/v1/privacy-policies', (context) =>
    context.json([
      {
        content:
          policies[context.req.query('id') ?? ''] ??
          say(context, {
            zh: '<h3>使用须知</h3><p>使用本服务即表示您同意我们为提供服务而处理您的联系方式与预约信息。</p>',
            en: '<h3>Terms of use</h3><p>By using this service you let us process your contact details and bookings in order to provide it.</p>',
          }),
      },
    ]),
  )
  .get(
    '/pictures/*',
    serveStatic({
      root: 'src/static/img',
      rewriteRequestPath: (path) => path.slice(path.indexOf(PICTURES) + PICTURES.length),
    }),
  )
