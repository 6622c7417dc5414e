import { Hono, type Context } from 'hono'
import type {
  NoPoints,
  PointsConfig,
  PointsGuide,
  PointsMonth,
  PointsRecord,
  ReceiptPhoto,
} from '../../src/apis/points'
import type { VIPIntegral } from '../../src/apis/profile'
import { FLAGSHIP_SITES } from '../../src/environment/settings'
import type { CustomerUser } from '../../src/store/records'
import { Choice } from '../operator/choices'
import { ok, say } from '../reply'
import { resultPage } from '../resultPage'
import { signedIn } from '../session'
import { people } from '../world/people'
import { printedCodes } from '../world/printedCodes'
import { siteOf, tenants } from '../world/sites'
import { daysAgo, now } from '../world/stamps'

const { mall, office } = FLAGSHIP_SITES.dev

const [resident] = people.map(({ user }) => user) as [CustomerUser]

/** In the sample world, all fields are known. */
type Entry = Required<PointsRecord>
type Photo = Required<ReceiptPhoto>

/** By the code of the record. */
const KINDS = {
  DH0001: { zh: '积分兑换', en: 'Exchanged' },
  HF0053: { zh: '扫码积分', en: 'Receipt scanned' },
  HF0054: { zh: '拍照积分', en: 'Photo of a receipt' },
  XS0001: { zh: '消费积分', en: 'Purchase' },
  XS0015: { zh: '积分过期', en: 'Expired' },
  XS0066: { zh: '支付宝支付积分', en: 'Paid with Alipay' },
  XS0069: { zh: '微信支付积分', en: 'Paid with WeChat' },
}
type RecordKind = keyof typeof KINDS

/** The newest first. */
const records = new Map<CustomerUser, Entry[]>([
  [
    resident,
    [
      record(260, 'HF0053', daysAgo(1), '山茶咖啡', '260.00'),
      record(128, 'XS0069', daysAgo(3), '一页书店', '128.00'),
      record(-500, 'DH0001', daysAgo(9)),
      record(95, 'XS0066', daysAgo(16), '山茶咖啡', '95.00'),
      record(1880, 'XS0001', daysAgo(40), '一页书店', '1880.00'),
      record(0, 'XS0001', daysAgo(41), '山茶咖啡', '0.50'),
      record(420, 'HF0054', daysAgo(44), '山茶咖啡', '420.00'),
      record(-60, 'XS0015', daysAgo(62)),
      ...Array.from({ length: 16 }, (_, index) =>
        record(36 + 7 * index, 'HF0053', daysAgo(70 + 5 * index), '山茶咖啡', `${36 + 7 * index}.00`),
      ),
    ],
  ],
])

/** Sample receipts of the mall, to be scanned. */
const receipts = [
  { saleId: 'LW-20270101-0088', title: 'Receipt over ¥88', shop: '山茶咖啡', points: 88 },
  { saleId: 'LW-20270101-0315', title: 'Receipt over ¥315', shop: '一页书店', points: 315 },
  { saleId: 'LW-20270101-0001', title: 'Receipt that is worth no points', shop: '山茶咖啡', points: 0 },
]
const usedReceipts = new Set<string>()
printedCodes.push(
  ...receipts.map(({ title, saleId }) => ({
    title,
    text: `https://receipts.velmora.example/sale?shop=L201&saleId=${saleId}`,
  })),
  { title: 'A code that is no receipt', text: 'https://www.velmora.example/?utm=poster' },
)

const REASONS: Partial<Record<string, { zh: string; en: string }>> = {
  blurred: { zh: '小票金额不清晰，请重新拍摄', en: 'The amount is hard to read. Please take another photo.' },
  foreign: { zh: '小票不属于本商场', en: 'This receipt is not from this mall' },
}

const photo = (state: Photo['state'], days: number, rest: Partial<Photo> = {}) => ({
  imgUrl: '/bucket/samples/receipt.svg',
  title: daysAgo(days),
  state,
  reason: '',
  integralNumber: 0,
  ...rest,
})
const photos = new Map<CustomerUser, Photo[]>([
  [resident, [photo('2', 44, { integralNumber: 420 }), photo('3', 51, { reason: 'blurred' })]],
])

