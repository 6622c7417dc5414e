import { shallowReactive } from 'vue'
import { getHomePageSettingAPI, type CmsPageSetting } from '@/apis/cms'
import { getBrandDetailV2, getLbsCity } from '@/apis/hiveView'
import { getUnreadNum } from '@/apis/messageCenter'
import { getParkingList } from '@/apis/parkingSlot'
import { getAuthListVersion2, getVIPIntegral, type VIPIntegral } from '@/apis/profile'
import { getUserInfo } from '@/app/session'
import { trackObj, type TrackFactory } from '@/app/tracking'
import { checkHasUnread } from '@/app/unread'
import type { Format } from '@/environment/formats'
import { storage } from '@/platform/storage'
import { useAppStore } from '@/store/app'
import { mallOf, verifiedFormats } from './membership'

/** What the account tab shows beside the user's own record. */
export interface Account {
  /** The project's mall; empty where there is none. */
  mallId: string
  /** Absent for users who are no members. */
  member?: VIPIntegral
  formats: readonly Format[]
  parkingSpaces: number
  unread: number
  /** What the project's content management puts on this page. */
  content: readonly CmsPageSetting[]
  /** All that decides about the rows of the menu has arrived, or won't. */
  isMenuReady: boolean
  privacyTracker?: TrackFactory
}

export function emptyAccount(): Account {
  return { mallId: '', formats: [], parkingSpaces: 0, unread: 0, content: [], isMenuReady: false }
}

/** Begins anew for each visit; the answers to an earlier one go into a record that nobody shows any more. */
export function loadAccount(): Account {
  const account = shallowReactive(emptyAccount())
  void load(account)
  return account
}

async function load(account: Account): Promise<void> {
  const store = useAppStore()
  await use(loadMall(), (id) => (account.mallId = id))
  void use(trackPolicy(), (tracker) => (account.privacyTracker = tracker))
  if (store.isLogin) {
    if (!store.userInfo.data && !store.userInfo.loading) void getUserInfo()
    void use(getParkingList(), ({ data }) => (account.parkingSpaces = data.length))
    void checkHasUnread()
    void use(getAuthListVersion2(), ({ data }) => (account.formats = verifiedFormats(data)))
    await use(getVIPIntegral(), (reply) => {
      if ('data' in reply) return
      account.member = reply
      storage.write('VIPIntegral', reply)
    })
  }
  // The user may have left a sign-in that an expired session asked for.
  if (store.isLogin) {
    void use(getUnreadNum(['NOTICE', 'MESSAGE']), ({ data }) => (account.unread = data.totalUnreadNum))
  }
  void use(
    getHomePageSettingAPI({ lbsId: store.lbsId, pageType: 'my' }),
    (pages) => (account.content = pages),
  )
  account.isMenuReady = true
}

/** What can't be had leaves its place empty and takes nothing else with it. */
async function use<Reply>(call: Promise<Reply | undefined>, take: (reply: Reply) => void): Promise<void> {
  try {
    const reply = await call
    if (reply !== undefined) take(reply)
  } catch {
    // The pipeline has told the user.
  }
}

/** The points pages need the mall as well. */
async function loadMall(): Promise<string | undefined> {
  const { data: cities } = await getLbsCity({})
  if (cities.length === 0) return undefined
  const id = mallOf(cities, storage.read('DEFAULT_LBS_ID')) ?? ''
  storage.write('retailLbsId', id)
  useAppStore().retailLbsId = id
  return id
}

/** Scene under which the analytics service knows this page. */
const ACCOUNT_SCENE = 3

async function trackPolicy(): Promise<TrackFactory | undefined> {
  const brandId = storage.read('DEFAULT_LBS') ? useAppStore().brandId : ''
  const [detail] = await getBrandDetailV2({ brandId, needProtocolAndPrivacyPolicy: false })
  return detail && trackObj(ACCOUNT_SCENE, detail.brand).privacyTrackObject
}
