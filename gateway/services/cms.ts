import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import type { CardEntry, CmsPageSetting, DetailPage } from '../../src/apis/cms'
import { say } from '../reply'
import { recyclingAgreement, spaceRules } from '../world/agreements'
import { articles } from '../world/articles'
import { CONTENT_PICTURES } from '../world/contentPictures'
import { defaultCarousel, homePage } from '../world/homePages'
import { parkingPolicies } from '../world/parkingPolicies'
import { sites } from '../world/sites'

/** The app's own pictures, for content without a picture of its own. */
const PICTURES = '/cms/pictures'

/** An entry of the account page, which only office sites show. */
function own(icon: string, name: string, nameEn: string, link: string): CardEntry {
  const url = `/api${PICTURES}/icons/general/office_building/${icon}.svg`
  return {
    icon: { id: icon, url, width: 56, height: 56 },
    name,
    nameEn,
    linkInfo: { linkType: 'custom', link },
  }
}

const accountPage: CmsPageSetting = {
  pageType: 'my',
  cards: [
    {
      type: 'my',
      positionId: '',
      data: {
        balls: [
          own('notify', '我的消息', 'Messages', '/pages/account/message-list'),
          own('invitation', '访客凭证', 'Visits', '/pages/access/visitor-credentials/visitor-credentials'),
          own('repairs', '我的报修', 'Repairs', '/pages/package-repair/list/list'),
          own('activity', '我的活动', 'Events', '/pages/webView/eventH5?url=/pages/my-activity/index'),
        ],
        funcs: [
          own('rating', '积分明细', 'Points history', '/pages/points/points-detail'),
          own('record', '我的问卷', 'Questionnaires', '/pages/webView/questionnaire?type=my'),
          own('evir', '环境质量', 'Air quality', '/pages/package-profile/env-info/index'),
          own('message', '意见反馈', 'Feedback', '/pages/webView/feedbackH5?page=feedBacklistMy'),
          own('telephone', '在线客服', 'Customer service', 'customerServiceChat?kfid=kfc-lanwan'),
        ],
      },
    },
  ],
}

/** Each text has its own id in each language. */
const policies: Record<string, string> = {
  ...parkingPolicies,
  6: spaceRules.zh,
  7: spaceRules.en,
  14: recyclingAgreement.zh,
  15: recyclingAgreement.en,
}

export const cms = new Hono()
  .get('/v2/customized-page', (context) => {
    const { lbsId, pageType } = context.req.query()
    const site = sites.find(({ lbs }) => lbs.id === lbsId)
    if (!site) return context.json<CmsPageSetting[]>([])
    const page = pageType === 'my' ? accountPage : homePage(site.lbs, new URL(context.req.url).port)
    return context.json<CmsPageSetting[]>([page])
  })
  .get('/v2/customized-page/carouselDefault', (context) =>
    context.json({ data: defaultCarousel, positionId: '' }),
  )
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
  .get('/pictures/*', serveFolder('src/static/img', PICTURES))
  .get('/content-pictures/*', serveFolder('gateway/pictures', CONTENT_PICTURES))

function serveFolder(root: string, address: string) {
  const rewriteRequestPath = (path: string) => path.slice(path.indexOf(address) + address.length)
  return serveStatic({
    root,
    rewriteRequestPath,
    // Browsers may also cache the pictures of a real content service for a while.
    onFound: (_, context) => context.header('Cache-Control', 'max-age=600'),
  })
}