const paymentPoints = new Choice('Points for payments with WeChat and Alipay', [
  'are not authorised',
  'are authorised',
  'wait to be claimed',
])

/** Decides on all waiting photos, and then on each new one. */
const review = new Choice(
  'Photos of receipts',
  ['wait for their review', 'are approved', 'are refused'],
  () => {
    for (const [user, own] of photos)
      photos.set(
        user,
        own.map((known) => reviewed(user, known)),
      )
  },
)

function reviewed(user: CustomerUser, known: Photo): Photo {
  if (known.state !== '1' || review.value === 'wait for their review') return known
  if (review.value === 'are refused') return { ...known, state: '3', reason: 'foreign' }
  grant(user, 66, 'HF0054')
  return { ...known, state: '2', integralNumber: 66 }
}

function grant(user: CustomerUser, points: number, remark: RecordKind, shop = ''): void {
  const granted = record(points, remark, now(), shop, shop && `${points}.00`)
  records.set(user, [granted, ...(records.get(user) ?? [])])
}

function record(number: number, remark: RecordKind, createDate: string, shopName = '', useMoney = ''): Entry {
  return { number, remark, remarkName: '', createDate, shopName, useMoney, mallName: '' }
}

/** Uses the names in the language of the request. */
function named(context: Context, own: Entry): Entry {
  const shop = tenants.find(({ tenant }) => tenant.simpleName === own.shopName)?.tenant
  const { name, englishName } = siteOf(mall.lbsId).lbs
  return {
    ...own,
    remarkName: say(context, KINDS[own.remark as RecordKind]),
    shopName: shop ? say(context, { zh: shop.simpleName, en: shop.englishName }) : '',
    mallName: say(context, { zh: name, en: englishName }),
  }
}

function sumOf(list: Entry[]): number {
  return list.reduce((sum, { number }) => sum + number, 0)
}

/** Groups one page of records by month, with the totals of whole months. */
function monthsOf(page: Entry[], all: Entry[]): PointsMonth[] {
  const months = [...new Set(page.map(({ createDate }) => createDate.slice(0, 7)))]
  return months.map((month) => {
    const isIn = ({ createDate }: Entry) => createDate.startsWith(month)
    return {
      month,
      incomePoints: sumOf(all.filter((known) => isIn(known) && known.number > 0)),
      bonusPoints: -sumOf(all.filter((known) => isIn(known) && known.number < 0)),
      details: page.filter(isIn),
    }
  })
}

const GUIDES = {
  4: {
    name: { zh: '扫码积分指南', en: 'Scan guide' },
    content: {
      zh: '<h3>怎样扫码积分</h3><ol><li>在商场店铺消费并保留小票。</li><li>点击“立即扫码”，扫描小票底部的二维码。</li><li>积分即时到账，可在“积分明细”中查看。</li></ol><p>每张小票限积分一次，请在消费后 7 日内完成。</p>',
      en: '<h3>How it works</h3><ol><li>Keep your receipt when you shop at the mall.</li><li>Tap “Scan now” and scan the QR code at its foot.</li><li>The points arrive at once. You find them in your points history.</li></ol><p>Each receipt counts once, within 7 days of the purchase.</p>',
    },
  },
  8: {
    name: { zh: '拍照积分指南', en: 'Photo guide' },
    content: {
      zh: '<h3>怎样拍照积分</h3><ol><li>将小票平铺，确保店名、时间、单号和金额清晰可见。</li><li>点击“立即拍照”，确认照片后上传。</li><li>审核需要 1 至 3 个工作日，结果见“上传记录”。</li></ol>',
      en: '<h3>How it works</h3><ol><li>Lay the receipt flat. Shop, date, number and amount must be easy to read.</li><li>Tap “Take photo”, check the photo and upload it.</li><li>The review takes 1 to 3 workdays. You find the result in your upload history.</li></ol>',
    },
  },
}

