import type { LOCKER_STATUS } from '@/constants/locker'
import { t } from '@/lang'
import { get, post } from './config/request'
import { mapPage } from './config/resultPage'
import type { Sent } from './config/sent'

const LOCKER = '/item-lease/v1/locker'
/** The page itself tells how an order to a locker ended. */
const SILENT = { isHandleError: false }

export interface LockerInUse {
  lockerId: string
  /** Where the lockers stand. */
  locker: string
  /** Number of the door. */
  space: string
  /** Opens the door at the locker itself. */
  spaceSecret?: string
  startTime?: string
  expireTime?: string
  /** Not while something is wrong with it. */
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
  /** When it was given back, or is to be. */
  backTime?: string
}

/** The locker that the user has at a site, if any. */
export async function queryLockersInUseAPI(lbsId: string) {
  const locker = await get.optional<LockerInUse>(LOCKER, { lbsId })
  return locker && complete(locker)
}

/** The lockers go by their numbers. One may be given without a word on it. */
export async function requestLockerAPI(body: { lockerId: string; lbsId: string; projectId: string }) {
  const request = { ...body, lockerId: Number(body.lockerId) }
  const locker = await post.optional<LockerInUse>(LOCKER, request, SILENT)
  return locker && complete(locker)
}

export async function queryLockerUseListAPI(query: { lbsId: string; page: number; size: number }) {
  const uses = await get.page<Sent<LockerUseRecord, 'lockerId'>>(`${LOCKER}/list`, query)
  return mapPage(uses, (use): LockerUseRecord => ({ locker: '', ...use }))
}

/** Opens the user's locker, or gives it back. */
export async function operationLockerAPI(body: { lbsId: string; operation: 'OPEN' | 'RETURN' }) {
  if (!(await post.yes(`${LOCKER}/operation`, body, SILENT))) throw new Error(t('apis.request.error'))
}
