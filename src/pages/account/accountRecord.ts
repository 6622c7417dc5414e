import { getHomePageSettingAPI, type CmsPageSetting } from '@/apis/cms'
import { getParkingList } from '@/apis/parkingSlot'
import { getAuthListVersion2, type VIPIntegral } from '@/apis/profile'
import { verifiedFormats } from '@/app/identities'
import { loadMall } from '@/app/mall'
import { loadMember } from '@/app/member'
import { getUserInfo } from '@/app/session'
import { countUnread } from '@/app/unread'
import type { Format } from '@/environment/formats'
import { useAppStore } from '@/store/app'

/** What the account tab shows beside the user's own record. */
export interface Account {
  /** The project's mall; empty where there is none. */
  mallId: string
  /** Nothing for users who are no members. */
  member: VIPIntegral | null
  formats: readonly Format[]
  parkingSpaces: number
  unread: number
  /** What the project's content management puts on this page; absent while it can't be had. */
  content?: readonly CmsPageSetting[]
}

const GUEST: Account = { mallId: '', member: null, formats: [], parkingSpaces: 0, unread: 0 }

/**
 * Asks for all of it at once, so that the page is drawn as a whole. What can't be had is what it was at the last visit,
 * and takes nothing else with it.
 */
export async function loadAccount(former = GUEST): Promise<Account> {
  const { isLogin, lbsId, userInfo } = useAppStore()
  if (isLogin && !userInfo.data && !userInfo.loading) void getUserInfo()
  const [mallId, content, ofUser] = await Promise.all([
    loadMall().then(
      (mall) => mall?.id ?? '',
      () => former.mallId,
    ),
    getHomePageSettingAPI({ lbsId, pageType: 'my' }).catch(() => former.content),
    isLogin ? loadOfUser(former) : GUEST,
  ])
  return { ...ofUser, mallId, content }
}

async function loadOfUser(former: Account): Promise<Account> {
  const [member, formats, parkingSpaces, unread] = await Promise.all([
    loadMember().catch(() => former.member),
    getAuthListVersion2().then(verifiedFormats, () => former.formats),
    getParkingList().then(
      (spaces) => spaces.length,
      () => former.parkingSpaces,
    ),
    countUnread().then(
      ({ totalUnreadNum }) => totalUnreadNum,
      () => former.unread,
    ),
  ])
  return { ...former, member, formats, parkingSpaces, unread }
}
