import type { LOCKER_STATUS } from '@/constants/locker'
import { t } from '@/lang'
import { get, post, type ResponseEnvelope } from './config/request'

const LOCKER = '/item-lease/v1/locker'
/** The page itself tells how an order to a locker ended. */
const SILENT = { isHandleError: false }

export interface LockerInUse {
  lockerId: number | string
  /** Where the lockers stand. */
  locker: string
  /** Number of the door. */
  space: string
  /** Opens the door at the locker itself. */
  spaceSecret?: string
  startTime: string
  expireTime: string
  /** Not while something is wrong with it. */
  enable: boolean
  lockerStatus: LOCKER_STATUS
}

export interface LockerUseRecord extends Pick<
  LockerInUse,
  'locker' | 'lockerId' | 'lockerStatus' | 'startTime'
> {
  /** When it was given back, or is to be. */
  backTime: string
}

/** The locker that the user has at a site, if any. */
export async function queryLockersInUseAPI(lbsId: string) {
  return get.optional<LockerInUse>(LOCKER, { lbsId })
}

export async function requestLockerAPI(body: { lockerId: number; lbsId: string; projectId: string }) {
  return post.record<LockerInUse>(LOCKER, body, SILENT)
}

export async function queryLockerUseListAPI(query: { lbsId: string; page: number; size: number }) {
  return get.page<LockerUseRecord>(`${LOCKER}/list`, query)
}

/** Opens the user's locker, or gives it back. */
export async function operationLockerAPI(body: { lbsId: string; operation: 'OPEN' | 'RETURN' }) {
  const { data } = await post.reply<ResponseEnvelope<unknown>>(`${LOCKER}/operation`, body, SILENT)
  if (!data) throw new Error(t('apis.request.error'))
}
