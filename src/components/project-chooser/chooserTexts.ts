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

/** Each known format has its own colours, independent of the current project's theme. */
export const formatTheme = (format: Format | '') => format && PALETTES[RoleFormat[format]]?.themeClassName
