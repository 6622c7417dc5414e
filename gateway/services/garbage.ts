import dayjs, { type Dayjs } from 'dayjs'
import { Hono } from 'hono'
import type { GarbageWeights } from '../../src/apis/garbage'
import { GARBAGECLASSIFY_LIST, type garbageClassify } from '../../src/constants/garbage'
import { ok } from '../reply'
import { signedIn } from '../session'

/** The garbage of ten people on a working day, in kg. */
const USUAL: Record<garbageClassify, number> = {
  wovenFabric: 0.1,
  metal: 0.4,
  glass: 0.5,
  dry: 3.2,
  wet: 2.4,
  coffeeGrounds: 1.1,
  dangerous: 0.05,
  plastic: 1.3,
  paper: 2.8,
  tetraPak: 0.3,
}

const round = (weight: number) => Math.round(weight * 10) / 10

/** Each day has a different weight, which stays the same for each request. Offices have none on Sundays. */
function weightOn(day: Dayjs, kind: garbageClassify, tenantId: string): number {
  if (day.day() === 0 || day.isAfter(dayjs())) return 0
  const people = Number(tenantId.at(-1)) + 4
  const change = (day.date() * 7 + kind.length * 5 + day.month()) % 9
  return round((USUAL[kind] * people * (6 + change)) / 100)
}

const weigh = (weight: (kind: garbageClassify) => number): GarbageWeights =>
  Object.fromEntries(GARBAGECLASSIFY_LIST.map((kind) => [kind, round(weight(kind))]))

export const garbage = new Hono()
  .get('/v1/garbage/monthly', signedIn, (context) => {
    const { recordMonth, tenantIds = '' } = context.req.query()
    const first = dayjs(`${recordMonth}-01`)
    const days = Array.from({ length: first.daysInMonth() }, (_, index) => first.add(index, 'day'))
    return ok(
      context,
      weigh((kind) => days.reduce((sum, day) => sum + weightOn(day, kind, tenantIds), 0)),
    )
  })
  .get('/v1/garbage/daily', signedIn, (context) => {
    const { dailyTime, tenantIds = '' } = context.req.query()
    return ok(
      context,
      weigh((kind) => weightOn(dayjs(dailyTime), kind, tenantIds)),
    )
  })
