import { takeFailureText } from '@/apis/config/failures'
import { getParkingList } from '@/apis/parkingSlot'
import { getAuthList } from '@/apis/profile'
import { t } from '@/lang'
import { useAppStore } from '@/store/app'
import type { CustomerIdentity } from '@/store/records'
import { isCurrent, isOfCurrentProject, isOfCurrentSite, isVerified, keepHomes } from '../user/identities'

/*
 * Which features the user's identities give access to. The identities are loaded for each check, and stored for other
 * pages.
 */

type Test = (identity: CustomerIdentity) => boolean

const isAny = () => true
/** Shops count as homes here. */
const isHome: Test = ({ auditType }) => auditType !== 'OFFICE'
const isAuthorizer: Test = ({ authorizer }) => authorizer > 0
const hasRepairs: Test = ({ id }) => useAppStore().myAuthListApartmentRepair.some((home) => home.id === id)

/** Why a feature isn't available: the key of a text for the user. */
export type Refusal =
  | 'noAuth'
  | 'noLbsAuthPass'
  | 'noLbsAuthSuccess'
  | 'noApartmentSuccess'
  | 'noAuthorization'
  | 'noProject'
  | 'noFunctionRobot'

/** What at least one identity must fulfil. It must be verified, unless a pending or expired one is enough. */
type Demand = readonly [Test, Refusal, ('or pending' | 'or expired')?]

/** The demands of each feature. The first one that isn't met is shown to the user. */
const DEMANDS = {
  invitation: [
    [isAny, 'noAuth', 'or expired'],
    [isOfCurrentSite, 'noLbsAuthPass'],
  ],
  repair: [
    [isHome, 'noApartmentSuccess'],
    [hasRepairs, 'noFunctionRobot'],
  ],
  residenceManage: [
    [isHome, 'noApartmentSuccess'],
    [isAuthorizer, 'noAuthorization', 'or pending'],
  ],
  billPayment: [
    [isHome, 'noApartmentSuccess'],
    [isAuthorizer, 'noAuthorization', 'or pending'],
    [isOfCurrentSite, 'noLbsAuthSuccess'],
  ],
  parkingApproval: [
    [isAny, 'noAuth', 'or expired'],
    [isHome, 'noApartmentSuccess'],
    [(identity) => isHome(identity) && isAuthorizer(identity), 'noProject'],
  ],
  environmentalQuality: [[isOfCurrentSite, 'noLbsAuthPass']],
  garbageClassify: [[isOfCurrentSite, 'noLbsAuthSuccess']],
  locker: [[isOfCurrentSite, 'noLbsAuthPass']],
  nursingRoom: [[isOfCurrentSite, 'noLbsAuthPass']],
  robotFoodDelivery: [
    [isAny, 'noAuth', 'or pending'],
    [isOfCurrentSite, 'noFunctionRobot'],
  ],
  robotRecovery: [
    [isAny, 'noAuth', 'or pending'],
    [isOfCurrentSite, 'noFunctionRobot'],
  ],
} as const satisfies Record<string, readonly Demand[]>

export type GatedFeature = keyof typeof DEMANDS

export const isGated = (feature: string): feature is GatedFeature => feature in DEMANDS

/** For these, only identities at the current site count. */
const AT_SITE: readonly GatedFeature[] = ['repair', 'residenceManage']

export interface Admission {
  /** The reason if the feature isn't available. */
  refusal?: Refusal
  /** The user's verified identities at the current site. */
  here: readonly CustomerIdentity[]
}

/** Checks whether the user may open a feature of the home. */
export async function admit(feature: GatedFeature): Promise<Admission> {
  const store = useAppStore()
  const identities = await getAuthList()
  const known = identities.filter(isCurrent)
  const here = known.filter(isVerified).filter(isOfCurrentSite)
  store.userBuildingNumbers = here.map(({ buildingNumber }) => buildingNumber)

  const concerned = AT_SITE.includes(feature) ? known.filter(({ lbsId }) => lbsId === store.lbsId) : known
  const verified = concerned.filter(isVerified)
  await keepHomesFor(feature, verified)
  const moreThanVerified = {
    'or pending': concerned,
    'or expired': identities.filter(({ status }) => status === 2),
  }
  const demands: readonly Demand[] = DEMANDS[feature]
  const unmet = demands.find(([test, , others]) => !(others ? moreThanVerified[others] : verified).some(test))
  const refusal = identities.length > 0 ? unmet?.[1] : 'noAuth'
  if (refusal && feature === 'billPayment' && (await hasParkingSpace())) return { here }
  return { refusal, here }
}

/** Only repairs depend on the buildings, so only they wait for them. */
async function keepHomesFor(feature: string, identities: readonly CustomerIdentity[]): Promise<void> {
  const kept = keepHomes(identities)
  if (feature === 'repair') await kept
  else kept.catch(() => undefined)
}

/** Users who pay for a parking space in the current project can see its bills without an identity. */
async function hasParkingSpace(): Promise<boolean> {
  const { projectId } = useAppStore().lbsDefault
  return (await getParkingList()).some((space) => space.projectId === projectId)
}

const FOR_AUTHORIZERS = ['billPayment', 'residenceManage', 'parkingApproval']
const FOR_IDENTIFIED = ['parking', 'invitation', 'qrcode', 'account', 'repair']
/** For these, an identity that is still waiting for approval counts, too. */
const FOR_APPLICANTS = ['billPayment', 'residenceManage', 'repair']

/**
 * Checks whether the user may go on to a feature after another page. Returns the text that gives the reason if they may
 * not, else an empty text. Never rejects.
 */
export async function checkFeatureAuth(feature: string): Promise<string> {
  try {
    const identities = await getAuthList()
    await keepHomesFor(feature, identities.filter(isCurrent))
    if (identities.length === 0) return t('pages.tabbar.home.noAuth')
    const needsAuthorizer = FOR_AUTHORIZERS.includes(feature)
    if (!needsAuthorizer && !FOR_IDENTIFIED.includes(feature)) return ''

    const counts = FOR_APPLICANTS.includes(feature) ? isCurrent : isVerified
    const here = identities.filter((identity) => counts(identity) && isOfCurrentProject(identity))
    if (needsAuthorizer ? here.some(isAuthorizer) : here.length > 0) return ''
    if (feature === 'billPayment' && (await hasParkingSpace())) return ''
    return here.length > 0 ? t('pages.tabbar.home.noAuthorization') : t('pages.tabbar.home.noAuth')
  } catch (failure) {
    return takeFailureText(failure) || t('apis.request.error')
  }
}
