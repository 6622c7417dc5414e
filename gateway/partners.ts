import { Hono } from 'hono'
import { html } from 'hono/html'

const SITES: Record<string, string> = {
  coupons: '领券中心 · Coupons',
  events: '热门活动 · Events',
  feedback: '意见反馈 · Feedback',
  'find-car': '反向寻车 · Find my car',
  lease: '物品租借 · Item lease',
  'monthly-parking': '月泊服务 · Monthly parking',
  points: '积分商城 · Points mall',
  questionnaires: '问卷 · Questionnaires',
  robots: '机器人服务 · Robots',
  spaces: '灵活空间 · Flexible spaces',
  'special-offers': '优惠买单 · Special offers',
  tparking: '临时停车 · Temporary parking',
}

/** One page stands in for the sites of all partners. It shows what the app has handed over in the address. */
export const partners = new Hono().get('/:site/*', (context) => {
  const name = SITES[context.req.param('site')]
  if (!name) return context.notFound()
  const fields = Object.entries(context.req.query())
  return context.html(
    html`<!doctype html>
      <html lang="zh">
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>${name}</title>
        <style>
          body {
            margin: 0;
            padding: 32px 20px;
            background: #f4f7ff;
            color: #333;
            font: 15px/1.5 system-ui;
          }
          h1 {
            margin: 0 0 4px;
            font-size: 22px;
          }
          p {
            margin: 0 0 24px;
            color: #777;
          }
          dl {
            margin: 0;
            padding: 4px 16px;
            border-radius: 12px;
            background: #fff;
          }
          dt {
            padding-top: 12px;
            color: #777;
            font-size: 13px;
          }
          dd {
            margin: 0;
            padding-bottom: 12px;
            overflow-wrap: anywhere;
          }
          dd + dt {
            border-top: 1px solid #eceef4;
          }
        </style>
        <h1>${name}</h1>
        <p>合作伙伴的网站 · A partner's site<br />${context.req.path}</p>
        ${
          fields.length > 0
            ? html`<dl>
                ${fields.map(
                  ([field, value]) =>
                    html`<dt>${field}</dt>
                      <dd>${value || '—'}</dd>`,
                )}
              </dl>`
            : ''
        }
      </html>`,
  )
})
