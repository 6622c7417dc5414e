import { defineStore } from 'pinia'
import { KEY_SITE_SELECTED } from '@/environment'
import { RoleFormat } from '@/environment/formats'
import { monitoring } from '@/environment/monitoring'
import { isText } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { KEYS_OF_USER } from '@/platform/storageKeys'
import { fieldsOfUser } from './ofUser'
import type { ApplicationConfiguration, Brand, Building, CustomerUser, Lbs } from './records'

/**
 * State that outlives a page: the session, the current site and its features, and records that one page passes to
 * the next. Assign fields directly; there are actions only for changes with further effects.
 */
export const useAppStore = defineStore('app', {
  state: () => ({
    // The session
    isLogin: false,
    userInfo: { loading: true } as { loading: boolean; data?: CustomerUser },
    /** The user's WeChat open id. */
    openId: '',
    /** The app's own id at WeChat, sent as a header with every request. */
    appId: '',

    ...fieldsOfSite(),
    ...fieldsOfUser(),

    // Passed from page to page
    /** Opens the site chooser on the home page. */
    triggerHomeLBSPopUp: false,
    /** The user has chosen another default floor for the pass code. */
    mbtrDefaultPassageChange: false,
    /** The page that sent the user to the account tab, and why. */
    accountPageOption: { from: '', authResult: '' },
    /** The app was opened from the pass-code shortcut. */
    passFromShortcut: false,
    /** Set while the sign-in page is open for temporary parking. "fail" while the app asks WeChat who a guest is. */
    noLoginParkingFeeWebView: '' as '' | 'noLogin' | 'fail',
    /** Fields of the link with which a locker vendor opened the app. */
    yogoOptions: {} as Record<string, string>,
    temporaryVisitorSite: storage.read(KEY_SITE_SELECTED, isText) ?? '10013',

    // The device and where it is
    networkStatus: { isConnected: true, networkType: 'wifi', isWeakNet: false },
    positionForMe: { lat: 0, lon: 0, cityCode: '' },
    locationCity: { name: '', id: '' },
    isLoadLocation: false,
    /** Height of the current page's navigation bar with the status bar, in pixels. */
    navigationPaddingTop: 0,
    loadingAnimationCount: 0,
  }),

  actions: {
    setLbsId(lbsId: string) {
      this.lbsId = lbsId
      monitoring.setConfig({ c3: lbsId, c2: this.networkStatus.isWeakNet ? '1' : '0' })
    },

    /** Also writes the user's ids to `storage`, to recognise the same user after the session has expired. */
    setUserInfo(userInfo: { loading: boolean; data?: CustomerUser }) {
      this.userInfo = userInfo
      const id = userInfo.data?.id ?? ''
      monitoring.setConfig({ uid: id, setUsername: () => id })
      if (userInfo.data?.id) {
        storage.write('OPENID', userInfo.data.openId)
        storage.write('PROFILE_ID', id)
      }
    },

    /** Deletes everything that belongs to the user, so that the next user doesn't see it. */
    forgetUser() {
      Object.assign(this, fieldsOfUser())
      this.isVisiting = false
      for (const key of KEYS_OF_USER) storage.remove(key)
    },

    /** Replaces everything that belongs to the last site. Without fields, no site is current. */
    setSite(site: Partial<SiteFields> = {}) {
      Object.assign(this, fieldsOfSite(), site)
      this.setLbsId(this.lbsId)
    },

    setLoginStatus(isLogin: boolean) {
      this.isLogin = isLogin
      if (!isLogin) this.hasUnread = false
    },

    setNetworkStatus(update: { isConnected?: boolean; networkType?: string; weakNet?: boolean }) {
      const { isConnected, networkType, isWeakNet } = this.networkStatus
      this.networkStatus = {
        isConnected: update.isConnected ?? isConnected,
        networkType: update.networkType ?? networkType,
        isWeakNet: update.weakNet ?? isWeakNet,
      }
      if (update.weakNet !== undefined) monitoring.setConfig({ c2: update.weakNet ? '1' : '0' })
    },
  },
})

export type SiteFields = ReturnType<typeof fieldsOfSite>

/** Returns what the store knows of the current site, so that the app can go back to it (`setSite`). */
export function siteFields(): SiteFields {
  const { $state } = useAppStore()
  const names = Object.keys(fieldsOfSite()) as (keyof SiteFields)[]
  return Object.fromEntries(names.map((name) => [name, $state[name]])) as SiteFields
}

/** The current site and its features. */
const fieldsOfSite = () => ({
  lbsId: '',
  lbsName: '',
  brandId: '',
  /** Undefined until a site is active. */
  brandName: undefined as string | undefined,
  lbsCity: { name: '' },
  lbsDefault: emptyLbs(),
  projectName: '',
  brandDefault: emptyBrand(),
  isMBTR: false,
  isMUTA: false,
  isTALNE: false,
  isDLWA: false,
  currentFormat: RoleFormat.OFFICE as RoleFormat | undefined,
  /** Feature switches of the site, merged from all its buildings. */
  applicationConfiguration: {} as ApplicationConfiguration,
  buildingApplicationConfigurations: [] as ApplicationConfiguration[],
  currentLbsBuildings: [] as Building[],
  /** The home shows the user's first site before all its data is there. Other pages must not use that site yet. */
  isPartial: false,
  /** The site is only visited: it is neither the user's own nor that of the next start. */
  isVisiting: false,
  /** The current project has more than one enabled site. */
  showChangeLbs: false,
  currentProjectLbsList: [] as { brandId: string; lbsId: string; format: string }[],
})

function emptyLbs(): Lbs {
  return {
    address: '',
    brand: { id: '', name: '' },
    code: '',
    defaultFlag: false,
    format: '',
    id: '',
    lat: '',
    lng: '',
    name: '',
    projectId: '',
    englishName: '',
  }
}

function emptyBrand(): Brand {
  return {
    id: '',
    logo: '',
    name: '',
    note: '',
    privacyPolicyContent: '',
    privacyPolicyName: '',
    protocolContent: '',
    protocolName: '',
  }
}
