import { shallowReactive } from 'vue'
import { getHomePageSettingAPI, type CmsPageSetting } from '@/apis/cms'
import { getParkingList } from '@/apis/parkingSlot'
import { getAuthListVersion2, type VIPIntegral } from '@/apis/profile'
import { loadMall } from '@/app/project/mall'
import { getUserInfo } from '@/app/session/session'
import { soon } from '@/app/soon'
import { verifiedFormats } from '@/app/user/identities'
import { loadMember } from '@/app/user/member'
import { countUnread } from '@/app/user/unread'
import type { Format } from '@/environment/formats'
import { useAppStore } from '@/store/app'

/** The data of the account tab, besides the user's own record. */
export interface Account {
  /** The id of the project's mall; empty if there is none. */
  mallId: string
  /** Null for users who aren't members. */
  member: VIPIntegral | null
  formats: readonly Format[]
  parkingSpaces: number
  unread: number
  /** The project's own content for this page: undefined while it loads, null when loading has failed. */
  content?: readonly CmsPageSetting[] | null
}

const GUEST: Account = { mallId: '', member: null, formats: [], parkingSpaces: 0, unread: 0 }

/**
 * Requests everything at once, so that the page is drawn as a whole. A part that fails keeps its value from the last
 * visit. A part that takes longer than the others is filled in later.
 */
export async function loadAccount(former = GUEST): Promise<Account> {
  const { isLogin, lbsId, userInfo } = useAppStore()
  if (isLogin && !userInfo.data && !userInfo.loading) void getUserInfo()
  const account = shallowReactive<Partial<Account>>({})
  await Promise.all([
    soon(loadMall(), (mall) => (account.mallId = mall?.id ?? '')),
    soon(
      getHomePageSettingAPI({ lbsId, pageType: 'my' }),
      (content) => (account.content = content),
      () => (account.content = former.content ?? null),
    ),
    isLogin && loadOfUser(account),
  ])
  // `former` may have received late responses meanwhile.
  return Object.assign(account, { ...former, ...account })
}

async function loadOfUser(account: Partial<Account>): Promise<void> {
  await Promise.all([
    soon(loadMember(), (member) => (account.member = member)),
    soon(getAuthListVersion2(), (identities) => (account.formats = verifiedFormats(identities))),
    soon(getParkingList(), (spaces) => (account.parkingSpaces = spaces.length)),
    soon(countUnread(), ({ totalUnreadNum }) => (account.unread = totalUnreadNum)),
  ])
}
