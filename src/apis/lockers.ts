import type { LOCKER_STATUS } from '@/constants/locker'
import { t } from '@/lang'
import { get, post } from './config/request'
import { mapPage } from './config/resultPage'
import type { Sent } from './config/sent'

const LOCKER = '/item-lease/v1/locker'
/** The page shows the result of these requests itself. */
const SILENT = { isHandleError: false }

export interface LockerInUse {
  lockerId: string
  /** The place of the lockers. */
  locker: string
  /** The number of the door. */
  space: string
  /** The code that opens the door at the locker itself. */
  spaceSecret?: string
  startTime?: string
  expireTime?: string
  /** False while the locker is out of order. */
  enable?: boolean
  lockerStatus?: LOCKER_STATUS
}

const complete = (locker: Sent<LockerInUse, 'lockerId'>): LockerInUse => ({
  locker: '',
  space: '',
  ...locker,
})

export interface LockerUseRecord extends Pick<
  LockerInUse,
  'locker' | 'lockerId' | 'lockerStatus' | 'startTime'
> {
  /** The time when it was or has to be returned. */
  backTime?: string
}

/** The locker that the user has at a site, if any. */
export async function queryLockersInUseAPI(lbsId: string) {
  const locker = await get.optional<LockerInUse>(LOCKER, { lbsId })
  return locker && complete(locker)
}

/** Reserves a locker by its number. The service may return nothing for it. */
export async function requestLockerAPI(body: { lockerId: string; lbsId: string; projectId: string }) {
  const request = { ...body, lockerId: Number(body.lockerId) }
  const locker = await post.optional<LockerInUse>(LOCKER, request, SILENT)
  return locker && complete(locker)
}

export async function queryLockerUseListAPI(query: { lbsId: string; page: number; size: number }) {
  const uses = await get.page<Sent<LockerUseRecord, 'lockerId'>>(`${LOCKER}/list`, query)
  return mapPage(uses, (use): LockerUseRecord => ({ locker: '', ...use }))
}

/** Opens or returns the user's locker. */
export async function operationLockerAPI(body: { lbsId: string; operation: 'OPEN' | 'RETURN' }) {
  if (!(await post.yes(`${LOCKER}/operation`, body, SILENT))) throw new Error(t('apis.request.error'))
}
