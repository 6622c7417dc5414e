import type { CardEntry, LinkInfo } from '@/apis/cms'
import { featureAt, type FeatureName } from '@/app/features'
import { pageAddress } from '@/app/navigation'
import type { Lang } from '@/lang'
import type { ApplicationConfiguration } from '@/store/records'

/** A round icon that opens a feature of the app, or else what its link leads to. */
export interface Ball {
  feature?: FeatureName
  icon: string
  name: string
  link?: LinkInfo
}

/** Balls of features that have other ways in, or no page any more. */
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

/** The balls that a site shows. What it doesn't speak of is offered. */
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
 * Two rows of balls as columns. The first screen holds four columns with the first eight balls, the second four below
 * the first; all others follow in pairs.
 */
export function inColumns<Item>(balls: readonly Item[]): Item[][] {
  const first = balls.slice(0, 4).map((ball, index) => [ball, balls[index + 4]!])
  const others = balls.slice(8)
  return [...first, ...others.flatMap((_, index) => (index % 2 ? [] : [others.slice(index, index + 2)]))]
}
