import { Hono, type Context } from 'hono'
import type { LockerInUse, LockerUseRecord } from '../../src/apis/lockers'
import { LOCKER_API_CODE_STATUS } from '../../src/constants/locker'
import { FLAGSHIP_SITES, RUVO_SITES } from '../../src/environment/settings'
import type { CustomerUser } from '../../src/store/records'
import { Choice } from '../operator/choices'
import { ok, refuse } from '../reply'
import { resultPage } from '../resultPage'
import { signedIn } from '../session'
import { userWith } from '../world/people'
import { printedCodes } from '../world/printedCodes'
import { siteOf } from '../world/sites'
import { daysAgo } from '../world/stamps'

const doors = new Choice('Doors of the lockers', ['open', 'jam'])

const DAYS = 30
const { office } = FLAGSHIP_SITES.dev
const zephraHouse = RUVO_SITES.dev.office

const lockers = [
  { lockerId: '12', lbsId: office, locker: '1号楼大堂A柜', space: 'A12' },
  { lockerId: '13', lbsId: office, locker: '1号楼大堂A柜', space: 'A13' },
  { lockerId: '14', lbsId: office, locker: '1号楼大堂A柜', space: 'A14' },
  { lockerId: '15', lbsId: office, locker: '1号楼大堂A柜', space: 'A15' },
  { lockerId: '21', lbsId: zephraHouse, locker: '序合大厦B1层', space: 'B01' },
]

/** The response for this locker is empty, so the app has to request its data. */
const SILENT_DOOR = 'A15'

printedCodes.push(
  ...lockers.map(({ lockerId, lbsId, space }) => ({
    title: `Locker ${space}, ${siteOf(lbsId).lbs.englishName}`,
    text: `https://www.velmora.example/locker?lbsId=${lbsId}&lockerId=${lockerId}&isScan=1&projectId=${siteOf(lbsId).project.id}`,
  })),
)

interface Use extends LockerInUse {
  user: CustomerUser
  lbsId: string
  /** When the locker was returned. */
  backTime?: string
}

/** Newest first. */
const uses: Use[] = [
  // Disabled, although 叶青 is using it.
  { ...newUse(userWith('13800000008'), lockers[2]!, 4), enable: false },
  { ...newUse(userWith('13800000010'), lockers[3]!, 33), lockerStatus: 'EXPIRED' },
  ...Array.from({ length: 13 }, (_, index): Use => {
    const age = 40 * (index + 1)
    const use = newUse(userWith('13800000001'), lockers[index % 2]!, age)
    return index % 4 === 3
      ? { ...use, lockerStatus: 'EXPIRED' }
      : { ...use, lockerStatus: 'RETURNED', backTime: daysAgo(age - 6) }
  }),
]

function newUse(user: CustomerUser, { lbsId, ...door }: (typeof lockers)[number], age = 0): Use {
  return {
    ...door,
    user,
    lbsId,
    spaceSecret: String(Math.floor(Math.random() * 1_000_000)).padStart(6, '0'),
    startTime: daysAgo(age),
    expireTime: daysAgo(age - DAYS),
    lockerStatus: 'USING',
  }
}

/** Returns the user's latest locker. An expired one stays until the user takes another. */
function currentUse(user: CustomerUser, lbsId?: string): Use | undefined {
  const latest = uses.find((use) => use.user === user && use.lbsId === lbsId)
  return latest?.lockerStatus === 'RETURNED' ? undefined : latest
}

const answer = (context: Context, use: Use | undefined) => {
  if (!use) return ok(context, null)
  const { user: _, lbsId: __, backTime: ___, ...locker } = use
  return ok<LockerInUse>(context, locker)
}

const jammed = (context: Context, code: keyof typeof LOCKER_API_CODE_STATUS) =>
  refuse(context, LOCKER_API_CODE_STATUS[code], { zh: '储物柜没有响应', en: 'The locker does not respond' })

export const lockerService = new Hono()
  .get('/v1/locker', signedIn, (context) =>
    answer(context, currentUse(context.var.user, context.req.query('lbsId'))),
  )
  .post('/v1/locker', signedIn, async (context) => {
    const { lockerId, lbsId } = await context.req.json<{ lockerId: number; lbsId: string }>()
    const door = lockers.find((known) => known.lockerId === String(lockerId) && known.lbsId === lbsId)
    if (!door) {
      return refuse(context, LOCKER_API_CODE_STATUS.APPLY_FAIL, { zh: '没有该储物柜', en: 'No such locker' })
    }
    if (currentUse(context.var.user, lbsId)?.lockerStatus === 'USING') {
      return refuse(context, LOCKER_API_CODE_STATUS.USED, {
        zh: '您已申请储物柜',
        en: 'You already have a locker',
      })
    }
    if (uses.some((use) => use.lockerId === door.lockerId && use.lockerStatus === 'USING')) {
      return refuse(context, LOCKER_API_CODE_STATUS.APPLY_FAIL, {
        zh: '该储物柜已被使用',
        en: 'This locker is taken',
      })
    }
    if (doors.value === 'jam') return jammed(context, 'APPLY_FAIL')
    const use = newUse(context.var.user, door)
    uses.unshift(use)
    return answer(context, door.space === SILENT_DOOR ? undefined : use)
  })
  .get('/v1/locker/list', signedIn, (context) =>
    ok(
      context,
      resultPage(
        context,
        uses
          .filter(({ user, lbsId }) => user === context.var.user && lbsId === context.req.query('lbsId'))
          .map(({ locker, lockerId, lockerStatus, startTime, expireTime, backTime }): LockerUseRecord => ({
            locker,
            lockerId,
            lockerStatus,
            startTime,
            backTime: backTime ?? expireTime,
          })),
      ),
    ),
  )
  .post('/v1/locker/operation', signedIn, async (context) => {
    const { lbsId, operation } = await context.req.json<{ lbsId: string; operation: 'OPEN' | 'RETURN' }>()
    const use = currentUse(context.var.user, lbsId)
    if (use?.lockerStatus !== 'USING') {
      return refuse(context, LOCKER_API_CODE_STATUS.NO_USE, {
        zh: '您没有使用中的储物柜',
        en: 'You have no locker in use',
      })
    }
    // The service has two ways to say no.
    if (doors.value === 'jam') return operation === 'OPEN' ? jammed(context, 'OPEN_FAIL') : ok(context, false)
    if (operation === 'RETURN') Object.assign(use, { lockerStatus: 'RETURNED', backTime: daysAgo(0) })
    return ok(context, true)
  })
