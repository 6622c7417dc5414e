import { PALETTES, RoleFormat, type Format } from '@/environment/formats'
import { t } from '@/lang'

export function formatLabel(format: Format | ''): string {
  switch (format) {
    case 'OFFICE':
      return t('pages.tabbar.general.chooseProject.tabs.officeBuilding')
    case 'APARTMENT':
      return t('pages.tabbar.general.chooseProject.tabs.apartment')
    case 'RESIDENCE':
      return t('pages.tabbar.general.chooseProject.tabs.residence')
    case 'RETAIL':
      return t('pages.tabbar.general.chooseProject.tabs.retail')
    case 'PARKING':
      return t('pages.packageProfile.propertyPayment.parkingSpace.parkingLot')
    default:
      return format && t('constants.other')
  }
}

/** Each format that the app knows has its colours, whatever the current project is dressed in. */
export const formatTheme = (format: Format | '') => format && PALETTES[RoleFormat[format]]?.themeClassName

/** Names by which the analytics service knows the formats, in every language. */
export const TRACKED_FORMATS: Record<Format | '', string> = {
  OFFICE: '办公楼',
  APARTMENT: '公寓',
  RESIDENCE: '小区',
  RETAIL: '商场',
  PARKING: '停车场',
  '': '',
}
