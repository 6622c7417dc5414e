import { Hono } from 'hono'
import type {
  NoPoints,
  PointsConfig,
  PointsGuide,
  PointsMonth,
  PointsRecord,
  ReceiptPhoto,
} from '../src/apis/points'
import type { VIPIntegral } from '../src/apis/profile'
import { FLAGSHIP_SITES } from '../src/environment/settings'
import type { CustomerUser } from '../src/store/records'
import { daysAgo, now, people, personOf } from './people'
import { ok, say } from './reply'
import { resultPage } from './resultPage'
import { signedIn } from './session'

const { mall, office } = FLAGSHIP_SITES.dev

/** Newest first. */
const records = new Map<CustomerUser, PointsRecord[]>([
  [
    people[0]!.user,
    [
      record(260, 'HF0053', '扫码积分', daysAgo(1), '山茶咖啡', '260.00'),
      record(-500, 'DH0001', '积分兑换', daysAgo(9)),
      record(1880, 'XS0001', '消费积分', daysAgo(40), '一页书店', '1880.00'),
    ],
  ],
])
const usedReceipts = new Set<string>()
const photos = new Map<CustomerUser, ReceiptPhoto[]>()

function record(
  number: number,
  remark: string,
  remarkName: string,
  createDate: string,
  shopName = '',
  useMoney = '',
): PointsRecord {
  return { number, remark, remarkName, createDate, shopName, useMoney, mallName: '澜湾广场' }
}

function sumOf(list: PointsRecord[]): number {
  return list.reduce((sum, { number }) => sum + number, 0)
}

function monthsOf(list: PointsRecord[]): PointsMonth[] {
  const months = [...new Set(list.map(({ createDate }) => createDate.slice(0, 7)))]
  return months.map((month) => {
    const details = list.filter(({ createDate }) => createDate.startsWith(month))
    return {
      month,
      incomePoints: sumOf(details.filter(({ number }) => number > 0)),
      bonusPoints: -sumOf(details.filter(({ number }) => number < 0)),
      details,
    }
  })
}

export const points = new Hono()
  .get('/v1/member/current', signedIn, (context) => {
    const { user } = context.var
    // Whoever has joined a brand is a member.
    if (personOf(user).brandIds.size === 0) return ok(context, null)
    return context.json<VIPIntegral>({
      grade: 'G2',
      gradeName: say(context, { zh: '金卡会员', en: 'Gold' }),
      grades: ['G1', 'G2', 'G3'],
      upGradationStatus: 1,
      currnentintegral: sumOf(records.get(user) ?? []),
      vipcode: `VIP${user.phoneNumber}`,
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
      '1': ({ number }: PointsRecord) => number > 0,
      '2': ({ number }: PointsRecord) => number < 0,
    }[context.req.query('type') ?? '']
    const { content, ...page } = resultPage(context, isMeant ? own.filter(isMeant) : own)
    return context.json({ ...page, content: monthsOf(content) })
  })
  .get('/v1/auto_points/entry/verify', (context) =>
    context.json({ open: [mall.lbsId, office].includes(context.req.header('lbsid') ?? '') }),
  )
  .get('/v1/auto/points/config', signedIn, (context) =>
    context.json<PointsConfig>({
      codes: 'qr,photo,wxpay,alipay',
      wxAuth: false,
      aliAuth: false,
      mchId: '1600000002',
    }),
  )
  .get('/v1/auto/points/commit-status', signedIn, (context) =>
    context.json({ pointsCommitStatus: 'FINISHED' }),
  )
  .get('/v1/qr-code/auto-points', signedIn, (context) => {
    const { user } = context.var
    const receipt = context.req.query('billFileName') ?? ''
    if (usedReceipts.has(receipt)) {
      const errorMessage = say(context, { zh: '该小票已积分', en: 'This receipt has already been used' })
      return ok<NoPoints>(context, { errorCode: 'USED', errorMessage })
    }
    usedReceipts.add(receipt)
    const granted = record(88, 'HF0053', '扫码积分', now(), '山茶咖啡', '88.00')
    records.set(user, [granted, ...(records.get(user) ?? [])])
    return ok(context, 88)
  })
  .get('/v1/member/equities', signedIn, (context) => {
    const isPhoto = context.req.query('type') === '8'
    return context.json<PointsGuide[]>([
      {
        id: isPhoto ? 'guide-8' : 'guide-4',
        type: isPhoto ? 8 : 4,
        typeName: isPhoto ? '拍照积分指南' : '扫码积分指南',
        content: isPhoto
          ? '<p>请将小票平铺，确保店名、时间和金额清晰可见。审核需要 1 至 3 个工作日。</p>'
          : '<p>在商场店铺消费后，扫描小票底部的二维码即可获得积分。</p>',
      },
    ])
  })
  .get('/v1/bonus/photo/page', signedIn, (context) => {
    const waits = context.req.query('state') === '1'
    const own = photos.get(context.var.user) ?? []
    return context.json(
      resultPage(
        context,
        own.filter(({ state }) => (state === '1') === waits),
      ),
    )
  })
  .post('/v1/bonus/photo/upload', signedIn, async (context) => {
    const { imgUrl } = await context.req.json<{ imgUrl: string }>()
    const own = photos.get(context.var.user) ?? []
    photos.set(context.var.user, [
      { imgUrl, title: now(), state: '1', reason: '', integralNumber: 0 },
      ...own,
    ])
    return ok(context, null)
  })
