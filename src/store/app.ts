import { defineStore } from 'pinia'
import { KEY_SITE_SELECTED } from '@/environment'
import { RoleFormat } from '@/environment/formats'
import { monitoring } from '@/environment/monitoring'
import { DLWA_MODEL, MBTR_MODEL, MUTA_MODEL, TALNE_MODEL } from '@/environment/projects'
import { isText } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { fieldsOfUser, KEYS_OF_USER } from './ofUser'
import type { ApplicationConfiguration, Brand, Building, CustomerUser, Lbs } from './records'

/**
 * All that outlives a page: the session, the current site with what it offers, and records that one page hands to
 * the next. A field is simply assigned; only changes with further effects are actions.
 */
export const useAppStore = defineStore('app', {
  state: () => ({
    // The session
    isLogin: false,
    userInfo: { loading: true } as { loading: boolean; data?: CustomerUser },
    /** The user's WeChat open id. */
    openId: '',
    /** The app's own id at WeChat, a header of every call. */
    appId: '',

    ...fieldsOfSite(),
    ...fieldsOfUser(),

    // Hand-overs between pages
    /** The home page is to open the site chooser. */
    triggerHomeLBSPopUp: false,
    mbtrDefaultPassageChange: false,
    /** Why another page sent the user to the account tab. */
    accountPageOption: { from: '', authResult: '' },
    /** The app was opened from the pass-code shortcut. */
    passFromShortcut: false,
    /** A return to the temporary-parking page through sign-in. */
    noLoginParkingFeeWebView: '' as '' | 'noLogin' | 'fail',
    /** Launch options of a locker vendor's deep link. */
    yogoOptions: {} as Record<string, string>,
    temporaryVisitorSite: storage.read(KEY_SITE_SELECTED, isText) ?? '10013',

    // The device and where it is
    networkStatus: { isConnected: true, networkType: 'wifi', isWeakNet: false },
    positionForMe: { lat: 0, lon: 0, cityCode: '' },
    locationCity: { name: '', id: '' },
    isLoadLocation: false,
    /** Pixels that the current page's own bar takes, status bar included. */
    navigationPaddingTop: 0,
    loadingAnimationCount: 0,
  }),

  actions: {
    setLbsId(lbsId: string) {
      this.lbsId = lbsId
      monitoring.setConfig({ c3: lbsId, c2: this.networkStatus.isWeakNet ? '1' : '0' })
    },

    /** His ids stay in storage while his session may be renewed. */
    setUserInfo(userInfo: { loading: boolean; data?: CustomerUser }) {
      this.userInfo = userInfo
      const id = userInfo.data?.id ?? ''
      monitoring.setConfig({ uid: id, setUsername: () => id })
      if (userInfo.data?.id) {
        storage.write('OPENID', userInfo.data.openId)
        storage.write('PROFILE_ID', id)
      }
    },

    /** Nothing that belonged to the last user is left for the next. */
    forgetUser() {
      Object.assign(this, fieldsOfUser())
      for (const key of KEYS_OF_USER) storage.remove(key)
    },

    /** As before the first site. */
    forgetSite() {
      Object.assign(this, fieldsOfSite())
      this.setLbsId('')
    },

    setLoginStatus(isLogin: boolean) {
      this.isLogin = isLogin
      if (!isLogin) this.hasUnread = false
    },

    setProjectFlag(projectId: string) {
      const isIn = (model: readonly string[]) => model.includes(projectId)
      this.isMBTR = isIn(MBTR_MODEL)
      this.isDLWA = isIn(DLWA_MODEL)
      this.isMUTA = isIn(MUTA_MODEL)
      this.isTALNE = isIn(TALNE_MODEL)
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

/** The current site, and what it offers. */
const fieldsOfSite = () => ({
  lbsId: '',
  lbsName: '',
  brandId: '',
  /** Absent until a site was activated. */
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
  /** Switches of the site, merged over its buildings. */
  applicationConfiguration: {} as ApplicationConfiguration,
  buildingApplicationConfigurations: [] as ApplicationConfiguration[],
  currentLbsBuildings: [] as Building[],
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
