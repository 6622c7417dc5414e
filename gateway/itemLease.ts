import { Hono } from 'hono'
import type { BenefitDetail, LeaseOrder, MemberBenefit } from '../src/apis/itemLease'
import { found, ok } from './reply'
import { signedIn } from './session'

const benefits: BenefitDetail[] = [
  benefit('item-1', '共享雨伞', '<p>前台领取，7 日内归还。</p>'),
  benefit('item-2', '移动充电宝', '<p>凭会员码领取，当日归还。</p>'),
  benefit('item-3', '会员休息室', '<p>位于 1 号楼 12F，提供茶饮与安静的座位。</p>'),
]

function benefit(id: string, name: string, description: string): BenefitDetail {
  return {
    id,
    name,
    description,
    images: [],
    process: '预约后凭会员码领取',
    matched: true,
    enableOrder: true,
    orderId: '',
    orderStatus: '',
    payExpiredTime: '',
    paymentSessionId: '',
    co: 'PD01',
  }
}

export const reservations = new Hono().get('/v1/rs/items/:lbsId', signedIn, (context) =>
  ok<MemberBenefit[]>(
    context,
    benefits.map(({ id, name }) => ({ id, name, icon: '', selectedIcon: '' })),
  ),
)

export const itemLease = new Hono()
  .get('/v1/order/item/:id', signedIn, (context) =>
    found<BenefitDetail>(
      context,
      benefits.find(({ id }) => id === context.req.param('id')),
    ),
  )
  .get('/v1/order/:id', signedIn, (context) =>
    ok<LeaseOrder>(context, { id: context.req.param('id'), status: 'WAITING' }),
  )
