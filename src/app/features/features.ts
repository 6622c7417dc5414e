import { showFailure, takeFailureText } from '@/apis/config/failures'
import { getTenants } from '@/apis/hiveView'
import { getRobotAuthStatus, type RobotSupplier } from '@/apis/robot'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { useAppStore } from '@/store/app'
import type { CustomerIdentity } from '@/store/records'
import { objectToQueryString } from '@/utils/query'
import { showModal } from '../modal'
import { reportMessageBox } from '../reports/messageBox'
import { NAMED_ROUTES, type RouteName } from '../routing/namedRoutes'
import { navigationHere, pageAddress, type Navigation } from '../routing/navigation'
import { PAGES } from '../routing/pages'
import { whileLoading } from '../whileLoading'
import { admit, isGated, type GatedFeature, type Refusal } from './featureRules'
import { robotSite, robotTerms } from './robots'

/*
 * Opens the features of the home. Some are only available to people who live or work at the site.
 */

/**
 * Features that open a supplier's site instead of a page of the app. The content service still uses an address for them.
 */
const ROBOTS: Record<'robotFoodDelivery' | 'robotRecovery', { address: string; supplier: RobotSupplier }> = {
  robotFoodDelivery: { address: '/pages/robot/index?type=foodDelivery', supplier: '' },
  robotRecovery: { address: '/pages/robot/index?type=recovery', supplier: 'YOGO_RECOVERY' },
}

type Robot = keyof typeof ROBOTS
export type FeatureName = RouteName | Robot

const isRobot = (feature: string): feature is Robot => feature in ROBOTS

/** What the user has tapped, for the events of the next page. */
export interface FeatureSource {
  source_type: string
  source_id: string
  source_name: string
}

let features: Map<string, FeatureName> | undefined

/** Returns the feature for an address of the app. All fields must match. If there are several, the first one counts. */
export function featureAt(address: string): FeatureName | undefined {
  const names = () => [...Object.keys(NAMED_ROUTES), ...Object.keys(ROBOTS)].reverse() as FeatureName[]
  features ??= new Map(names().map((name) => [addressOf(name), name]))
  return features.get(address)
}

const addressOf = (feature: FeatureName) =>
  isRobot(feature) ? ROBOTS[feature].address : decodeURIComponent(pageAddress(feature))

const needsUser = (feature: FeatureName) => isRobot(feature) || 'needLogin' in NAMED_ROUTES[feature]

let taps = 0

/** Opens a feature, or tells the user why it isn't available. Only the latest tap counts. Never rejects. */
export async function openFeature(feature: FeatureName, source?: FeatureSource): Promise<void> {
  const tap = (taps += 1)
  const isLatest = () => tap === taps
  const navigation = navigationHere()
  if (needsUser(feature) && !useAppStore().isLogin) {
    await navigation.signInFirst(() => openFeature(feature, source))
    return
  }
  try {
    if (!isGated(feature)) return await openPage(feature, navigation, source)
    const goOn = await whileLoading(wayTo(feature, navigation, source))
    if (isLatest() && navigation.isHere()) await goOn()
  } catch (failure) {
    if (isLatest()) showFailure(failure)
    else takeFailureText(failure)
  }
}

async function openPage(
  feature: RouteName,
  { openAddress }: Navigation,
  source?: FeatureSource,
): Promise<void> {
  await openAddress(objectToQueryString(pageAddress(feature), { ...source }))
}

/** Loads what decides where the tap leads. The loading mask covers these requests, but not the page that opens. */
async function wayTo(
  feature: GatedFeature,
  navigation: Navigation,
  source?: FeatureSource,
): Promise<() => unknown> {
  const { refusal, here } = await admit(feature)
  if (refusal) return () => explain(refusal, feature, navigation, source)
  return isRobot(feature)
    ? wayToRobots(feature, here, navigation)
    : () => openPage(feature, navigation, source)
}

// --- Missing identities --------------------------------------------------------------------------------------------

async function explain(
  refusal: Refusal,
  feature: GatedFeature,
  navigation: Navigation,
  source?: FeatureSource,
): Promise<void> {
  const offer = offerFor(refusal, feature)
  if (!offer) return showToast({ title: t(`pages.tabbar.home.${refusal}`) })

  const cancelText = t('pages.tabbar.home.robotNoAuthCancel')
  const reportTap = reportMessageBox(2, [cancelText, offer.confirmText])
  if ((await showModal({ ...offer, cancelText })) === 'cancel') return reportTap(cancelText)
  reportTap(offer.confirmText, {
    url: `/${PAGES['identity/identity-list'].address}`,
    title: t('pages.packageProfile.userAuth.myAuth.pageTitle'),
  })
  await openPage('addIdentityEntry', navigation, source)
}

/** Some texts come with a button that leads to the identities. */
function offerFor(refusal: Refusal, feature: GatedFeature) {
  if (refusal === 'noLbsAuthPass') {
    return { content: t('pages.tabbar.home.noLbsAuthPass'), confirmText: t('pages.tabbar.home.toAuth') }
  }
  const confirmText = t('pages.tabbar.home.robotNoAuthToAuth')
  if (feature === 'garbageClassify' || (isRobot(feature) && refusal === 'noAuth')) {
    return {
      title: t('pages.tabbar.home.robotNoAuthTitle'),
      content: t('pages.tabbar.home.robotNoAuthText'),
      confirmText,
    }
  }
  if (!isRobot(feature)) return undefined
  return {
    title: t('pages.tabbar.home.robotNoAuthOfficeTitle'),
    content: t('pages.tabbar.home.robotNoAuthOfficeText'),
    confirmText,
  }
}

// --- Robots --------------------------------------------------------------------------------------------------------

async function wayToRobots(
  robot: Robot,
  here: readonly CustomerIdentity[],
  { navigateTo }: Navigation,
): Promise<() => unknown> {
  const { supplier } = ROBOTS[robot]
  const [buildingIds, hasAgreed] = await Promise.all([
    buildingsOf(here),
    getRobotAuthStatus(useAppStore().lbsDefault.projectId, supplier),
  ])
  const service = { supplier, buildingIds }
  if (!hasAgreed) return () => (robotTerms.value = service)
  const url = await robotSite(service)
  return () => navigateTo('web/web-page', { url })
}

/** The buildings of the user's companies. If they can't be loaded, the supplier's site opens without them. */
async function buildingsOf(identities: readonly CustomerIdentity[]): Promise<string[]> {
  try {
    const companies = await getTenants(identities.flatMap(({ companyNumber }) => companyNumber || []))
    return companies.flatMap(({ tenant }) => tenant.buildingIdSet)
  } catch (failure) {
    takeFailureText(failure)
    return []
  }
}
