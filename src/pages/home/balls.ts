import type { CardEntry, LinkInfo } from '@/apis/cms'
import { featureAt, type FeatureName } from '@/app/features/features'
import { pageAddress } from '@/app/routing/navigation'
import type { Lang } from '@/lang'
import type { ApplicationConfiguration } from '@/store/records'

/** A round icon that opens a feature of the app, or its link. */
export interface Ball {
  feature?: FeatureName
  icon: string
  name: string
  link?: LinkInfo
}

/** Balls of features that are opened elsewhere, or that no longer have a page. */
const RETIRED = [
  pageAddress('parkingFeeWebView'),
  pageAddress('monthlyRenewal'),
  pageAddress('specialOffer'),
  '/pages/package-community/activity',
  '/pages/package-parkingFee/superShopping',
]

const SWITCHES: Partial<Record<FeatureName, keyof ApplicationConfiguration>> = {
  autoPoints: 'autoPointsSwitch',
  invitation: 'temporaryVisitorInvitationSwitch',
  repair: 'propertyManagementRepairSwitch',
  space: 'flexibleSpaceSwitch',
  billPayment: 'billPaymentSwitch',
  parking: 'rentCarSwitch',
  parkingApproval: 'rentCarSwitch',
  robotFoodDelivery: 'robotFoodDeliverySwitch',
  robotRecovery: 'robotRecoverySwitch',
  tempInvite: 'temporaryVisitorSwitch',
  garbageClassify: 'garbageClassificationSwitch',
  environmentalQuality: 'environmentalQualitySwitch',
  locker: 'lockerSwitch',
  applyList: 'selfDefinedSwitch',
}

/** Returns the balls that a site shows. Features that the site doesn't mention are shown, too. */
export function shownBalls(
  entries: readonly CardEntry[],
  site: ApplicationConfiguration,
  lang: Lang,
): Ball[] {
  return entries.flatMap(({ icon, name, nameEn, linkInfo }) => {
    const inner = linkInfo.linkType === 'custom' && linkInfo.stationType === 'inner' ? linkInfo.link : ''
    const feature = featureAt(inner)
    const control = feature && SWITCHES[feature]
    if (RETIRED.includes(inner) || (control && site[control] === false)) return []
    return [{ feature, icon: icon.url, name: lang === 'en' ? nameEn : name, link: linkInfo }]
  })
}

/**
 * Arranges balls in columns of two. The first eight fill the first screen: four above, four below. All others follow in
 * pairs.
 */
export function inColumns<Item>(balls: readonly Item[]): Item[][] {
  const first = balls.slice(0, 4).map((ball, index) => [ball, balls[index + 4]!])
  const others = balls.slice(8)
  return [...first, ...others.flatMap((_, index) => (index % 2 ? [] : [others.slice(index, index + 2)]))]
}
