import { stage } from '.'
import {
  DLWA_PROJECT,
  FLAGSHIP_PROJECT,
  FLAGSHIP_SITES,
  MEMBERSHIP_BRANDS,
  MEMBERSHIP_SITES,
  POINTS_SITES,
  POPUP_FREE_SITES,
  RUVO_SITES,
  SALVERO_SITES,
  WOL_SITES,
  ZEO_SITES,
} from './settings'

/** Projects with special treatment. Each pair has the id in stage "prod", then the id in all other stages. */
export const MBTR_MODEL = [FLAGSHIP_PROJECT, FLAGSHIP_PROJECT] as const
export const DLWA_MODEL = [DLWA_PROJECT, DLWA_PROJECT] as const
export const MUTA_MODEL = ['ORBELL', 'ORBELL'] as const
export const TALNE_MODEL = ['TALNE', 'TALNE'] as const

export const MBTR_PROJECT_ID = stage === 'prod' ? MBTR_MODEL[0] : MBTR_MODEL[1]
export const WOL1_PROJECT_ID_SHOULD_BE_REMOVED = 'WOL1'

export const MBTR_MODEL_LBS = FLAGSHIP_SITES
export const RUVO_MODEL_LBS = RUVO_SITES
export const ZEO_MODEL_LBS = ZEO_SITES

export const SALVERO_LBS_IDS = SALVERO_SITES
export const WOL_LBS_IDS = WOL_SITES

/** Malls with the points programme. The partner's points page knows each mall by its `type`. */
export const POINTS_MODEL_LBS = Object.fromEntries(
  Object.entries(POINTS_SITES).map(([name, sites]) => [
    name,
    sites.map((site, index) => ({ ...site, type: String(index + 1) })),
  ]),
) as Record<keyof typeof POINTS_SITES, { lbsId: string; brandId: string; type: string }[]>

export const NMBTR_AD_MODEL_HIDE_POPUP = POPUP_FREE_SITES

/** Sites and brands with the membership programme. */
export const VELMORA_ON_MODEL = MEMBERSHIP_SITES
export const VELMORA_ON_MODEL_BRAND = MEMBERSHIP_BRANDS

/** Feature switches of a building, as the gateway names them. */
export const APPLICATION_CONFIGURATION = [
  'temporaryVisitorInvitationSwitch',
  'flexibleSpaceSwitch',
  'faceAccessSwitch',
  'rentCarSwitch',
  'robotFoodDeliverySwitch',
  'robotRecoverySwitch',
  'enableGreenIntegral',
  'billPaymentSwitch',
  'propertyManagementRepairSwitch',
  'temporaryVisitorSwitch',
  'garbageClassificationSwitch',
  'activityManagementSwitch',
  'environmentalQualitySwitch',
  'parkingFeeSwitch',
  'autoPointsSwitch',
  'superShopping',
  'accessForm',
  'coupon',
  'lockerSwitch',
  'selfDefinedSwitch',
] as const