export const points = new Hono()
  .get('/v1/member/current', signedIn, (context) => {
    const { user } = context.var
    return context.json<VIPIntegral>({
      grade: 'G2',
      gradeName: say(context, { zh: '金卡会员', en: 'Gold' }),
      grades: ['G1', 'G2', 'G3'],
      upGradationStatus: 1,
      currnentintegral: sumOf(records.get(user) ?? []),
      vipcode: `8${user.phoneNumber}`,
      mobile: user.phoneNumber,
      tevUserId: user.id,
      mallid: mall.lbsId,
      groupId: mall.brandId,
    })
  })
  .get('/v1/member/integral_clear/quantity', signedIn, (context) =>
    context.json(records.has(context.var.user) ? 120 : 0),
  )
  .get('/v1/member/integral/record', signedIn, (context) => {
    const own = records.get(context.var.user) ?? []
    const isMeant = {
      '1': ({ number }: Entry) => number > 0,
      '2': ({ number }: Entry) => number < 0,
    }[context.req.query('type') ?? '']
    const { content, ...page } = resultPage(context, isMeant ? own.filter(isMeant) : own)
    return context.json({
      ...page,
      content: monthsOf(
        content.map((known) => named(context, known)),
        own,
      ),
    })
  })
  .get('/v1/auto_points/entry/verify', (context) =>
    context.json({ open: [mall.lbsId, office].includes(context.req.header('lbsid') ?? '') }),
  )
  .get('/v1/auto/points/config', signedIn, (context) =>
    context.json<PointsConfig>({
      codes: 'qr,photo,wxpay,alipay',
      wxAuth: paymentPoints.value !== 'are not authorised',
      aliAuth: paymentPoints.value !== 'are not authorised',
      mchId: '1600000002',
    }),
  )
  .get('/v1/auto/points/commit-status', signedIn, (context) =>
    context.json({
      pointsCommitStatus: paymentPoints.value === 'wait to be claimed' ? 'PENDING' : 'FINISHED',
    }),
  )
  .get('/v1/qr-code/auto-points', signedIn, (context) => {
    const { user } = context.var
    const receipt = receipts.find(({ saleId }) => saleId === context.req.query('billFileName'))
    const refusal = (errorCode: string, words: { zh: string; en: string }) =>
      ok<NoPoints>(context, { errorCode, errorMessage: say(context, words) })
    if (!receipt) return refusal('UNKNOWN', { zh: '未找到该小票', en: 'This receipt was not found' })
    if (usedReceipts.has(receipt.saleId)) {
      return refusal('USED', { zh: '该小票已积分', en: 'This receipt has already been used' })
    }
    usedReceipts.add(receipt.saleId)
    if (receipt.points > 0) grant(user, receipt.points, 'HF0053', receipt.shop)
    return ok(context, receipt.points)
  })
  .get('/v1/member/equities', signedIn, (context) => {
    const type = context.req.query('type') === '8' ? 8 : 4
    const { name, content } = GUIDES[type]
    return context.json<PointsGuide[]>([
      { id: `guide-${type}`, type, typeName: say(context, name), content: say(context, content) },
    ])
  })
  .get('/v1/bonus/photo/page', signedIn, (context) => {
    const waits = context.req.query('state') === '1'
    const own = photos.get(context.var.user) ?? []
    return context.json(
      resultPage(
        context,
        own
          .filter(({ state }) => (state === '1') === waits)
          .map((known) => ({ ...known, reason: say(context, REASONS[known.reason] ?? { zh: '', en: '' }) })),
      ),
    )
  })
  .post('/v1/bonus/photo/upload', signedIn, async (context) => {
    const { imgUrl } = await context.req.json<{ imgUrl: string }>()
    const { user } = context.var
    const own = photos.get(user) ?? []
    photos.set(user, [reviewed(user, photo('1', 0, { imgUrl })), ...own])
    return ok(context, null)
  })
